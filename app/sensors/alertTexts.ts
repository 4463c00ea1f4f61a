import { getTextLanguage, t } from "../core/translator";
import type { TemperatureScale } from "./constants";
import { formatDuration } from "./formatDuration";
import { getAlertReadingTypeText } from "./readingTexts";
import { getUnitForReadingType, getValueForReadingType, isTemperature } from "./units";

type Missing = null | undefined;

/** What a rule watches for. An alert keeps the condition that its rule had at the time. */
interface Condition {
  readonly readingType?: string | Missing;
  readonly behavior?: string | Missing;
  readonly reading?: number | Missing;
  readonly secondReading?: number | Missing;
}

interface Rule {
  readonly conditionType?: string | Missing;
  readonly window?: number | Missing;
}

const hasTwoBounds = (behavior: string | Missing): boolean =>
  behavior === "BETWEEN" || behavior === "OUTSIDE";

const getScenarioBehaviorText = (behavior: string | Missing): string =>
  ({ ABOVE: t("Above"), BELOW: t("Below"), BETWEEN: t("Between"), OUTSIDE: t("Outside") })[behavior ?? ""] ??
  "";

/** The limits in the scale that people read: "41°F", or "32°F and 41°F". */
const getScenarioThreshold = ({
  behavior,
  reading,
  readingType,
  secondReading,
  temperatureScale,
}: Condition & { readonly temperatureScale: TemperatureScale }): string | undefined => {
  const unit = getUnitForReadingType(readingType, temperatureScale);
  const firstValue = getValueForReadingType(reading, readingType, temperatureScale);
  const secondValue = getValueForReadingType(secondReading, readingType, temperatureScale);
  if (firstValue === null) return undefined;
  return hasTwoBounds(behavior) && secondValue !== null
    ? t("%{firstValue}%{unit} and %{secondValue}%{unit}", { firstValue, secondValue, unit })
    : `${firstValue}${unit}`;
};

interface Sentence {
  readonly readingType: string;
  readonly behavior: string;
  readonly threshold: string;
}

const describe = (sentence: Sentence, duration: string | null, { conditionType, window }: Rule): string => {
  const values = { ...sentence, behavior: sentence.behavior.toLowerCase() };
  if (conditionType === "CUMULATIVE")
    return t("%{readingType} %{behavior} %{threshold} for %{duration} in %{window}", {
      ...values,
      duration: duration ?? "",
      window: formatDuration({ duration: window }),
    });
  return duration === null
    ? t("%{readingType} %{behavior} %{threshold}", values)
    : t("%{readingType} %{behavior} %{threshold} for %{duration}", { ...values, duration });
};

/** The side on which a reading broke the rule, and the limit there. */
const getTriggeredScenarioValues = (
  alert: Condition & { readonly value?: number | Missing; readonly temperatureScale: TemperatureScale },
): { readonly behaviorText: string; readonly threshold: string | undefined } => {
  const { behavior, reading, secondReading, value } = alert;
  const broken = (side: "ABOVE" | "BELOW", bound: number) => ({
    behaviorText: getScenarioBehaviorText(side),
    threshold: getScenarioThreshold({ ...alert, behavior: side, reading: bound }),
  });
  if (behavior === "OUTSIDE" && value != null) {
    if (secondReading != null && value >= secondReading) return broken("ABOVE", secondReading);
    if (reading != null && value <= reading) return broken("BELOW", reading);
  }
  return { behaviorText: getScenarioBehaviorText(behavior), threshold: getScenarioThreshold(alert) };
};

/** The fields that tell how urgent an alert is. */
export interface Urgency {
  readonly alertType?: string | Missing;
  readonly isInternalSystemAlert?: boolean | Missing;
  readonly scenario?: { readonly isSystemAlert?: boolean | Missing } | Missing;
}

export const getPriorityText = ({ alertType, isInternalSystemAlert, scenario }: Urgency): string => {
  if (isInternalSystemAlert) return t("System Downtime");
  if (scenario?.isSystemAlert) return t("System Alert");
  return alertType === "ALERT" ? t("Critical") : t("Warning");
};

export interface DescribedEvent extends Condition {
  readonly value?: number | Missing;
  readonly duration?: number | Missing;
  readonly startTimestamp?: number | Missing;
  readonly endTimestamp?: number | Missing;
  readonly scenario?: Rule | Missing;
  readonly sensorDevice?: { readonly simulation?: string | Missing } | Missing;
}

interface Description {
  readonly long: string;
  readonly medium: string;
  readonly short: string;
}

const inAllLengths = (text: string): Description => ({ long: text, medium: text, short: text });

/** Capitalizes English titles. Other languages have their own rules. */
const capitalizeWords = (text: string): string =>
  getTextLanguage() !== "en"
    ? text
    : text.replace(/\S+/g, (word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase());

/** Says what an alert is about, in three lengths. */
export const getScenarioEventDescription = ({
  isGateway = false,
  scenarioEvent = {},
  simulation,
  temperatureScale,
}: {
  readonly isGateway?: boolean;
  readonly scenarioEvent?: DescribedEvent;
  readonly simulation?: string | Missing;
  readonly temperatureScale: TemperatureScale;
}): Description => {
  const { readingType, sensorDevice, scenario, duration, startTimestamp, endTimestamp } = scenarioEvent;
  if (readingType === "BATTERY") return inAllLengths(t("Low battery"));
  if (readingType === "DISCONNECT")
    return inAllLengths(isGateway ? t("Gateway Disconnect") : t("Sensor Disconnect"));
  if (readingType !== "HUMIDITY" && !isTemperature(readingType)) return inAllLengths(t("Alert"));

  const type = getAlertReadingTypeText(readingType, sensorDevice?.simulation ?? simulation);
  const { behaviorText, threshold = "" } = getTriggeredScenarioValues({ ...scenarioEvent, temperatureScale });
  const sentence = { readingType: type, behavior: behaviorText, threshold };
  const lasting = endTimestamp == null ? formatDuration({ start: startTimestamp }) : null;
  const held = scenario?.conditionType === "CUMULATIVE" ? formatDuration({ duration }) : lasting;
  return {
    long: describe(sentence, held, scenario ?? {}),
    medium: describe(sentence, null, {}),
    short: capitalizeWords(`${type} ${behaviorText}`),
  };
};
