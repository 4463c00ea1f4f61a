import { StyleSheet, View } from "react-native";
import { Button, Text } from "../../components";
import { TimeSince } from "../../components/TimeSince";
import { t } from "../../core/translator";
import {
  type DescribedEvent,
  getPriorityText,
  getScenarioEventDescription,
  type Urgency,
} from "../alertTexts";
import type { TemperatureScale } from "../constants";
import { AlertIcon } from "./AlertIcon";
import { DetailsSection } from "./DetailsSection";

/** The fields of an alert that this component needs from a query. */
interface ActiveAlert extends Omit<DescribedEvent, "scenario">, Urgency {
  readonly id: string;
  readonly scenario?: DescribedEvent["scenario"] & Urgency["scenario"];
}

interface Described {
  readonly scenarioEvent: ActiveAlert;
  readonly isGateway?: boolean;
  readonly simulation?: string | null;
  readonly temperatureScale?: TemperatureScale;
}

interface Props extends Omit<Described, "scenarioEvent"> {
  readonly scenarioEvents: readonly ActiveAlert[];
  readonly onSeeHistory?: () => void;
}

/** The open alerts of a sensor or gateway, the newest first. */
export const ActiveAlerts = ({ scenarioEvents, onSeeHistory, ...described }: Props) => (
  <DetailsSection title={t("Active Alerts")}>
    {scenarioEvents
      .toSorted((one, other) => (other.startTimestamp ?? 0) - (one.startTimestamp ?? 0))
      .map((scenarioEvent) => (
        <Alert key={scenarioEvent.id} {...described} scenarioEvent={scenarioEvent} />
      ))}
    {scenarioEvents.length === 0 && <Text>{t("No active Alerts")}</Text>}
    {onSeeHistory && (
      <Button asLink onPress={onSeeHistory} style={styles.history}>
        {t("See history")}
      </Button>
    )}
  </DetailsSection>
);

const Alert = ({ scenarioEvent, isGateway, simulation, temperatureScale = "FAHRENHEIT" }: Described) => {
  const { alertType, readingType, scenario, startTimestamp } = scenarioEvent;
  const { medium } = getScenarioEventDescription({ isGateway, scenarioEvent, simulation, temperatureScale });
  return (
    <View style={styles.alert}>
      <AlertIcon
        readingType={readingType}
        alertType={alertType}
        isGateway={isGateway}
        isBare={scenario?.isSystemAlert === true}
      />
      <View style={styles.texts}>
        <Text variant="overline">{getPriorityText(scenarioEvent)}</Text>
        <Text variant="subtitle1">{medium}</Text>
        {startTimestamp != null && <TimeSince timestamp={startTimestamp} />}
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  alert: { flexDirection: "row", gap: 12 },
  texts: { flex: 1 },
  // Brings the button's text in line with the other texts.
  history: { alignSelf: "flex-start", marginLeft: -10, marginVertical: -8 },
});
