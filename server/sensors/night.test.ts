/*
 * Drives one local server through a night and the day after it, and checks which sensor alerts are
 * raised, announced, held back and ended. Incidents are written straight into the location's
 * database; then `look` or `findAlarmed` moves the shared clock and reads the alerts that result.
 * The tests share the server, its clock and its data, and the times they ask for never go back. So
 * their order matters, and what one of them changes, such as a rule or the temperature unit, still
 * holds in the next.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../app/core/globalId";
import { startLocalServer } from "../../app/testing/localServer.node";
import { signInPerson } from "../../app/testing/signInPerson.node";
import { readRecord, writeRecord } from "../data/records";
import type { ScenarioDetails, SensorIncident } from "../data/sensors";
import { sensorZoneIdOf } from "../demo/content/places";
import { scenarioIdOf, type Zone } from "../demo/content/sensors";
import { locationIdOf, personIdOf } from "../demo/location";
import { deviceIdOf, gatewayIdOf } from "../demo/sensors";

const PLACE = "Harborside Kitchen";
const evening = new Date(2026, 2, 12, 21, 0).getTime() / 1000;
/**
 * Counts from the midnight that follows `evening`: at(3, 45) is 3:45, and at(-1) is 23:00 of the
 * evening itself.
 */
const at = (hour: number, minute = 0) => evening + (3 + hour) * 3600 + minute * 60;

/**
 * The server's clock reads this variable at each call, so assigning to it is how time passes. It
 * is in seconds.
 */
let now = evening;
const server = await startLocalServer({ clock: { now: () => now * 1000 } });
const maria = await signInPerson(server.address, personIdOf("Maria Alvarez"));

/**
 * Without `degrees`, an incident silences the sensor; with them, it warms the air by that much,
 * fully after ten minutes. The start is part of the id, so incidents of one zone need different
 * starts to stay apart.
 */
const happen = (zone: Zone["name"], incident: Omit<SensorIncident, "id" | "sensorIds">) =>
  writeRecord<SensorIncident>(server.database(locationIdOf(PLACE)), "SensorIncident", {
    id: `${zone} ${incident.start}`,
    sensorIds: [deviceIdOf(PLACE, { name: zone })],
    ...incident,
  });

interface Found {
  readonly id: string;
  readonly name: string;
  readonly lastReadTime: number;
  readonly isInBlackout: boolean;
  readonly blackoutEndTimestamp: number | null;
  readonly scenarioEvents: readonly {
    readonly readingType: string;
    readonly value: number;
    readonly startTimestamp: number;
    readonly notifications: readonly {
      readonly method: string;
      readonly person: { readonly firstName: string };
    }[];
  }[];
}

/**
 * Sets the clock before it asks, so the answer is as of `time`. Only current alerts are asked for:
 * an empty list means that none lasts then.
 */
async function look(zone: string, time: number): Promise<Found> {
  now = time;
  const { data = {}, errors } = await maria.ask(`{ sensorDevices {
    id name lastReadTime isInBlackout blackoutEndTimestamp
    scenarioEvents(filter: { isCurrent: true }) { readingType value startTimestamp notifications { method person { firstName } } }
  } }`);
  expect(errors).toBeUndefined();
  const found = data?.sensorDevices as readonly Found[] | undefined;
  return found!.find(({ name }) => name === zone)!;
}

test("a night: a battery dies, a cooler gets warm, and alerts that were switched off come again", async () => {
  happen("Walk-in freezer", { start: at(-1), end: null });
  const freezer = await look("Walk-in freezer", at(2));
  // A silence includes its first second, so the reading due at 23:00 is lost and the one 900
  // seconds before it is the last.
  expect(freezer.lastReadTime).toBe(at(-1) - 900);
  expect(freezer.scenarioEvents).toMatchObject([{ readingType: "DISCONNECT" }]);

  happen("Walk-in cooler", { start: at(3), end: at(3, 45), degrees: 8 });
  // At 3:00 the warming has only begun and adds nothing, so 3:15 is the first warm reading. It
  // takes half an hour of them before the current one: 3:15 and 3:30 give 900 seconds each, and
  // 3:45 raises the alert.
  expect((await look("Walk-in cooler", at(3, 15))).scenarioEvents).toEqual([]);
  const warm = await look("Walk-in cooler", at(3, 45));
  expect(warm.scenarioEvents).toHaveLength(1);
  const told = warm.scenarioEvents[0]!.notifications.map(
    ({ method, person }) => `${method} ${person.firstName}`,
  );
  expect(told).toEqual(expect.arrayContaining(["EMAIL Daniel", "PUSH Maria"]));
  expect(told).not.toContain("EMAIL Priya");

  // Without its connection's alerts, the sensor still warns of warm food.
  for (const [readingType, hour] of [
    ["TEMPERATURE", 5],
    ["DISCONNECT", 9],
  ] as const) {
    const { sensorAlertDisables } = await maria.mutate(
      "createSensorAlertDisable { sensorAlertDisables { id } }",
      {
        sensorDeviceIds: [warm.id],
        startTimestamp: at(3, 50),
        endTimestamp: at(hour),
        readingTypes: [readingType],
        reason: "Cleaning",
      },
    );
    expect(sensorAlertDisables).toHaveLength(1);
  }
  happen("Walk-in cooler", { start: at(4, 15), end: null, degrees: 9 });
  const off = await look("Walk-in cooler", at(4, 59));
  // The pause until 9:00 is for the connection alone, so it doesn't count for when the alerts come
  // again.
  expect(off).toMatchObject({ isInBlackout: true, blackoutEndTimestamp: at(5), scenarioEvents: [] });
  // The cooler was cold again at 4:15, when the second warming began, which makes 4:30 the first
  // warm reading. The alert starts there, though the pause held it back until after 5:00.
  expect(await look("Walk-in cooler", at(5, 20))).toMatchObject({
    isInBlackout: false,
    scenarioEvents: [{ readingType: "TEMPERATURE", startTimestamp: at(4, 30) }],
  });
});

test("a cooler that is warm all day raises its alert, though every third reading gets lost", async () => {
  const start = at(6);
  happen("Dessert fridge", { start, end: null, degrees: 5 });
  // Readings 2, 5, 8 and 11 are lost, one to each silence of a minute. A known value stands in for
  // less than an hour, so reading 2 counts as warm like reading 1, and reading 3 completes the
  // half hour.
  for (let reading = 2; reading < 12; reading += 3)
    happen("Dessert fridge", { start: start + reading * 900, end: start + reading * 900 + 60 });
  expect((await look("Dessert fridge", start + 9 * 900)).scenarioEvents).toMatchObject([
    { readingType: "TEMPERATURE", startTimestamp: start + 900 },
  ]);
});

test("a rule set to food goes by the air at fridges that don't simulate any", async () => {
  await maria.mutate("updateScenario { scenario { id } }", {
    id: toGlobalId("Scenario", scenarioIdOf("Fridge too warm")),
    readingType: "TEMPERATURE_SIMULATED",
  });
  // These start before the time that the last test reached. Readings are computed from the
  // incidents, so warmth written afterwards counts all the same. At 8:45 the food follows the air
  // from 6:55 to 8:35, all of it 15 degrees warmer.
  for (const zone of ["Bar fridge", "Fish drawer"] as const)
    happen(zone, { start: at(6), end: at(9), degrees: 15 });
  for (const [zone, readingType] of [
    ["Bar fridge", "TEMPERATURE"],
    ["Fish drawer", "TEMPERATURE_SIMULATED"],
  ] as const)
    expect((await look(zone, at(8, 45))).scenarioEvents).toMatchObject([{ readingType }]);
});

/** The places of the alerts that last at this time. */
function findAlarmed(time: number): readonly unknown[] {
  now = time;
  return server
    .database(locationIdOf(PLACE))
    .query("SELECT coalesce(sensorZoneId, sensorHubId) AS place FROM ScenarioEvent WHERE endTime IS NULL")
    .map(({ place }) => place);
}

test("a company that changes to °C reads in it why there is an alert", () => {
  const database = server.database(locationIdOf(PLACE));
  database.prepare("UPDATE CompanyGlobalSettings SET temperatureUnit = 'C'").run();
  happen("Bar fridge", { start: at(10), end: at(10, 45), degrees: 8 });
  // Called to let time pass, not for its result: 10:45 is the third warm reading.
  findAlarmed(at(10, 45));
  const alerts = database.query(
    "SELECT description FROM ScenarioEvent WHERE sensorZoneId = ? ORDER BY startTime DESC LIMIT 2",
    sensorZoneIdOf(PLACE, "Bar fridge"),
  );
  // The newer alert comes first. The older one was raised before the unit changed and keeps its
  // text.
  expect(alerts.map(({ description }) => description)).toEqual([
    "Above 5 °C for 30 minutes",
    "Above 41 °F for 30 minutes",
  ]);
});

test("after an alert on all openings of a door together, the next one begins to count anew", () => {
  const database = server.database(locationIdOf(PLACE));
  const id = scenarioIdOf("Fridge too warm");
  writeRecord<ScenarioDetails>(database, "ScenarioDetails", {
    ...readRecord<ScenarioDetails>(database, "ScenarioDetails", id)!,
    conditionType: "CUMULATIVE",
    window: 7 * 24 * 3600,
  });
  // Each round is warm at a quarter past, by 8 degrees, and at half past, by the 4 that are left
  // while it cools. 12:15 and 12:30 still count at 14:15, which is the third and raises the alert.
  // Once that has ended, the count starts again, so the round of 16:00 is too short and that of
  // 18:00 completes it.
  const alarms = [12, 14, 16, 18].map((hour) => {
    // Makes the fridge too warm for two readings, of which the rule wants three.
    happen("Bar fridge", { start: at(hour), end: at(hour, 15), degrees: 8 });
    return findAlarmed(at(hour, 30)).includes(sensorZoneIdOf(PLACE, "Bar fridge"));
  });
  expect(alarms).toEqual([false, true, false, true]);
});

test("alerts end with their sensor or gateway", async () => {
  const [salad, wine] = [sensorZoneIdOf(PLACE, "Salad station"), sensorZoneIdOf(PLACE, "Wine cabinet")];
  const cellar = gatewayIdOf(PLACE, "Cellar gateway");
  const listAlarmed = (time: number) =>
    [salad, cellar, wine].filter((one) => findAlarmed(time).includes(one));
  expect(listAlarmed(at(20))).toEqual([salad, cellar, wine]);

  const manager = await signInPerson(server.address, personIdOf("Maria Alvarez"));
  await manager.mutate("deactivateSensorZone { sensorDevice { id } }", {
    sensorDeviceId: toGlobalId("SensorDevice", deviceIdOf(PLACE, { name: "Salad station" })),
  });
  await manager.mutate("deactivateSensorHub { sensorHub { id } }", {
    sensorHubId: toGlobalId("SensorHub", cellar),
  });
  // The time is the same as before, so these alerts have to end without waiting for another
  // reading.
  expect(listAlarmed(at(20))).toEqual([wine]);

  // Earlier versions left the alerts of deleted sensors as they were.
  server
    .database(locationIdOf(PLACE))
    .prepare("UPDATE SensorZoneInstance SET active = 0, updateTime = ? WHERE sensorZoneId = ?")
    .run(now, wine);
  // No mutation switched this sensor off, so its alert has to be gone once time moves on.
  expect(listAlarmed(at(21))).toEqual([]);
});
