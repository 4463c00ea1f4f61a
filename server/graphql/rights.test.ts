/*
 * Checks who may do what at a local server whose clock stands still, with three signed-in people:
 * a manager, a chef and a cook. The ids of the records to act on are looked up while the module
 * loads, before a test changes anything. In the table of mutations, one person is refused and then
 * another sends the same input with success. The later tests cover what nobody may read, and which
 * columns a device can't change by syncing. They share one database, so a change made by one test
 * is still there for the next.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../app/core/globalId";
import { DAYS_OF_THE_WEEK, MONTHS, WEEKS_IN_MONTH } from "../../app/core/time/calendar";
import { COMPLETE_PERMISSION, MANAGE_PERMISSION } from "../../app/database/entities/lists";
import { rowsOfTable } from "../../app/testing/connectDevice.node";
import { startLocalServer } from "../../app/testing/localServer.node";
import { signInPerson } from "../../app/testing/signInPerson.node";
import type { ListSchedule } from "../data/listSchedules";
import { readRecords } from "../data/records";
import type { AvailabilityPlan, ShiftTrade } from "../data/scheduling";
import type { Row } from "../data/tables";
import { itemIdOf, personIdOf, templateIdOf } from "../demo/location";

/**
 * Months count from zero here, so this is half past nine on 12 March 2026, in milliseconds.
 */
const now = new Date(2026, 2, 12, 9, 30).getTime();
const server = await startLocalServer({ clock: { now: () => now } });
const signIn = (name: string) => signInPerson(server.address, personIdOf(name));
const manager = await signIn("Maria Alvarez");
const chef = await signIn("Daniel Okafor");
const cook = await signIn("Priya Raman");
const { locationId } = manager.device;

/**
 * A missing row doesn't fail here: String(undefined) gives the text "undefined", so the id names
 * no record and the mutation that uses it has to show it.
 */
const idOf = (typeName: string, id: unknown) => toGlobalId(typeName, String(id));
/**
 * The type name is put into the query as the table name, so this works just for types whose table
 * has the same name and an `active` column.
 */
const anyOf = (typeName: string) =>
  idOf(typeName, server.database().query(`SELECT id FROM ${typeName} WHERE active = 1 LIMIT 1`)[0]?.id);
const schedule = readRecords<ListSchedule>(server.database(), "ListSchedule").find(({ isOwn }) => isOwn);

/** The id of a request that waits for a manager. */
const waitingId = (kind: "AvailabilityException" | "AvailabilityGroup" | "ShiftTrade") =>
  idOf(
    `Schedule${kind}`,
    readRecords<AvailabilityPlan | ShiftTrade>(server.database(), kind).find(
      ({ status }) => status === "PENDING_APPROVAL",
    )?.id,
  );
/**
 * Null means that nobody has decided yet; 1 and 0 would be an approval and a denial.
 */
const [undecided] = server.database().query("SELECT id FROM ScheduleAvailability WHERE approved IS NULL");

/**
 * Read as Unix seconds, this lies after the clock of the server, and `earlier` lies before it.
 * Each lasts 86,400 seconds, which is one day.
 */
const timeOff = { type: "TIMEOFF", startTimestamp: 1_800_000_000, endTimestamp: 1_800_086_400 };
const earlier = { type: "TIMEOFF", startTimestamp: 1_700_000_000, endTimestamp: 1_700_086_400 };
const plan = {
  displayTimes: [{ hour: 10, minute: 15 }],
  daysToRepeat: { daysOfTheWeek: { days: DAYS_OF_THE_WEEK, weeksInMonth: WEEKS_IN_MONTH } },
  monthsToRepeat: MONTHS,
};
const personId = idOf("Person", personIdOf("Maria Alvarez"));
const itemTemplateId = idOf("ItemTemplate", itemIdOf({ title: "Line check" }, 1));
const listTemplateId = idOf("ListTemplate", templateIdOf({ title: "Opening kitchen" }));
const listScheduleId = idOf("ListSchedule", schedule?.id);

// Each row holds a title, the mutation, its input, somebody who is refused and somebody who is
// entitled. The inputs are built once, before the first row runs, so the gateway that is renamed
// and taken away was there before the first row set up another one.
test.each([
  ["set up a gateway", "configureSensorHub", { macAddress: "AA:BB", serialNumber: "1" }, cook, chef],
  ["rename one", "updateSensorHubName", { id: anyOf("SensorHub"), name: "Cellar" }, cook, chef],
  ["take one away", "deactivateSensorHub", { sensorHubId: anyOf("SensorHub") }, cook, chef],
  ["connect a sensor", "connectSensor", { itemTemplateId, sensorZoneId: anyOf("SensorZone") }, cook, chef],
  [
    "approve time off",
    "createScheduleAvailability",
    { ...earlier, personId: idOf("Person", personIdOf("Priya Raman")), isApproved: true },
    cook,
    chef,
  ],
  ["ask for another's", "createScheduleAvailability", { ...timeOff, personId }, cook, chef],
  [
    "decide on time off",
    "denyScheduleAvailabilityRequest",
    { id: idOf("ScheduleAvailability", undecided?.id) },
    cook,
    chef,
  ],
  [
    "decide on a week",
    "approveScheduleAvailabilityGroup",
    { id: waitingId("AvailabilityGroup") },
    cook,
    chef,
  ],
  [
    "decide on an exception",
    "denyScheduleAvailabilityException",
    { id: waitingId("AvailabilityException") },
    cook,
    chef,
  ],
  ["decide on a takeover", "denyShiftPickup", { id: waitingId("ShiftTrade") }, cook, chef],
  ["plan lists", "createListSchedule", { ...plan, listTemplateId }, chef, manager],
  ["change a plan", "updateListSchedule", { ...plan, listScheduleId }, chef, manager],
  ["drop it", "deleteListSchedule", { id: listScheduleId }, chef, manager],
  ["let devices in", "generateLocationToken", { id: locationId, daysToExpire: 1 }, chef, manager],
] as const)("to %s somebody needs the right", async (_, mutation, input, other, entitled) => {
  // Asking for nothing but clientMutationId keeps the fields of the payload, which may have rules
  // of their own, out of the result.
  const text = `${mutation} { clientMutationId }`;
  // The refusal has to come first: once the entitled person has decided on a request or deleted a
  // plan, the second call would meet a changed record and could fail for another reason.
  await expect(other.mutate(text, input)).rejects.toThrow("UNAUTHORIZED");
  expect(await entitled.mutate(text, input)).toBeDefined();
});

test("everybody asks for their own time off", async () => {
  // Without a personId the request is for the person who is signed in, and without isApproved it
  // stays undecided, so no right is asked for.
  expect(await cook.mutate("createScheduleAvailability { clientMutationId }", timeOff)).toBeDefined();
});

test("a token ends with its person's work here", async () => {
  const workflowInstanceId = anyOf("WorkflowInstance");
  // The cook's own time off needs no right in the mutation itself, so a refusal here shows that
  // the person behind the token is checked as well.
  const ask = () => cook.mutate("createScheduleAvailability { clientMutationId }", timeOff);
  const setActive = (active: number) =>
    server.database().query("UPDATE Person SET active = ? WHERE id = ?", active, personIdOf("Priya Raman"));
  // The row is changed in the database directly, while the cook keeps the token from the sign-in
  // at the top.
  setActive(0);
  await expect(ask()).rejects.toThrow("UNAUTHORIZED");
  // A second mutation, from outside the schedule, shows that the refusal isn't tied to one
  // resolver.
  const end = cook.mutate("deleteWorkflowInstance { clientMutationId }", { workflowInstanceId });
  await expect(end).rejects.toThrow("UNAUTHORIZED");
  // The old token works again without a new sign-in, and the shared row is left active for the
  // tests below that use the same cook.
  setActive(1);
  expect(await ask()).toBeDefined();
});

test("nobody is shown PINs, or people of other locations", async () => {
  // The error alone wouldn't prove that nothing leaked, since a GraphQL answer can carry data
  // beside its errors. A null pin passes the pattern below; a pin given as text doesn't.
  const pins = await manager.ask("{ people { firstName pin } }");
  expect(pins.errors?.[0]?.message).toBe("UNAUTHORIZED");
  expect(JSON.stringify(pins.data)).not.toMatch(/"pin":"/);

  const stranger = "e".repeat(32);
  const elsewhere = server.registry.locations().find(({ id }) => id !== locationId);
  // The person is written to the database of another location, so the id is well formed and names
  // a real row, just not one of the manager's location.
  server.database(elsewhere?.id).query("INSERT INTO Person (id, firstName) VALUES (?, 'Eve')", stranger);
  const { data } = await manager.ask(`{ node(id: "${idOf("Person", stranger)}") { id } }`);
  expect(data).toEqual({ node: null });
});

test("how to reach people of other locations, and what they did there, is told to nobody without a login", async () => {
  const person = `firstName emails { email } phoneNumbers { number }
    lastLoginTimestamp points latestClockPunch { clockInTimestamp manualInNote }`;
  // Takes the function that asks, so that the very same query runs once with a login and once
  // without.
  const read = async (ask: typeof manager.ask) => {
    const { data } = await ask(`{ allWorkOrderPeople { edges { node { ${person} } } }
      allLocations { edges { node { id employees { ${person} } } } } }`);
    const { allWorkOrderPeople, allLocations } = data as Readonly<
      Record<string, { readonly edges: readonly { readonly node: { readonly id?: string } }[] }>
    >;
    // The location that asks is left out, because the test is about the others.
    const elsewhere = allLocations?.edges.filter(({ node }) => node.id !== idOf("Location", locationId));
    return JSON.stringify([allWorkOrderPeople, elsewhere]);
  };
  // Finds an at sign, as in an email address, or a number as a value: `"points":3` matches and
  // `"points":null` doesn't.
  const secret = /@|":\d/;
  // Shows first that the pattern finds something when a manager asks. Otherwise the check without
  // a login could pass on data that holds no secrets at all.
  expect(await read(manager.ask)).toMatch(secret);
  const told = await read(manager.askForNobody);
  // The names are still told, so the missing secrets don't come from an empty answer.
  expect(told).toContain("Priya");
  expect(told).not.toMatch(secret);
});

test("what is granted to people at the server stays as it is there, and the rest of their row is taken", async () => {
  const { device } = cook;
  const read = (id: unknown) => server.database().query("SELECT * FROM Person WHERE id = ?", String(id))[0];
  // These columns are the ones that a device tries to grant to its own person, together with an
  // ordinary change of the last name.
  const granted = { orgName: "Kevra", adminAccess: 1, personHasContentGroupId: "all", protected: 1 };
  const before = read(personIdOf("Priya Raman"));
  const { proposedServerTimeStamp: syncedTime = 0 } = await device.syncDown(0);
  await device.syncUp("Person", { ...before, ...granted, syncedTime, lastName: "Rao" });
  // Compares the whole row, so a granted value that slipped through would fail here. Just the last
  // name and the time of the sync may differ.
  expect(read(before?.id)).toEqual({ ...before, lastName: "Rao", syncedTime: expect.any(Number) });
  // The device holds what it has sent until it hears better.
  expect(rowsOfTable((await device.syncDown(syncedTime)).data, "Person")).toMatchObject([{ orgName: null }]);

  // A new row has no earlier values to fall back on, so what the device claims has to end up as
  // null.
  const id = "f".repeat(32);
  await device.syncUp("Person", { id, firstName: "New", ...granted });
  expect(read(id)).toMatchObject({ firstName: "New", orgName: null, adminAccess: null, protected: null });
});

test("what a role may do is changed at the server alone", async () => {
  const { device } = cook;
  const { sql } = server.database();
  // The fixed order lets the rows before and after be compared by position, and puts a newly added
  // row last. The quotes are needed because Group is a word of SQL.
  const readAll = (table: string) => sql.prepare(`SELECT * FROM "${table}" ORDER BY rowid`).all() as Row[];
  const { proposedServerTimeStamp: syncedTime = 0 } = await device.syncDown(0);
  // For each table, the values that would widen what a role or a device may do.
  for (const [table, rights] of Object.entries({
    Group: { adminAccess: 1, sensorsPermissions: 255 },
    ListPermission: { permissionType: MANAGE_PERMISSION, groupId: "kitchen" },
    InformationSubcategory_Has_Group: { groupId: "kitchen" },
    CompanyGlobalSettings: { deviceAccessLists: 7 },
  })) {
    const before = readAll(table);
    const known = before.map((row) => ({ ...row, syncedTime }));
    for (const row of known) await device.syncUp(table, { ...row, ...rights });
    // Tries the same with an added row: a copy of the first one under an unused id, which must not
    // appear in the table either.
    await device.syncUp(table, { ...known[0], ...rights, id: "f".repeat(32), syncedTime: 0 });
    // The time of the sync may change even when the content is refused, so it is levelled out on
    // both sides.
    const withoutTime = (rows: readonly Row[]) => rows.map((row) => ({ ...row, syncedTime: 0 }));
    // The table's name is part of the comparison so that a failure tells which table it was.
    expect([table, withoutTime(readAll(table))]).toEqual([table, withoutTime(before)]);
  }
  // The refused device gets rows of Group again at its next sync, counted from the time before its
  // uploads.
  expect(rowsOfTable((await device.syncDown(syncedTime)).data, "Group").length).toBeGreaterThan(0);
  const permission = {
    id: "e".repeat(32),
    listId: "own",
    groupId: "kitchen",
    permissionType: COMPLETE_PERMISSION,
  };
  // Not every new ListPermission is refused: this one carries COMPLETE_PERMISSION instead of the
  // MANAGE_PERMISSION sent above, and is stored.
  await device.syncUp("ListPermission", permission);
  expect(readAll("ListPermission").at(-1)).toMatchObject(permission);
});
