/*
 * Shows what the status checks of the chosen printer have found, looked up by its serial number.
 * Each interface with readings gets a box with the age of the last one and a line for each; below
 * them stands all of the data as JSON. The data comes from a hook, while the ages move on by the
 * clock without new data.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { EmptyState, Heading, Surface, Text } from "../../../components";
import { useCurrent } from "../../../components/useCurrent";
import { fromSeconds } from "../../../core/time";
import { relativeTimeFormat } from "../../../core/time/relativeTime";
import { INTERFACE_TYPES } from "../../../peripherals/interfaceTypes";
import { clock } from "../../../platform/clock";
import { usePrinterStatusCheckData } from "../../../printers/usePrinterStatusCheckData";
import { useChosenPrinter } from "./useChosenPrinter";

const { USB, WIFI, BT } = INTERFACE_TYPES;

/** The size as JSON text, in bytes. */
const calculateJsObjectSize = (value: object): number =>
  new TextEncoder().encode(JSON.stringify(value)).length;

/**
 * Cuts to whole seconds, so 1999 becomes 1000.
 */
const withoutFraction = (milliseconds: number) => Math.floor(milliseconds / 1000) * 1000;

/**
 * A component of its own, so that the passing of time redraws this line and not the whole screen
 * with its JSON.
 */
const LastReading = ({ time }: { readonly time: number }) => {
  // Both times lose their fraction before they are compared, so the age is a whole number of
  // seconds: 10.9 s and 20.1 s give 10, not 9.2.
  const age = useCurrent(
    () => relativeTimeFormat(withoutFraction(time), "en", withoutFraction(clock.now())),
    1000,
  );
  return <Text variant="caption">{`Last reading ${age}`}</Text>;
};

/** The results of a printer's status checks, as they arrive. */
const StatusChecks = () => {
  const data = usePrinterStatusCheckData(useChosenPrinter()?.serial ?? "");
  if (!data)
    return (
      <EmptyState
        icon="printer-pos-check-outline"
        header="No status check data"
        caption="Status check data can be viewed here after a status check has been run"
      />
    );
  // The size in the heading is that of the compact JSON. The indented text below it is longer.
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <Heading level={2} variant="h6">
        Interfaces
      </Heading>
      <View style={styles.interfaces}>
        {[USB, WIFI, BT].map((key) => {
          // Missing for an interface without readings, which then gets no box. The readings are in
          // milliseconds, hence the division by 1000 for `fromSeconds`. `startTime` is the key, so
          // it must differ within an interface.
          const readings = data.interfaceData[key];
          return (
            readings && (
              <Surface key={key} style={styles.box}>
                <Heading level={3} variant="subtitle1">
                  {key}
                </Heading>
                <LastReading time={readings.lastReading.timestamp} />
                {readings.raw.map(({ printerStatus, startTime, endTime }) => (
                  <Text key={startTime} variant="body2">
                    {`- ${printerStatus} - ${fromSeconds(endTime / 1000).format("h:mm:ss a")} (took ${endTime - startTime}ms)`}
                  </Text>
                ))}
              </Surface>
            )
          );
        })}
      </View>
      <Heading level={2} variant="h6">
        {`Raw data (~${(calculateJsObjectSize(data) / 1024).toFixed(2)} kb)`}
      </Heading>
      <Surface style={styles.box}>
        <Text variant="caption" selectable>
          {JSON.stringify(data, null, 2)}
        </Text>
      </Surface>
    </ScrollView>
  );
};

export default StatusChecks;

const styles = StyleSheet.create({
  page: { padding: 16, gap: 16 },
  interfaces: { flexDirection: "row", flexWrap: "wrap", alignItems: "flex-start", gap: 16 },
  box: { padding: 16, gap: 4 },
});
