/*
 * Shows the sensors from the settings context under one heading per group and passes a tapped one
 * to `selectSensor`. Groups without sensors are already left out by `getSensorDevicesGroups`, so
 * no heading stands alone. While the context has no sensors, the panel stays blank.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { Heading, ListItem } from "../../../../components";
import { getSensorDevicesGroups, getSectionTitle } from "../options/sensorDetails";
import { useSensorSettingsContext } from "../useSensorSettings";

/** The list of sensors, grouped by the kind of unit that they are in. */
export const SelectionPanel = () => {
  // The chosen sensor is renamed, since `sensor` stands for each row's own one below.
  const { sensors, sensor: selected, selectSensor } = useSensorSettingsContext();
  return (
    <ScrollView>
      {getSensorDevicesGroups(sensors ?? []).map(({ unitType, data }) => (
        <View key={unitType}>
          <Heading level={2} variant="subtitle2" style={styles.title}>
            {getSectionTitle(unitType)}
          </Heading>
          {data.map((sensor) => (
            <ListItem
              key={sensor.id}
              title={sensor.name ?? ""}
              selected={sensor.id === selected?.id}
              onPress={() => selectSensor(sensor)}
            />
          ))}
        </View>
      ))}
    </ScrollView>
  );
};

const styles = StyleSheet.create({ title: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 8 } });
