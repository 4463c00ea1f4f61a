import { Divider, useAppTheme } from "../../../components";
import { getScenarioEventDescription } from "../../alertTexts";
import type { TemperatureScale } from "../../constants";
import {
  getIssueText,
  getLastingAlerts,
  ISSUE_ICONS,
  type IssueId,
  type Issues,
  shouldReplaceBattery,
} from "./issues";
import { getBlackoutMessage, isLate } from "./lastReading";
import { LastReadingNote, Note } from "./Note";
import type { Sensor } from "./records";

interface AlertNotesProps {
  readonly sensor: Sensor;
  readonly issues: Issues;
  readonly temperatureScale: TemperatureScale;
}

/** "Temperature above 41°F for 2 hours". */
export const AlertNotes = ({ sensor: { simulation }, issues, temperatureScale }: AlertNotesProps) => {
  const { colors } = useAppTheme();
  return getLastingAlerts(issues).map(({ id, event }) => (
    <Note
      key={id}
      text={getScenarioEventDescription({ scenarioEvent: event, simulation, temperatureScale }).long}
      color={event.alertType === "ALERT" ? colors.error : colors.yellow800}
    />
  ));
};

/** What is wrong with the sensor itself, the most useful at the end. */
export const getServiceIssues = (
  issues: Issues,
  hasVibrationBatteryDrain: boolean | null | undefined,
): readonly IssueId[] => {
  if (shouldReplaceBattery(issues)) return ["REPLACE_BATTERY"];
  const ids = issues.system.map(({ id }) => id);
  return hasVibrationBatteryDrain ? [...ids, "VIBRATION_BATTERY_DRAIN"] : ids;
};

interface ServiceNoteProps {
  readonly id: IssueId;
  readonly hasIcon?: boolean;
}

export const ServiceNote = ({ id, hasIcon = true }: ServiceNoteProps) => {
  const { colors } = useAppTheme();
  return (
    <Note
      icon={hasIcon ? ISSUE_ICONS[id] : undefined}
      text={getIssueText(id)}
      color={id === "BATTERY" ? colors.error : undefined}
    />
  );
};

interface FootNotesProps {
  readonly sensor: Sensor;
  readonly timezone: string | null | undefined;
  /** Sets them apart from what stands above. */
  readonly hasRule?: boolean;
}

/** That a sensor is silent, and that nobody hears of its alerts. */
export const FootNotes = ({ sensor, timezone, hasRule = false }: FootNotesProps) => {
  const { colors } = useAppTheme();
  const blackout = getBlackoutMessage(sensor, timezone);
  const isSilent = isLate(sensor.lastReadTime);
  if (!isSilent && blackout === null) return null;
  return (
    <>
      {hasRule && <Divider />}
      {isSilent && <LastReadingNote timestamp={sensor.lastReadTime} />}
      {blackout !== null && <Note icon="bell-cancel" text={blackout} color={colors.text} />}
    </>
  );
};
