/*
 * Tests the way from a service's answer to what is shown: parsing for both services, the words for
 * days and skies, and the icons. The parsers get hand-made answers, so no request is made.
 */
import { expect, onTestFinished, test } from "vitest";
import { setAppLanguage } from "../../core/languages";
import { describeDay } from "./describeDay";
import { describeSky } from "./describeSky";
import { applyConditionKeywords, conditionToIconName } from "./keywords";
import { parse as parseNoaa, parseDays } from "./noaa";
import { type CurrentAnswer, type ForecastAnswer, parse as parseOpenWeather } from "./openWeather";

const WEEK = ["Thursday", "Friday", "Saturday", "Sunday", "Monday", "Tuesday", "Wednesday"];

/** An answer of NOAA. In the evening it begins with the night. */
const noaa = (first: string, skies = "Sunny") => {
  const isNight = first === "Tonight";
  const names = WEEK.flatMap((day) => [day, `${day} Night`]).slice(isNight ? 1 : 0);
  return {
    location: { areaDescription: "Portland ME" },
    currentobservation: { Weather: "Fair", Temp: "NA" },
    time: { startPeriodName: [first, ...names.slice(1)] },
    data: {
      temperature: names.map((name) => (name.endsWith("Night") ? "30" : "50")),
      weather: names.map(() => skies),
    },
  };
};

test("days are paired with the night after them, and the first may have only its night", () => {
  expect(parseDays(noaa("Today"))).toMatchObject([
    { dow: "Today", high: 50, low: 30 },
    ...WEEK.slice(1).map((dow) => ({ dow, high: 50, low: 30 })),
  ]);
  // The parser puts a gap before the night, so its 30 lands in the low of the first day and Friday
  // starts at the next pair.
  const [tonight, friday] = parseDays(noaa("Tonight"));
  expect([tonight, friday]).toMatchObject([
    { dow: "Tonight", high: undefined, low: 30 },
    { dow: "Friday", high: 50, low: 30 },
  ]);
  expect(() => parseDays(noaa("Christmas Day"))).toThrow("Christmas Day");
});

test("what is no number stays the service's word, and long conditions are shortened", () => {
  // Shortening replaces the first "and" only. Today's condition goes through it twice, once as a
  // day and once as the description, so both are replaced there, while the days of the forecast
  // keep their second one.
  const { currentConditions, forecast } = parseNoaa(noaa("Today", "Sleet and Rain and Fog then Clear"));
  expect(currentConditions).toMatchObject({
    currentTemperature: "NA",
    conditionDescription: "Sleet & Rain & Fog, Clear",
  });
  expect(forecast[0]?.condition).toBe("Sleet & Rain and Fog, Clear");
});

test("other languages have words of their own for days and skies", async () => {
  // The language holds for the whole app and would carry over into the next tests.
  onTestFinished(() => setAppLanguage("en"));
  const write = () => [
    describeDay("Friday"),
    describeDay("Columbus Day"),
    describeSky("Chance Rain, Partly Sunny"),
  ];
  expect(write()).toEqual(["Friday", "Columbus Day", "Chance Rain, Partly Sunny"]);
  await setAppLanguage("de");
  // Rain stands before partly cloudy in the list of skies, so "Chance Rain, Partly Sunny" is
  // "Regen". Columbus Day is no weekday and keeps its name.
  expect(write()).toEqual(["Freitag", "Columbus Day", "Regen"]);
});

test("degrees that are missing are no degrees", () => {
  const city = { name: "Tokyo", country: "JP" };
  // The casts let through what the types forbid: a day without degrees or weather.
  const list = [{ dt: 0, temp: {}, weather: [] }] as unknown as ForecastAnswer["list"];
  const current = { main: {}, sys: { country: "jp" } } as CurrentAnswer;
  const { currentConditions } = parseOpenWeather({ city, list }, current, "Asia/Tokyo");
  expect(currentConditions).toMatchObject({ currentTemperature: undefined, high: undefined });
});

test("elsewhere days have the names of the place, and degrees lose their fraction", () => {
  const day = (dt: number, max: number, min: number) => ({
    dt,
    temp: { max, min },
    weather: [{ main: "Snow" }],
  });
  // Friday 13 March, 03:00 UTC: noon in Tokyo, but 23:00 on Thursday in New York. The second
  // entry, a day later, is therefore Saturday in one and Friday in the other.
  const friday = Date.UTC(2026, 2, 13, 3) / 1000;
  const list = [day(friday, 72.9, -3.7), day(friday + 86_400, 1, 0)];
  const city = { name: "Tokyo", country: "JP" };
  const current = { main: { temp: 5.9 }, sys: { country: "jp" } };
  // Fractions are cut off towards zero, not rounded: 72.9 becomes 72 and -3.7 becomes -3.
  expect(parseOpenWeather({ city, list }, current, "Asia/Tokyo")).toMatchObject({
    currentConditions: { locationName: "Tokyo, JP", country: "JP", high: 72, low: -3, currentTemperature: 5 },
    forecast: [{ dow: "Saturday" }],
  });
  expect(parseOpenWeather({ city, list }, current, "America/New_York").forecast[0]?.dow).toBe("Friday");
});

test.each([
  ["Chance Rain Showers", "weather-pouring"],
  ["Mostly Cloudy", "weather-cloudy"],
  ["Overcast", "weather-cloudy"],
  ["Drizzle", undefined],
])("%s has the icon %s", (condition, icon) => {
  // Only the description is replaced, because that is where the keywords are looked up.
  const conditions = { ...parseNoaa(noaa("Today")).currentConditions, conditionDescription: condition };
  const { currentConditions } = applyConditionKeywords({
    currentConditions: conditions,
    forecast: [],
    source: "",
  });
  // The first keyword decides: "Chance Rain Showers" has both rain and shower, and rain comes
  // first. "Drizzle" has none, and so no icon.
  expect(conditionToIconName(currentConditions.conditionKeywords[0])).toBe(icon);
});
