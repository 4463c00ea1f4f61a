/*
 * Sets up and changes sensors through mutations on a local server, then reads them back to see
 * what became of their rules, alerts, hardware and history. Most steps go through a helper that
 * sends one sensor and another that looks one up by name. The server, its data and the movable
 * clock are shared, so changes last into later tests; for this reason the tests mostly work on
 * different sensors.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../../app/core/globalId";
import { startLocalServer } from "../../../app/testing/localServer.node";
import { signInPerson } from "../../../app/testing/signInPerson.node";
import { personIdOf } from "../../demo/location";

/**
 * In seconds. The server asks for it through the function below on each reading of its clock, so
 * raising the variable lets time pass there.
 */
let now = Date.UTC(2026, 2, 12, 18) / 1000;
const server = await startLocalServer({ clock: { now: () => now * 1000 } });
const maria = await signInPerson(server.address, personIdOf("Maria Alvarez"));
const locationId = toGlobalId("Location", maria.device.locationId ?? "");

/**
 * Names just the fields that the tests read themselves. The queries select more, which the
 * matchers check.
 */
interface Sensor {
  readonly id: string;
  readonly name: string;
  readonly userReadableId: string;
}
/**
 * Shared by the mutation and the lookup, so that both return a sensor in the same shape.
 */
const FIELDS =
  "id name userReadableId sensorTemplate { name } simulation scenarios { behavior reading isSystemAlert }";

/**
 * Sends a single sensor, so the first one in the answer is the one meant. Tests also use it to
 * change a sensor, by sending the devEUI of one that exists. Fields of the argument come last and
 * win over the defaults.
 */
const add = async (sensor: {
  readonly devEUI: string | null;
  readonly name: string;
  readonly sensorTemplateId?: string;
}) => {
  const { sensorDevices } = await maria.mutate(`createSensorDevices { sensorDevices { ${FIELDS} } }`, {
    sensorDevices: [{ locationId, useTemplateDefaults: true, ...sensor }],
  });
  return (sensorDevices as readonly Sensor[])[0]!;
};
const ask = async (text: string) => {
  const { data, errors } = await maria.ask(text);
  expect(errors).toBeUndefined();
  return data as Readonly<Record<string, unknown>>;
};
/**
 * Gives undefined when no sensor has the name, which is how a test sees that an old name is gone.
 */
const find = async (name: string) => {
  const { sensorDevices } = await ask(
    `{ sensorDevices { ${FIELDS} isActive lastReadTime readings { type } historyItems { action } } }`,
  );
  return (sensorDevices as readonly Sensor[]).find((sensor) => sensor.name === name);
};

/**
 * Templates are nested in groups, so the groups are flattened before the search. A name that no
 * template has makes this throw, so a misspelt one cannot pass unnoticed.
 */
const templateOf = async (name: string) => {
  const { sensorTemplateGroups } = await ask(
    "{ sensorTemplateGroups { edges { node { templates { id name } } } } }",
  );
  const groups = (
    sensorTemplateGroups as { edges: { node: { templates: { id: string; name: string }[] } }[] }
  ).edges;
  return groups.flatMap(({ node }) => node.templates).find((template) => template.name === name)!.id;
};

test("a new sensor gets the rules of its unit, and is heard a minute later", async () => {
  const sensorTemplateId = await templateOf("Walk-in freezer");
  // The blanks around the number must be gone from the answer, because the pattern below is
  // anchored at both ends. Upper and lower case both pass.
  const added = await add({ devEUI: " A840410000000001 ", name: "Ice cream", sensorTemplateId });
  expect(added).toMatchObject({
    userReadableId: expect.stringMatching(/^a840410000000001$/i) as string,
    sensorTemplate: { name: "Walk-in freezer" },
    simulation: "FREEZER",
  });
  // No time has passed since the sensor was added, so there is nothing to read yet.
  expect(await find("Ice cream")).toMatchObject({ isActive: true, lastReadTime: null, readings: [] });
  // 70 seconds carry the clock beyond the first minute. It is not set back, so the later tests run
  // at this time.
  now += 70;
  expect(await find("Ice cream")).toMatchObject({
    lastReadTime: now,
    readings: expect.arrayContaining([{ type: "TEMPERATURE_SIMULATED" }]) as unknown,
    scenarios: expect.arrayContaining([{ behavior: "ABOVE", reading: -12, isSystemAlert: false }]) as unknown,
  });

  // A number that is known already means the same sensor.
  const renamed = await add({ devEUI: "a840410000000001", name: "Sorbet" });
  // The same id together with the missing old name shows a renamed sensor and not a second one.
  expect([renamed.id, await find("Ice cream")]).toEqual([added.id, undefined]);
});

test("whoever was told of a sensor's alerts still is once it has another template", async () => {
  // Selects no ids of the rules: another template brings new rules, whose ids would spoil the
  // comparison of before and after. System alerts are left out, as they are not what the template
  // replaces.
  const findTold = async () => {
    const { sensorDevices } = await ask(
      `{ sensorDevices { name scenarios { isSystemAlert notifications
        { enablePushNotification enableEmailNotification enableSMSNotification roles { name } } } } }`,
    );
    const freezer = (
      sensorDevices as readonly {
        readonly name: string;
        readonly scenarios: readonly { readonly isSystemAlert: boolean; readonly notifications: unknown }[];
      }[]
    ).find(({ name }) => name === "Walk-in freezer");
    return freezer?.scenarios.filter(({ isSystemAlert }) => !isSystemAlert);
  };
  const before = await findTold();
  // Makes sure that somebody was told at the start. Otherwise two empty results would count as
  // equal below.
  expect(JSON.stringify(before)).toContain("Chef");
  // Sending the sensor's own number again is what gives this sensor the other template.
  const { userReadableId: devEUI } = (await find("Walk-in freezer"))!;
  await add({ devEUI, name: "Walk-in freezer", sensorTemplateId: await templateOf("Bar cooler") });
  expect(await find("Walk-in freezer")).toMatchObject({ sensorTemplate: { name: "Bar cooler" } });
  expect(await findTold()).toEqual(before);
});

test.each([
  [null, "required"],
  ["a84041ff00000001", "belongs to another company"],
  ["1234", "SensorConfiguration"],
])("a sensor with the number %s is refused", async (devEUI, reason) => {
  // The reason needs to be only a part of the error's message.
  await expect(add({ devEUI, name: "Wrong" })).rejects.toThrow(reason);
});

test("new hardware keeps its sensor's name and history; one that works elsewhere is only taken on purpose", async () => {
  // Both are read before anything changes, since the checks below compare with the numbers they
  // had at first.
  const [cooler, bar] = [(await find("Walk-in cooler"))!, (await find("Bar fridge"))!];
  const replace = (hardwareId: string, allowAssignedHardware: boolean) =>
    maria.mutate("replaceSensorDeviceHardware { sensorDevice { id userReadableId } }", {
      sensorDeviceId: cooler.id,
      hardwareId,
      allowAssignedHardware,
    });
  // A number that the system does not know is refused even before the question of who uses it.
  await expect(replace("beef", false)).rejects.toThrow(/find.*system/);
  await expect(replace(bar.userReadableId, false)).rejects.toThrow("assigned to: Bar fridge See");
  // The same call as before, now with the consent, goes through.
  await replace(bar.userReadableId, true);
  expect(await find("Walk-in cooler")).toMatchObject({
    id: cooler.id,
    userReadableId: bar.userReadableId,
    historyItems: [{ action: "ACTIVATE_SENSOR" }, { action: "REPLACE_HARDWARE" }],
  });
  // The two sensors trade hardware: the bar fridge gets the cooler's former number and keeps its
  // own id.
  expect(await find("Bar fridge")).toMatchObject({ id: bar.id, userReadableId: cooler.userReadableId });

  await maria.mutate("deactivateSensorZone { sensorDevice { id } }", { sensorDeviceId: cooler.id });
  await expect(replace("a840410000000002", false)).rejects.toThrow("not active");
  // The bar fridge was not deactivated here, so the cooler alone is enough to have the whole list
  // refused.
  const turnOff = maria.mutate("createSensorAlertDisable { sensorAlertDisables { id } }", {
    sensorDeviceIds: [bar.id, cooler.id],
    startTimestamp: 1,
    endTimestamp: 2,
    readingTypes: ["TEMPERATURE"],
  });
  await expect(turnOff).rejects.toThrow("not active");
});

test("a Bluetooth sensor that has lost its place is heard nearby, and can be added again", async () => {
  const devEUI = "c0ffee10";
  // Counts the sensors without a name whose number ends in this one, as the readable number may
  // have more in front. The test sees it go from 0 to 1, back to 0 and to 1 again.
  const isNearby = async () => {
    const { sensorDevices } = await ask("{ sensorDevices { name userReadableId readings { type } } }");
    return (sensorDevices as readonly Sensor[]).filter(
      ({ name, userReadableId }) => !name && userReadableId.endsWith(devEUI),
    ).length;
  };
  const patio = await add({ devEUI, name: "Patio" });
  expect(await isNearby()).toBe(0);
  await maria.mutate("deactivateSensorZone { sensorDevice { id } }", { sensorDeviceId: patio.id });
  expect(await isNearby()).toBe(1);
  const terrace = await add({ devEUI, name: "Terrace" });
  expect(await isNearby()).toBe(0);
  // Getting other hardware sets the old unit free just as deactivating does, so it is heard
  // without a name again.
  await maria.mutate("replaceSensorDeviceHardware { sensorDevice { id } }", {
    sensorDeviceId: terrace.id,
    hardwareId: "a840410000000003",
    allowAssignedHardware: false,
  });
  expect(await isNearby()).toBe(1);
});

test("a sensor's alerts end with its rule, also where that goes on for others", async () => {
  // Gives the rules behind the sensor's current alerts, without system alerts. The id is there so
  // that a test can end the rule itself.
  const findAlerts = async (sensorName: string) => {
    const { sensorDevices } = await ask(
      "{ sensorDevices { name scenarioEvents(filter: { isCurrent: true }) { scenario { id name isSystemAlert } } } }",
    );
    const { scenarioEvents } = (
      sensorDevices as readonly {
        readonly name: string;
        readonly scenarioEvents: readonly {
          readonly scenario: { readonly id: string; readonly name: string; readonly isSystemAlert: boolean };
        }[];
      }[]
    ).find(({ name }) => name === sensorName)!;
    return scenarioEvents.map(({ scenario }) => scenario).filter(({ isSystemAlert }) => !isSystemAlert);
  };
  // Shows that there is an alert to end. Without it the empty list below would prove nothing.
  expect(await findAlerts("Salad station")).toMatchObject([{ name: "Fridge too warm" }]);
  const { userReadableId: devEUI } = (await find("Salad station"))!;
  await add({ devEUI, name: "Salad station", sensorTemplateId: await templateOf("Dry storage") });
  expect(await findAlerts("Salad station")).toEqual([]);

  // Here the rule itself is ended by its id, while above the sensor only left its rule for those
  // of another template.
  const [damp] = await findAlerts("Wine cabinet");
  await maria.mutate("deactivateScenario { scenario { id } }", { id: damp?.id });
  expect(await findAlerts("Wine cabinet")).toEqual([]);
});

test("who is told can be reached afterwards", async () => {
  const priya = toGlobalId("Person", personIdOf("Priya Raman"));
  await maria.mutate("assignSensorAdmins { sensorsConfig { id } }", {
    locationId,
    sensorAdmins: [priya],
    sensorAdminEmails: [{ personId: priya, email: "priya.new@alderandsalt.example" }],
    sensorAdminPhones: [{ personId: priya, number: "207 555-0100" }],
  });
  const { sensorsConfig } = await ask(
    `{ sensorsConfig(id: "${locationId}") { sensorAdmins { id emails { email } phoneNumbers { number } } } }`,
  );
  // The number was sent as text with a blank and a dash, "207 555-0100", and comes back as the
  // plain number 2075550100. Other addresses and numbers of the person may stand beside the new
  // ones.
  expect(sensorsConfig).toMatchObject({
    sensorAdmins: [
      {
        id: priya,
        emails: expect.arrayContaining([{ email: "priya.new@alderandsalt.example" }]) as unknown,
        phoneNumbers: expect.arrayContaining([{ number: 2_075_550_100 }]) as unknown,
      },
    ],
  });
});
