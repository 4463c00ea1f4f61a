import { expect, onTestFinished, test, vi } from "vitest";
import { driveClock } from "../../testing/clock";
import { openStore } from "../../testing/store";
import { getWeather, selectWeather, weatherReducer } from "../state/weather";
import { getLocation } from "../weather/getLocation";
import { getNoaaWeather } from "../weather/noaa";
import type { PlainReading } from "../weather/types";
import { followWeather } from "./followWeather";

vi.mock("../weather/getLocation");
vi.mock("../weather/noaa");
const MINUTE = 60_000;
const time = driveClock(new Date(2026, 2, 11, 10, 30).getTime());

const place = { latitude: 43.7, longitude: -70.3, countryCode: "US", timeZone: "America/New_York" };
const reading: PlainReading = {
  currentConditions: {
    locationName: "Portland",
    condition: "Snow",
    conditionDescription: "Snow",
    currentTemperature: 30,
    country: "US",
  },
  forecast: [],
  source: "NOAA Weather",
};

const begin = async () => {
  const store = openStore({ weather: weatherReducer });
  const task = store.runTask(followWeather);
  onTestFinished(() => task.cancel());
  await time.advance(0);
  return { store, weather: () => selectWeather(store.getState()) };
};

test("the weather is asked for anew once an hour, before its end, and when somebody wants it", async () => {
  const ask = vi.mocked(getNoaaWeather).mockResolvedValue(reading);
  vi.mocked(getLocation).mockResolvedValue(place);
  const { store, weather } = await begin();
  expect(weather()).toMatchObject({
    loading: false,
    latestReading: { currentConditions: { conditionKeywords: ["snow"] } },
  });
  // At a quarter to eleven the reading is not old enough.
  await time.advance(19 * MINUTE);
  expect(ask).toHaveBeenCalledTimes(1);
  await time.advance(2 * MINUTE);
  expect(ask).toHaveBeenCalledTimes(2);
  await time.advance(50 * MINUTE);
  expect(ask).toHaveBeenCalledTimes(2);
  await time.advance(10 * MINUTE);
  expect(ask).toHaveBeenCalledTimes(3);
  store.dispatch(getWeather());
  await time.advance(0);
  expect(ask).toHaveBeenCalledTimes(4);
});

test("it says why there is none", async () => {
  vi.mocked(getLocation)
    .mockRejectedValueOnce(new Error("no line"))
    .mockResolvedValueOnce(null)
    .mockResolvedValue(place);
  vi.mocked(getNoaaWeather).mockRejectedValue(new Error("no answer"));
  const { store, weather } = await begin();
  const errors = [weather().error];
  for (let tries = 0; tries < 2; tries += 1) {
    store.dispatch(getWeather());
    await time.advance(0);
    errors.push(weather().error);
  }
  expect(errors).toEqual(["LOCATION_UNAVAILABLE", "INSUFFICIENT_LOCATION_INFO", "FAILED_WEATHER_REQUEST"]);
});
