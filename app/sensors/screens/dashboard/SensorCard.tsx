/*
 * Draws one sensor as a card, from top to bottom: name, readings, open alerts, service issues and
 * foot notes. The issues come sorted by severity in the card, and that one object sets the frame's
 * severity, the state of the readings and the notes, so these agree with each other.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import type { TemperatureScale } from "../../constants";
import { CardFrame, MAX_NUM_LINES_FOR_NAME } from "./CardFrame";
import type { Card } from "./groups";
import type { Issues, Severity } from "./issues";
import { getShownReadings } from "./readings";
import { ReadingValue } from "./ReadingValue";
import type { Sensor } from "./records";
import { AlertNotes, FootNotes, ServiceNote } from "./SensorNotes";
import { getServiceIssues } from "./serviceIssues";

interface Props {
  readonly card: Card<Sensor>;
  readonly temperatureScale: TemperatureScale;
  readonly timezone: string | null;
  readonly onPress: () => void;
}

/**
 * The worst kind wins. System issues weigh as much as warnings: no critical, 0 warnings and 1
 * system issue add up to 1, hence "warning". When the three lists are empty the result is
 * undefined, and the frame gets no severity.
 */
const getCardSeverity = ({ critical, warning, system }: Issues): Severity | undefined => {
  if (critical.length > 0) return "critical";
  return warning.length + system.length > 0 ? "warning" : undefined;
};

/** A sensor on a card, with its temperature large enough to read from across the kitchen. */
export const SensorCard = ({
  card: { device: sensor, issues },
  temperatureScale,
  timezone,
  onPress,
}: Props) => (
  <CardFrame severity={getCardSeverity(issues)} onPress={onPress}>
    <Text variant="subtitle1" numberOfLines={MAX_NUM_LINES_FOR_NAME}>
      {sensor.name}
    </Text>
    <View style={styles.readings}>
      {getShownReadings(sensor, issues, temperatureScale).map((reading) => (
        <ReadingValue
          key={reading.type}
          reading={reading}
          variant={reading.type === "TEMPERATURE" ? "h4" : "h6"}
        />
      ))}
    </View>
    <AlertNotes sensor={sensor} issues={issues} temperatureScale={temperatureScale} />
    {getServiceIssues(issues, sensor.batteryDrainVibration).map((id) => (
      <ServiceNote key={id} id={id} />
    ))}
    <FootNotes sensor={sensor} timezone={timezone} hasRule />
  </CardFrame>
);

/**
 * Readings that don't fit beside each other wrap onto a further line.
 */
const styles = StyleSheet.create({
  readings: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: 20 },
});
