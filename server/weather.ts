/*
 * Answers geocoder and weather requests with made-up data in the shapes of the real services.
 * Every forecast comes from weatherOn, which computes a day's weather from its number alone, so
 * both weather services agree for the same moment. The clock is passed in as now, which lets the
 * caller decide what today is.
 */
import type { Place } from "../app/platform/geocoder/types";
import type { NoaaAnswer } from "../app/tools/weather/noaa";
import type { CurrentAnswer, ForecastAnswer } from "../app/tools/weather/openWeather";
import { Refusal, type Routes } from "./http/call";

const DAY_MILLISECONDS = 86_400_000;
const SKIES = [
  "Sunny",
  "Partly Cloudy",
  "Chance Showers then Partly Sunny",
  "Rain and Fog",
  "Mostly Clear",
] as const;

/** The demo's city is taken to be in the tablet's time zone. */
const HERE: Place = {
  latitude: 43.66,
  longitude: -70.25,
  countryCode: "US",
  timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone,
};

/** The same day always has the same weather. Degrees Fahrenheit. */
function weatherOn(time: number) {
  const day = Math.floor(time / DAY_MILLISECONDS);
  // A yearly cosine, coldest when day % 365 is 0, plus a swing of up to 5 degrees from day to day.
  // Day 0 gives 52 - 24 + 0 = 28, so a high of 36, a low of 20 and the first sky.
  const mean = 52 - 24 * Math.cos(((day % 365) / 365) * 2 * Math.PI) + 5 * Math.sin(day);
  return { sky: SKIES[day % SKIES.length]!, high: Math.round(mean + 8), low: Math.round(mean - 8) };
}

const weekdayOf = (time: number) => new Date(time).toLocaleDateString("en-US", { weekday: "long" });

/** Plays the services that know addresses and the weather, so that the demo needs no other network. */
export const weatherRoutes = (now: () => number): Routes => ({
  "GET /geocoder": ({ query }) => {
    const address = query.get("address") ?? "";
    // Five digits in a row or a comma pass, such as "Portland, ME"; a missing address is refused
    // like an empty one.
    if (!/\d{5}|,/.test(address)) throw new Refusal(404, "Nobody knows where that is");
    return { body: HERE };
  },

  "GET /noaa/MapClick.php": () => {
    // Seven days become fourteen periods below. Names, temperatures and skies must keep the same
    // order, day before night.
    const days = Array.from({ length: 7 }, (_, at) => ({
      name: at === 0 ? "Today" : weekdayOf(now() + at * DAY_MILLISECONDS),
      ...weatherOn(now() + at * DAY_MILLISECONDS),
    }));
    const { sky, high } = days[0]!;
    const body: NoaaAnswer = {
      location: { areaDescription: "Portland ME" },
      currentobservation: { Weather: sky, Temp: String(high - 3) },
      time: {
        startPeriodName: days.flatMap(({ name }, at) => [name, at === 0 ? "Tonight" : `${name} Night`]),
      },
      data: {
        temperature: days.flatMap((day) => [String(day.high), String(day.low)]),
        weather: days.flatMap((day) => [day.sky, day.sky]),
      },
    };
    return { body };
  },

  "GET /openWeather/data/2.5/forecast/daily": () => {
    const body: ForecastAnswer = {
      city: { name: "Portland", country: "US" },
      list: Array.from({ length: 7 }, (_, at) => {
        const time = now() + at * DAY_MILLISECONDS;
        const { sky, high, low } = weatherOn(time);
        // The time is in whole seconds, not milliseconds.
        return { dt: Math.floor(time / 1000), temp: { max: high, min: low }, weather: [{ main: sky }] };
      }),
    };
    return { body };
  },

  "GET /openWeather/data/2.5/weather": () => {
    // The same 3 degrees below today's high as in the NOAA answer, but as a number.
    const body: CurrentAnswer = { main: { temp: weatherOn(now()).high - 3 }, sys: { country: "us" } };
    return { body };
  },
});
