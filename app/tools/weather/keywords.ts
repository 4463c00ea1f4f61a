/*
 * Finds the known words in weather conditions and maps such a word to an icon. The keywords are
 * stored with the reading, and the icon is looked up from one of them later.
 */
import type { IconName } from "../../components";
import type { PlainReading, WeatherReading } from "./types";

/** In order of importance: the first word found in a condition decides on its icon. */
const ICONS = {
  snow: "weather-snowy",
  rain: "weather-pouring",
  shower: "weather-rainy",
  thunder: "weather-lightning",
  cloud: "weather-cloudy",
  over: "weather-cloudy",
  haze: "weather-fog",
  fair: "white-balance-sunny",
  clear: "white-balance-sunny",
  sun: "white-balance-sunny",
} as const satisfies Readonly<Record<string, IconName>>;

const isKeyword = (text: string | undefined): text is keyof typeof ICONS =>
  text !== undefined && text in ICONS;

export const conditionToIconName = (keyword: string | undefined): IconName | undefined =>
  isKeyword(keyword) ? ICONS[keyword] : undefined;

/**
 * The result follows the order of `ICONS`, not that of the text: "Showers and Rain" gives rain,
 * then shower. Parts of words count, so "Overcast" gives over.
 */
const findKeywords = (text: string): readonly string[] =>
  Object.keys(ICONS).filter((keyword) => text.toLowerCase().includes(keyword));

/**
 * Today's keywords come from `conditionDescription`, not from `condition`.
 */
export const applyConditionKeywords = ({
  currentConditions,
  forecast,
  ...rest
}: PlainReading): WeatherReading => ({
  ...rest,
  currentConditions: {
    ...currentConditions,
    conditionKeywords: findKeywords(currentConditions.conditionDescription),
  },
  forecast: forecast.map((day) => ({ ...day, conditionKeywords: findKeywords(day.condition) })),
});
