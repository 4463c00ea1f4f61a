import { isWhole } from "../../../../core/numbers/numberText";
import type { TemperatureScale } from "../../../constants";
import { fahrenheitToCelsius, isTemperature } from "../../../units";

type Missing = null | undefined;

interface Thresholds {
  readonly reading?: number | Missing;
  readonly secondReading?: number | Missing;
}

interface Condition extends Thresholds {
  readonly behavior?: string | Missing;
  readonly readingType?: string | Missing;
  readonly unit?: string | Missing;
}

/** The limits between which food is safe, in degrees Celsius. */
export const DEFAULT_UPPER_READING = 5;
const DEFAULT_LOWER_READING = 0;
const DEFAULT_HUMIDITY = 50;

const ONE_FAHRENHEIT = 5 / 9;

export const hasTwoBounds = (behavior: string | Missing): boolean =>
  behavior === "OUTSIDE" || behavior === "BETWEEN";

export const getDefaultReadings = ({ behavior, readingType }: Condition): Thresholds => {
  const base = readingType === "HUMIDITY" ? DEFAULT_HUMIDITY : DEFAULT_UPPER_READING;
  return hasTwoBounds(behavior)
    ? { reading: 0, secondReading: base }
    : { reading: base, secondReading: null };
};

/** Whether the old thresholds mean nothing for the changed condition. */
export const shouldUseDefaultValues = (old: Condition, next: Condition): boolean =>
  isTemperature(old.readingType) !== isTemperature(next.readingType) ||
  hasTwoBounds(old.behavior) !== hasTwoBounds(next.behavior);

/** Fills in the missing one of two limits, beside the other one. */
export const fillMissingReadingFields = <Rule extends Condition>(rule: Rule): Rule => {
  if (!hasTwoBounds(rule.behavior)) return rule;
  const step = rule.unit === "F" ? ONE_FAHRENHEIT : 1;
  const { reading, secondReading } = rule;
  const lower = secondReading != null && secondReading <= DEFAULT_LOWER_READING ? secondReading - step : null;
  const upper = reading != null && reading >= DEFAULT_UPPER_READING ? reading + step : null;
  return {
    ...rule,
    reading: reading ?? lower ?? DEFAULT_LOWER_READING,
    secondReading: secondReading ?? upper ?? DEFAULT_UPPER_READING,
  };
};

/** Limits are whole numbers, of which somebody may have typed only the sign so far. */
export const isValidInput = isWhole;

const isNumber = (text: string): boolean => /\d/.test(text);

/** The value to store for a typed one, in degrees Celsius. Null while there is no number. */
export const readThreshold = (
  text: string,
  readingType: string | Missing,
  scale: TemperatureScale,
): number | null => {
  if (!isNumber(text)) return null;
  const value = Number(text);
  return isTemperature(readingType) && scale === "FAHRENHEIT" ? fahrenheitToCelsius(value) : value;
};

/** Whether the typed limit is on the wrong side of the other one: the lower has to stay below the upper. */
export const isOutOfBounds = ({
  isSecondReading,
  selectedScenario,
  temperatureScale,
  value,
}: {
  readonly isSecondReading: boolean;
  readonly selectedScenario: Condition;
  readonly temperatureScale: TemperatureScale;
  readonly value: string;
}): boolean => {
  const { behavior, reading, readingType, secondReading } = selectedScenario;
  const typed = readThreshold(value, readingType, temperatureScale);
  if (!hasTwoBounds(behavior) || typed === null) return false;
  const other = isSecondReading ? reading : secondReading;
  if (other == null) return false;
  return isSecondReading ? typed <= other : typed >= other;
};

export const hasCrossedBounds = ({ behavior, reading, secondReading }: Condition): boolean =>
  hasTwoBounds(behavior) && reading != null && secondReading != null && reading >= secondReading;
