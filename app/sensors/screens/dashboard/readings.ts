import type { IconName } from "../../../components";
import type { TemperatureScale } from "../../constants";
import { isSimulationOn } from "../../simulation";
import { getUnitForReadingType, getValueForReadingType } from "../../units";
import { getSeverity, type Issues, type Severity } from "./issues";
import { isStale } from "./lastReading";
import type { Sensor } from "./records";

const NO_VALUE = "––";

export interface ShownReading {
  readonly type: "TEMPERATURE" | "HUMIDITY";
  readonly icon: IconName;
  readonly text: string;
  /** "stale" where the last value is too old to be shown. */
  readonly state: Severity | "normal" | "stale";
}

const ICONS = {
  TEMPERATURE: { normal: "thermometer", alert: "thermometer-alert" },
  HUMIDITY: { normal: "water", alert: "water-alert" },
} as const;

/** The temperature and humidity to show. For a sensor that simulates food, the temperature is that of the food. */
export const getShownReadings = (
  { readings, simulation, lastReadTime }: Pick<Sensor, "readings" | "simulation" | "lastReadTime">,
  issues: Issues,
  scale: TemperatureScale,
): readonly ShownReading[] => {
  const find = (type: string) => readings?.findLast((reading) => reading.type === type);
  const show = (type: ShownReading["type"], reading: ReturnType<typeof find>): ShownReading => {
    const severity = getSeverity(issues, type);
    // The reading has a time of its own: a sensor may still report its battery while it no longer measures.
    const isOld = reading && (isStale(lastReadTime) || isStale(reading.readingTimestamp ?? lastReadTime));
    const value = isOld ? null : getValueForReadingType(reading?.value, type, scale);
    return {
      type,
      icon: ICONS[type][severity ? "alert" : "normal"],
      text: value === null ? NO_VALUE : `${Math.round(value)}${getUnitForReadingType(type, scale)}`,
      state: severity ?? (isOld ? "stale" : "normal"),
    };
  };
  const temperature = find(isSimulationOn(simulation) ? "TEMPERATURE_SIMULATED" : "TEMPERATURE");
  const humidity = find("HUMIDITY");
  return [
    ...(temperature || !humidity ? [show("TEMPERATURE", temperature)] : []),
    ...(humidity ? [show("HUMIDITY", humidity)] : []),
  ];
};
