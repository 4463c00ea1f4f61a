/*
 * Checks over HTTP what a connected device gets when it asks for a sensor's averages or sets up a
 * gateway. The server's clock stands still at `now`, so ranges and counts come out exactly.
 * `signed` makes the headers that name the device, and `ask` sends a valid request for a year of
 * which a test replaces single values.
 */
import { expect, test } from "vitest";
import { sensorHubs, sensorReadings } from "../../app/core/constants";
import { enums } from "../../app/graphql/types/enums";
import { connectDevice } from "../../app/testing/connectDevice.node";
import { startLocalServer } from "../../app/testing/localServer.node";
import { deviceIdOf } from "../demo/sensors";

const DAY = 86_400;
const now = Date.UTC(2026, 2, 12, 12) / 1000;
const server = await startLocalServer({ clock: { now: () => now * 1000 } });
const { credentials, locationId } = await connectDevice(server.address);

const signed = (key = credentials.deviceKey) => ({
  Authorization: `Device ${btoa(`${credentials.deviceId}:${key}`)}`,
  "Content-Type": "application/json",
});

const ask = (values: Readonly<Record<string, string>>, headers = signed()) => {
  const query = new URLSearchParams({
    from: String(now - 365 * DAY),
    to: String(now),
    type: String(enums.SensorReadingTypeEnum.TEMPERATURE),
    granularity: "ONE_DAY",
    locationIds: JSON.stringify([locationId]),
    sensorZoneInstanceIds: JSON.stringify([deviceIdOf("Harborside Kitchen", { name: "Patio cooler" })]),
    ...values,
  });
  return fetch(`${server.address}${sensorReadings}?${query}`, { headers });
};

test("a year of readings comes in daily averages until now, with gaps where nothing was heard", async () => {
  // Asks for a day more than there is. The end is cut to `now`, which leaves 365 steps and, as
  // both ends count, 366 values; without the cut there would be 367.
  const answer = await ask({ to: String(now + DAY) });
  const { results } = (await answer.json()) as {
    results: { series: [{ values: [number, number | null][] }] };
  };
  const { values } = results.series[0];
  expect(values).toHaveLength(366);
  expect(values[0]).toEqual([now - 365 * DAY, expect.closeTo(4.1, 0)]);
  // The last average begins at `now` and holds that one reading, which wasn't heard.
  expect(values.at(-1)?.[1]).toBeNull();
});

test("nobody else gets them, and no other location's", async () => {
  const statuses = await Promise.all([
    ask({}, signed("wrong")),
    ask({ locationIds: '["elsewhere"]' }),
    ask({ granularity: "ONE_SECOND" }),
    // So far from now, one more day is no later.
    ask({ from: "-1e22", to: "-1e22" }),
  ]);
  // The range is checked before the location. A start of -1e22 must be refused early: adding
  // 86,400 to it changes nothing, so a loop over its days would never end.
  expect(statuses.map(({ status }) => status)).toEqual([401, 403, 400, 400]);
});

test("a gateway whose token got lost on the way is not set up twice", async () => {
  const setUp = async () => {
    const body = JSON.stringify({ name: "Attic" });
    const answer = await fetch(server.address + sensorHubs, { method: "POST", headers: signed(), body });
    expect(answer.status).toBe(201);
    return ((await answer.json()) as { data: { sensorHub: { token: string } } }).data.sensorHub.token;
  };
  // The clock doesn't move, so the gateway is still unheard at the second call, and its row is
  // taken again.
  expect(await setUp()).not.toBe(await setUp());
  expect(server.database().query("SELECT id FROM SensorHub WHERE name = 'Attic'")).toHaveLength(1);
});
