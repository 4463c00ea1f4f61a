/*
 * Lays the dashboard out as one scrolling list. Sensors are the list's data, so FlatList can draw
 * them as they scroll into view, while the gateways sit together in the footer and are drawn as
 * one piece. Both kinds of row open their details through useSensorNavigation.
 */
import type { ReactElement } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { Divider, Heading, ROWS_COLUMN } from "../../../components";
import { compareNaturally } from "../../../core/text/naturalOrder";
import { t } from "../../../core/translator";
import { useSensorNavigation } from "../../components/useSensorNavigation";
import type { ShownDevices } from "./devices";
import { GatewayRow } from "./GatewayRow";
import { SensorRow } from "./SensorRow";

interface Props extends ShownDevices {
  readonly header: ReactElement;
  readonly refreshControl: ReactElement;
}

/** The dashboard as a list: sensors sorted by name, and the gateways below them. */
export const ListView = ({
  sensors,
  gateways,
  timezone,
  temperatureScale,
  header,
  refreshControl,
}: Props) => {
  const { toHubDetails, toSensorDetails } = useSensorNavigation();
  // toSorted returns a new array, so the sensors in the props keep their order. A sensor without a
  // name is compared as an empty string. The separator comes only between sensors, which is why
  // the footer starts with a Divider of its own and puts one after each gateway.
  return (
    <FlatList
      data={sensors.toSorted((one, other) => compareNaturally(one.name ?? "", other.name ?? ""))}
      keyExtractor={({ id }) => id}
      refreshControl={refreshControl}
      contentContainerStyle={ROWS_COLUMN}
      ItemSeparatorComponent={Divider}
      ListHeaderComponent={header}
      renderItem={({ item }) => (
        <SensorRow
          sensor={item}
          temperatureScale={temperatureScale}
          timezone={timezone}
          onPress={() => toSensorDetails(item.id)}
        />
      )}
      ListFooterComponent={
        <>
          <Divider />
          <Heading level={2} variant="subtitle1" style={styles.title}>
            {t("Gateways")}
          </Heading>
          {gateways.map((gateway) => (
            <View key={gateway.id}>
              <GatewayRow
                gateway={gateway}
                onPress={() => toHubDetails(gateway.id, gateway.name ?? "", timezone ?? "")}
              />
              <Divider />
            </View>
          ))}
        </>
      }
    />
  );
};

const styles = StyleSheet.create({
  title: { paddingHorizontal: 16, paddingTop: 24, paddingBottom: 8 },
});
