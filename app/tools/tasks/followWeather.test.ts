/*
 * Runs the `followWeather` task against a fake network and a clock that moves only when told to.
 * The tests count requests to see when the weather is read, and look at the store to see what a
 * failure leaves behind. Each test calls `begin` first, which returns once the first request has
 * had its chance to end.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { driveClock } from "../../testing/clock";
import { fakeNetwork } from "../../testing/network";
import { openStore } from "../../testing/store";
import { getWeather, selectWeather, weatherReducer } from "../state/weather";
import { getLocation } from "../weather/getLocation";
import type { NoaaAnswer } from "../weather/noaa";
import { followWeather } from "./followWeather";

// Vitest lifts this above the imports, so the task gets the mocked function as well.
vi.mock("../weather/getLocation");
const MINUTE = 60_000;
/**
 * Half past ten on 11 March, as months count from 0. The times in the first test follow from this.
 */
const time = driveClock(new Date(2026, 2, 11, 10, 30).getTime());
const network = fakeNetwork();

const place = { latitude: 43.7, longitude: -70.3, countryCode: "US", timeZone: "America/New_York" };
/**
 * The least that the parser accepts: 14 half days of weather make its 7 days, while temperatures
 * may be missing.
 */
const answer: NoaaAnswer = {
  location: { areaDescription: "Portland" },
  currentobservation: { Weather: "Snow", Temp: "30" },
  time: { startPeriodName: ["Today"] },
  data: { temperature: [], weather: Array.from({ length: 14 }, () => "Snow") },
};
const answerWell = () => Response.json(answer);

beforeEach(() => {
  vi.mocked(getLocation).mockResolvedValue(place);
  network.answer = answerWell;
});

/**
 * The task loops without end, so it has to be cancelled after each test.
 */
const begin = async () => {
  const store = openStore({ weather: weatherReducer });
  const task = store.runTask(followWeather);
  onTestFinished(() => task.cancel());
  await time.advance(0);
  return { store, weather: () => selectWeather(store.getState()) };
};

test("the weather is asked for anew once an hour, before its end, and when somebody wants it", async () => {
  const { store, weather } = await begin();
  expect(weather()).toMatchObject({
    loading: false,
    latestReading: { currentConditions: { conditionKeywords: ["snow"] } },
  });
  // At a quarter to eleven the reading is still too new to be read again.
  await time.advance(19 * MINUTE);
  expect(network.requests).toHaveLength(1);
  // Now it is 10:51. The reading of 10:30 passed its 20 minutes at 10:50, and the next check asked
  // again.
  await time.advance(2 * MINUTE);
  expect(network.requests).toHaveLength(2);
  // Until 11:41 nothing happens, although the reading is long stale, because the minute is not yet
  // above 45.
  await time.advance(50 * MINUTE);
  expect(network.requests).toHaveLength(2);
  // The first check in minute 46 makes the third request, and the one after it finds a fresh
  // reading.
  await time.advance(10 * MINUTE);
  expect(network.requests).toHaveLength(3);
  store.dispatch(getWeather());
  await time.advance(0);
  expect(network.requests).toHaveLength(4);
});

test("without a place it says why", async () => {
  // The two answers are used up in this order, before the default from `beforeEach` applies: the
  // first request fails, the second finds no address.
  vi.mocked(getLocation).mockRejectedValueOnce(new Error("no line")).mockResolvedValueOnce(null);
  const { store, weather } = await begin();
  expect(weather().error).toBe("LOCATION_UNAVAILABLE");
  store.dispatch(getWeather());
  await time.advance(0);
  expect(weather().error).toBe("INSUFFICIENT_LOCATION_INFO");
});

test.each([
  ["fails", () => new Response(null, { status: 503 })],
  ["is silent", () => new Promise<Response>(() => {})],
  ["answers with a page", () => new Response("<html>Sign in to this Wi-Fi</html>")],
  ["leaves things out", () => Response.json({ ...answer, data: {} })],
])("a service that %s is told, and asked again by whoever wants it", async (_how, respond) => {
  network.answer = respond;
  const { store, weather } = await begin();
  // Half a minute is for the silent service, whose request ends only by the timeout. It is still
  // 10:30, so no check asks again by itself.
  await time.advance(MINUTE / 2);
  expect(weather()).toMatchObject({ loading: false, error: "FAILED_WEATHER_REQUEST" });
  network.answer = answerWell;
  store.dispatch(getWeather());
  await time.advance(0);
  expect(weather()).toMatchObject({ error: null, latestReading: { source: "NOAA Weather" } });
});
