/*
 * Runs fetchSensorReadings against a fake network, a driven clock and a real store with the root
 * reducers. The store is opened anew before each test and given the device's credentials, from
 * which the location and the Authorization header come. Tests replace network.answer to shape the
 * reply, then look at the result and at the recorded requests.
 */
import { beforeEach, expect, test } from "vitest";
import { rootReducers } from "../../../../shell/store/rootReducers";
import { deviceAuthResponse } from "../../../../state/auth/deviceAuth";
import { setSettings } from "../../../../state/settings/companySettings";
import { driveClock } from "../../../../testing/clock";
import { fakeNetwork } from "../../../../testing/network";
import { openStore, type TestStore } from "../../../../testing/store";
import { fetchSensorReadings, type ReadingsRequest } from "./fetchSensorReadings";
import type { Range } from "./ranges";

const NOW = 1_800_000_000;
// Half a second past NOW, while the queries below expect exactly NOW: parts of a second have to be
// dropped, not rounded up.
driveClock(NOW * 1000 + 500);
const network = fakeNetwork();
let store: TestStore;

const lastDay: Range = { duration: 86_400, granularity: "TWENTY_MINUTES" };
const request: ReadingsRequest = { sensorId: "cooler", readingType: "TEMPERATURE", range: lastDay };
/**
 * Builds a new Response for every request, since the body of a Response can be read only once.
 */
const answerWith = (body: unknown) => () => Response.json(body);
const found = { results: { series: [{ values: [[NOW, 4]] }] } };

beforeEach(() => {
  store = openStore(rootReducers);
  store.dispatch(deviceAuthResponse({ deviceId: "D", deviceKey: "KEY", locationId: "here" }));
  network.answer = answerWith(found);
});

test("the device asks for averages of a sensor, in the company's time zone", async () => {
  store.dispatch(setSettings({ timezone: "Etc/GMT+5" }));
  expect(await fetchSensorReadings(request)).toEqual([[NOW, 4]]);
  // The fallback satisfies the type checker. If nothing was requested, the empty path fails the
  // next check.
  const [{ url, path, headers } = { url: "", path: "", headers: new Headers() }] = network.requests;
  expect(path).toBe("/rest/v1/SensorReading/query");
  // Compares a list of pairs, so the order of the parameters counts too. It is the order in which
  // the query object is written, as sorting is turned off.
  expect([...new URL(url, "http://localhost").searchParams]).toEqual([
    ["from", String(NOW - 86_400)],
    ["to", String(NOW)],
    ["interval", "721"],
    ["locationIds", '["here"]'],
    ["type", "1"],
    ["timezone", "Etc/GMT+5"],
    ["sensorZoneInstanceIds", '["cooler"]'],
    ["granularity", "TWENTY_MINUTES"],
    ["aggregators", '["AVG"]'],
  ]);
  expect(headers.get("Authorization")).toBe(`Device ${btoa("D:KEY")}`);
});

test("days that are over end with the last of them, and a company may have no time zone", async () => {
  await fetchSensorReadings({ ...request, range: { ...lastDay, endDate: NOW - 1000 } });
  // The duration is counted back from endDate, not from now: 1000 + 86,400 = 87,400 seconds before
  // NOW.
  expect(network.requests[0]?.url).toContain(`from=${NOW - 87_400}&to=${NOW - 1000}&`);
  expect(network.requests[0]?.url).toContain("&timezone=&");
});

// Each body breaks off one level deeper, and all of them have to end in an empty list instead of
// an error.
test.each([{}, { results: {} }, { results: { series: [] } }])("%j holds no readings", async (body) => {
  network.answer = answerWith(body);
  expect(await fetchSensorReadings(request)).toEqual([]);
});

test("a failure is followed by two more tries", async () => {
  const fail = () => new Response(null, { status: 500 });
  // The current request is already counted here, so the first two fail and the third succeeds.
  network.answer = () => (network.requests.length < 3 ? fail() : answerWith(found)());
  expect(await fetchSensorReadings(request)).toEqual([[NOW, 4]]);
  network.answer = fail;
  await expect(fetchSensorReadings(request)).rejects.toThrow("500");
  // Three requests from the call that succeeded in the end, and three from the one that gave up.
  expect(network.requests).toHaveLength(6);
});
