import { t } from "../core/translator";
import { isSimulationOn } from "./simulation";
import { isTemperature } from "./units";

type Missing = null | undefined;
type TextTable = Readonly<Record<string, string | undefined>>;

/**
 * Names of all readings. "AIR_TEMPERATURE" and "FOOD_SIMULATION" are for sensors that simulate food, which have two
 * temperatures.
 */
export const getReadingTypeText = ({
  showBatteryLevel = false,
}: { readonly showBatteryLevel?: boolean } = {}): TextTable => ({
  AIR_TEMPERATURE: t("Air Temperature"),
  BATTERY: showBatteryLevel ? t("Battery level") : t("Battery"),
  DISCONNECT: t("Disconnect"),
  FOOD_SIMULATION: t("Food Simulation"),
  HUMIDITY: t("Humidity"),
  RSSI: t("Signal Strength"),
  TEMPERATURE: t("Temperature"),
  TEMPERATURE_SIMULATED: t("Temperature"),
  TIME: t("Time"),
  VOLTAGE: t("Battery level"),
});

/** The reading that a rule or alert watches. For a sensor with two temperatures it says which one. */
export const getAlertReadingTypeText = (
  readingType: string | Missing,
  simulation: string | Missing,
): string => {
  if (isTemperature(readingType) && isSimulationOn(simulation))
    return readingType === "TEMPERATURE" ? t("Air temperature") : t("Food simulation");
  return getReadingTypeText()[readingType ?? ""] ?? "";
};

export const getBatteryLevelText = (): TextTable => ({
  HIGH: t("High"),
  MEDIUM: t("Medium"),
  LOW: t("Low"),
  CRITICAL: t("Very low"),
});

export const getSignalStrengthText = (): TextTable => ({
  EXCELLENT: t("Excellent"),
  GOOD: t("Good"),
  FAIR: t("Fair"),
  POOR: t("Poor"),
});
