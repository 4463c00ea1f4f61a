/*
 * Asks a local server about sensors, gateways and their alerts over GraphQL, signed in as one
 * person. The clock stands still, so the age of a reading depends on the demo data alone. The
 * tests share one server and what they write stays there: the gateways are counted before a later
 * test sets up another one.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../../app/core/globalId";
import { startLocalServer } from "../../../app/testing/localServer.node";
import { signInPerson } from "../../../app/testing/signInPerson.node";
import { itemIdOf, personIdOf } from "../../demo/location";

/** A Thursday evening. */
const now = new Date(2026, 2, 12, 18, 30).getTime();
/**
 * The filter on the last reading takes seconds, while the server's clock runs in milliseconds.
 */
const seconds = now / 1000;

const server = await startLocalServer({ clock: { now: () => now } });
const maria = await signInPerson(server.address, personIdOf("Maria Alvarez"));

/**
 * GraphQL errors come back beside the data and not as a rejection, so they are checked before a
 * test looks at the data.
 */
const ask = async (text: string) => {
  const { data, errors } = await maria.ask(text);
  expect(errors).toBeUndefined();
  return data ?? {};
};
type Edges<Node> = { readonly edges: readonly { readonly node: Node }[] };
/**
 * The cast is unchecked: the caller names the fields that its query selected.
 */
const nodesOf = <Node>(found: unknown) => (found as Edges<Node>).edges.map(({ node }) => node);

test("the badge of the menu finds sensors and gateways with their open alerts", async () => {
  const events = "scenarioEvents { isActive endTimestamp scenario { isActive readingType } }";
  // 1800 seconds before 18:30 puts the limit at 18:00.
  const filter = `{ logicalFilter: { operator: "OR", lastReadTimeAfter: ${seconds - 1800}, includeUnnamedSensorDevices: false } }`;
  const { sensorDevices, sensorHubs } = await ask(
    `{ sensorDevices(filter: ${filter}) { name isActive lastReadTime ${events} readings { type } }
      sensorHubs { name isActive ${events} } }`,
  );
  const found = sensorDevices as {
    name: string;
    isActive: boolean;
    scenarioEvents: unknown;
    readings: unknown;
  }[];
  // The answer may hold inactive sensors too, so they are dropped before counting.
  expect(found.filter(({ isActive }) => isActive)).toHaveLength(8);
  // The list of events has to match in full, so a second alert would fail here. The readings may
  // come in any order and with others among them.
  expect(found.find(({ name }) => name === "Salad station")).toMatchObject({
    isActive: true,
    scenarioEvents: [
      { isActive: true, endTimestamp: null, scenario: { isActive: true, readingType: "TEMPERATURE" } },
    ],
    readings: expect.arrayContaining([
      { type: "BATTERY" },
      { type: "HUMIDITY" },
      { type: "TEMPERATURE" },
    ]) as unknown,
  });
  expect(sensorHubs).toHaveLength(3);
});

test("alerts that are over are on record, with what raised them", async () => {
  const { allScenarioEvents, sensorDevices } = await ask(
    `{ allScenarioEvents(first: 10) { edges { node { id endTimestamp scenario { name } sensorDevice { name } } } }
       sensorDevices { name current: scenarioEvents(filter: { isCurrent: true }) { id } scenarioEvents { id } } }`,
  );
  const events = nodesOf<{ id: string; endTimestamp: number | null }>(allScenarioEvents);
  // An alert that still goes on has null as its end.
  const over = events.find(({ endTimestamp }) => endTimestamp !== null);
  expect(over).toMatchObject({
    scenario: { name: "Freezer too warm" },
    sensorDevice: { name: "Walk-in freezer" },
  });
  // The id from the first query must turn up again here, while the filter for current alerts
  // leaves nothing.
  expect(sensorDevices).toContainEqual({
    name: "Walk-in freezer",
    current: [],
    scenarioEvents: [{ id: over?.id }],
  });
});

test("a gateway is set up, renamed and taken away", async () => {
  const { sensorHub } = await maria.mutate("configureSensorHub { sensorHub { id name macAddress } }", {
    macAddress: "AA:BB",
    name: "Cellar",
    serialNumber: "1",
  });
  expect(sensorHub).toMatchObject({ name: "Cellar", macAddress: "AA:BB" });
  const { id } = sensorHub as { id: string };
  await maria.mutate("updateSensorHubName { sensorHub { id name } }", { id, name: "Wine cellar" });
  await maria.mutate("deactivateSensorHub { sensorHub { id } }", { sensorHubId: id });
  // Not awaited here, so that the rejection reaches the expectation on the next line.
  const rename = maria.mutate("updateSensorHubName { sensorHub { id } }", { id, name: "Attic" });
  await expect(rename).rejects.toThrow("not active");
  // The refused name must not have been stored, and the address is gone once the gateway is
  // inactive.
  expect(await ask(`{ sensorHub(id: "${id}") { name isActive macAddress } }`)).toEqual({
    sensorHub: { name: "Wine cellar", isActive: false, macAddress: null },
  });
});

test("an item is connected to the place that it measures", async () => {
  const { sensorZones } = await ask("{ sensorZones { id name } }");
  const [zone] = sensorZones as { id: string; name: string }[];
  const { itemTemplate } = await maria.mutate("connectSensor { itemTemplate { sensorZone { name } } }", {
    itemTemplateId: toGlobalId("ItemTemplate", itemIdOf({ title: "Line check" }, 1)),
    sensorZoneId: zone?.id,
  });
  expect(itemTemplate).toEqual({ sensorZone: { name: zone?.name } });
});
