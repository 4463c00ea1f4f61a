import { noaaUrl } from "../../core/constants";
import { plainClient } from "../../http/apiClient";
import { toWholeNumber } from "./toWholeNumber";
import type { PlainDay, PlainReading } from "./types";

export interface NoaaAnswer {
  readonly location: { readonly areaDescription: string };
  readonly currentobservation: { readonly Weather: string; readonly Temp: string };
  /** One entry for each half of a day. */
  readonly time: { readonly startPeriodName: readonly string[] };
  readonly data: { readonly temperature: readonly string[]; readonly weather: readonly string[] };
}

const DAYS = 7;
/**
 * Known names of the first half day. With any other we could not tell whether the forecast begins with a day or a
 * night.
 */
const FIRST_PERIODS = [
  "Today",
  "This Afternoon",
  "Tonight",
  "Late Afternoon",
  "Overnight",
  "Memorial Day",
  "Columbus Day",
  "Veterans Day",
];
const NIGHTS = ["Tonight", "Overnight"];

const shorten = (text: string): string => text.replace("and", "&").replace(" then ", ", ");

/** Joins each day with the night after it. In the evening the first day has only its night. */
export function parseDays({ time, data }: Pick<NoaaAnswer, "time" | "data">): readonly PlainDay[] {
  const [first = ""] = time.startPeriodName;
  if (!FIRST_PERIODS.includes(first)) throw new Error(`The forecast begins with "${first}"`);
  const isNight = NIGHTS.includes(first);
  const withDay = <One>(list: readonly One[], missing: One | undefined) =>
    isNight ? [missing, ...list] : list;
  const names = withDay(time.startPeriodName, first);
  const conditions = withDay(data.weather, data.weather[0]);
  const temperatures = withDay(data.temperature, undefined);
  return Array.from({ length: DAYS }, (_, day) => {
    const at = 2 * day;
    const condition = conditions[at];
    if (condition === undefined) throw new Error(`The forecast ends after ${day} days`);
    return {
      dow: names[at] ?? "",
      condition: shorten(condition),
      high: toWholeNumber(temperatures[at]),
      low: toWholeNumber(temperatures[at + 1]),
    };
  });
}

export function parse(answer: NoaaAnswer): PlainReading {
  const [today, ...forecast] = parseDays(answer);
  const { Weather: condition, Temp: temperature } = answer.currentobservation;
  return {
    currentConditions: {
      locationName: answer.location.areaDescription,
      condition,
      conditionDescription: shorten(today!.condition),
      currentTemperature: toWholeNumber(temperature) ?? (temperature || undefined),
      country: "US",
      high: today!.high,
      low: today!.low,
    },
    forecast,
    source: "NOAA Weather",
  };
}

/** NOAA knows the weather of the United States only. */
export async function getNoaaWeather(latitude: number, longitude: number): Promise<PlainReading> {
  const { data } = await plainClient.get(
    `${noaaUrl}/MapClick.php?lat=${latitude}&lon=${longitude}&FcstType=json`,
  );
  return parse(data as NoaaAnswer);
}
