/*
 * Asks OpenWeather for the daily forecast and the current weather and joins both into one
 * `PlainReading`. The first day of the forecast becomes today, and the current answer adds only
 * the temperature and the country. `parse` makes no requests, so it can be tested with plain
 * objects.
 */
import { OPEN_WEATHER_KEY, OPEN_WEATHER_NAME, openWeatherUrl } from "../../core/constants";
import { inZone } from "../../core/time";
import { plainClient } from "../../http/apiClient";
import { toWholeNumber } from "./toWholeNumber";
import type { PlainReading } from "./types";

export interface ForecastAnswer {
  readonly city: { readonly name: string; readonly country: string };
  readonly list: readonly {
    /** Unix seconds. */
    readonly dt: number;
    readonly temp: { readonly max: number; readonly min: number };
    readonly weather: readonly { readonly main: string }[];
  }[];
}
export interface CurrentAnswer {
  readonly main: { readonly temp: number };
  readonly sys: { readonly country: string };
}

export function parse(
  { city, list }: ForecastAnswer,
  { main, sys }: CurrentAnswer,
  timeZone: string | null,
): PlainReading {
  // Checked before the days are named, as the same moment can fall on different weekdays.
  if (!timeZone) throw new Error("Without a time zone nobody knows which day it is");
  // The names are English whatever the app's language, because `describeDay` looks them up in
  // English. 03:00 UTC on Friday is still Thursday in New York but Friday in Tokyo.
  const [today, ...forecast] = list.map(({ dt, temp, weather }) => ({
    dow: inZone(dt, timeZone).locale("en").format("dddd"),
    condition: weather[0]?.main ?? "",
    high: toWholeNumber(temp.max),
    low: toWholeNumber(temp.min),
  }));
  if (!today) throw new Error("The forecast is empty");
  // The daily forecast has one word for the sky, which serves as both condition and description.
  const { condition, high, low } = today;
  return {
    currentConditions: {
      locationName: `${city.name}, ${city.country}`,
      condition,
      conditionDescription: condition,
      currentTemperature: toWholeNumber(main.temp),
      country: sys.country.toUpperCase(),
      high,
      low,
    },
    forecast,
    source: OPEN_WEATHER_NAME,
  };
}

/** For all countries but the United States. */
export async function getOpenWeather(
  latitude: number,
  longitude: number,
  timeZone: string | null,
): Promise<PlainReading> {
  // Imperial units give Fahrenheit, which the readings are kept in.
  const query = `lat=${latitude}&lon=${longitude}&units=imperial&APPID=${OPEN_WEATHER_KEY}`;
  const ask = async (path: string) =>
    (await plainClient.get(`${openWeatherUrl}/data/2.5/${path}?${query}`)).data;
  // One after the other: if the forecast fails, the current weather is not asked for.
  const forecast = (await ask("forecast/daily")) as ForecastAnswer;
  return parse(forecast, (await ask("weather")) as CurrentAnswer, timeZone);
}
