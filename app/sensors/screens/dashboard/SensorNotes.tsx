/*
 * Turns the issues and silence of a sensor into lines of text, for the card and the list row
 * alike. AlertNotes covers open alerts, ServiceNote a single service issue, and FootNotes late
 * readings and switched-off alerts. They share Note for the drawing and hold no state.
 */
import { Divider, useAppTheme } from "../../../components";
import { getScenarioEventDescription } from "../../alertTexts";
import type { TemperatureScale } from "../../constants";
import { getLastingAlerts, type Issues } from "./issues";
import { getBlackoutMessage, isLate } from "./lastReading";
import { LastReadingNote, Note } from "./Note";
import type { Sensor } from "./records";
import { getServiceText, SERVICE_ICONS, type ServiceIssue } from "./serviceIssues";

interface AlertNotesProps {
  readonly sensor: Sensor;
  readonly issues: Issues;
  readonly temperatureScale: TemperatureScale;
}

/** A line for each open alert, such as "Temperature above 41°F for 2 hours". */
export const AlertNotes = ({ sensor: { simulation }, issues, temperatureScale }: AlertNotesProps) => {
  const { colors } = useAppTheme();
  // No alerts give an empty array, so nothing is drawn. An event of type "ALERT" is red, and any
  // other type gets the yellow.
  return getLastingAlerts(issues).map(({ id, event }) => (
    <Note
      key={id}
      text={getScenarioEventDescription({ scenarioEvent: event, simulation, temperatureScale }).long}
      color={event.alertType === "ALERT" ? colors.error : colors.yellow800}
    />
  ));
};

interface ServiceNoteProps {
  readonly id: ServiceIssue;
  readonly hasIcon?: boolean;
}

export const ServiceNote = ({ id, hasIcon = true }: ServiceNoteProps) => {
  const { colors } = useAppTheme();
  // With hasIcon false the text stays and just the icon goes, for callers that show that icon
  // elsewhere. Only "BATTERY" has a colour of its own; the rest fall back to Note's muted one.
  return (
    <Note
      icon={hasIcon ? SERVICE_ICONS[id] : undefined}
      text={getServiceText(id)}
      color={id === "BATTERY" ? colors.error : undefined}
    />
  );
};

interface FootNotesProps {
  readonly sensor: Sensor;
  readonly timezone: string | null;
  /** Draws a line above the notes. */
  readonly hasRule?: boolean;
}

/** Notes that the sensor is silent, and that its alerts are off. */
export const FootNotes = ({ sensor, timezone, hasRule = false }: FootNotesProps) => {
  const { colors } = useAppTheme();
  const blackout = getBlackoutMessage(sensor, timezone);
  const isSilent = isLate(sensor.lastReadTime);
  // Leaving here keeps the divider from being drawn with nothing below it. Past this line at least
  // one of the two notes shows.
  if (!isSilent && blackout === null) return null;
  return (
    <>
      {hasRule && <Divider />}
      {isSilent && <LastReadingNote timestamp={sensor.lastReadTime} />}
      {blackout !== null && <Note icon="bell-cancel" text={blackout} color={colors.text} />}
    </>
  );
};
