/*
 * Draws one sensor as a list row, with its name and readable id in the middle, its readings at the
 * right and notes below. Unlike the card, it derives the issues itself from the sensor's events. A
 * disconnected sensor whose alerts are outdated gets a single icon in place of its readings.
 */
import { StyleSheet, View } from "react-native";
import { Text, useAppTheme } from "../../../components";
import type { TemperatureScale } from "../../constants";
import { trimPaddedZeros } from "../../devices";
import { DeviceRow } from "./DeviceRow";
import { getIssues, type Issues } from "./issues";
import { getShownReadings } from "./readings";
import { ReadingValue } from "./ReadingValue";
import type { Sensor } from "./records";
import { AlertNotes, FootNotes, ServiceNote } from "./SensorNotes";
import { getServiceIssues, isDisconnected, SERVICE_ICONS } from "./serviceIssues";
import { StateIcon } from "./StateIcon";

interface Props {
  readonly sensor: Sensor;
  readonly temperatureScale: TemperatureScale;
  readonly timezone: string | null;
  readonly onPress: () => void;
}

/** Whether the sensor is silent, and has been for so long that its alerts mean nothing any more. */
const isLost = (issues: Issues): boolean =>
  isDisconnected(issues) &&
  [...issues.critical, ...issues.warning].every(({ isAlertOutdated }) => isAlertOutdated);

export const SensorRow = ({ sensor, temperatureScale, timezone, onPress }: Props) => {
  const { colors } = useAppTheme();
  const issues = getIssues(sensor.scenarioEvents);
  const serviceIssues = getServiceIssues(issues, sensor.batteryDrainVibration);
  // The id whose icon stands for the silence. It falls back to "DISCONNECT" even for a sensor that
  // is heard, which does no harm, as the icon at the right is drawn only for a lost one.
  const silence = serviceIssues.includes("REPLACE_BATTERY") ? "REPLACE_BATTERY" : "DISCONNECT";
  // A disconnected sensor without critical or warning issues counts as lost too, since every() is
  // true for an empty list. One alert that is not outdated is enough to keep the readings. These
  // are reversed, so the first reading stands at the right edge.
  const state = isLost(issues) ? (
    <StateIcon name={SERVICE_ICONS[silence]} state={issues.critical.length > 0 ? "critical" : "warning"} />
  ) : (
    <View style={styles.readings}>
      {getShownReadings(sensor, issues, temperatureScale)
        .toReversed()
        .map((reading) => (
          <ReadingValue key={reading.type} reading={reading} variant="h6" isColumn />
        ))}
    </View>
  );
  // Only the last service issue is shown, to keep the row short: of two ids the second appears,
  // and an empty list gives no note. The note for the silence id goes without its icon.
  const notes = (
    <>
      <AlertNotes sensor={sensor} issues={issues} temperatureScale={temperatureScale} />
      {serviceIssues.slice(-1).map((id) => (
        <ServiceNote key={id} id={id} hasIcon={id !== silence} />
      ))}
      <FootNotes sensor={sensor} timezone={timezone} />
    </>
  );
  return (
    <DeviceRow right={state} notes={notes} onPress={onPress}>
      <Text variant="subtitle1" numberOfLines={2}>
        {sensor.name ?? "-"}
      </Text>
      <Text variant="caption" style={{ color: colors.textMuted }}>
        {trimPaddedZeros(sensor.userReadableId ?? "")}
      </Text>
    </DeviceRow>
  );
};

/**
 * Aligning to the end keeps wrapped readings at the right edge of the row.
 */
const styles = StyleSheet.create({
  readings: { flexDirection: "row", flexWrap: "wrap", justifyContent: "flex-end", columnGap: 16 },
});
