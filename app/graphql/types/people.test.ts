import { expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { LOCATION_ID } from "../../testing/location.node";
import { locationWith } from "../../testing/locationWith.node";

const [ANA, BEN] = ["a", "b"].map((letter) => letter.repeat(32)) as [string, string];

const { query } = locationWith({
  Location: [{ id: LOCATION_ID, name: "Pier", active: null }],
  Person: [
    { id: BEN, firstName: "Ben" },
    { id: ANA, firstName: "Ana" },
    { id: "gone", firstName: "Cem", active: 0 },
    ...["Hidden", "Home", "Roleless"].map((id) => ({ id, firstName: id, hidden: id === "Roleless" ? 0 : 1 })),
  ],
  ClockPunch: ["gone", "Hidden", "Home", "Roleless"].map((personId) => ({
    personId,
    clockIn: 100,
    clockOut: personId === "Home" ? 200 : null,
  })),
  Group: [{ id: "planner", schedulingAccess: 1 }, { id: "cook" }],
  PersonHasGroup: [
    { personId: ANA, groupId: "planner", locationId: LOCATION_ID },
    { personId: ANA, groupId: "cook", locationId: LOCATION_ID, active: 0 },
    { personId: BEN, groupId: "cook", locationId: LOCATION_ID },
    { personId: "gone", groupId: "cook", locationId: LOCATION_ID },
    { personId: "Hidden", groupId: "cook" },
    { personId: "Home", groupId: "cook" },
  ],
  ItemScore: [
    { itemTemplateId: "clean?", resultDouble: 1, score: 2.5 },
    { itemTemplateId: "clean?", resultDouble: 0, score: 0 },
  ],
  ItemResult: [
    { itemTemplateId: "clean?", resultDouble: 1, personId: ANA, completionTime: 100 },
    { itemTemplateId: "clean?", resultDouble: 1, personId: ANA, completionTime: 200 },
    { itemTemplateId: "clean?", resultDouble: 0, personId: BEN, completionTime: 200 },
    { itemTemplateId: "soup?", resultDouble: 1, personId: BEN, completionTime: 200 },
    ...["deleted", "withdrawn"].map((listInstanceId) => ({
      itemTemplateId: "clean?",
      resultDouble: 1,
      personId: BEN,
      completionTime: 200,
      listInstanceId,
    })),
  ],
  ListInstance: [
    { id: "deleted", active: 0 },
    { id: "withdrawn", serverDeleted: 1 },
  ],
  Printer: ["spare", "main", "old"].map((id) => ({ id, name: id, isDefault: id === "main" ? 1 : 0 })),
  DeviceHasPrinter: [
    { id: "1", deviceId: "tablet", printerId: "spare" },
    { id: "2", deviceId: "tablet", printerId: "main" },
    { id: "3", deviceId: "tablet", printerId: "old", active: 0 },
  ],
  Device: [{ id: "tablet" }],
  ScheduleAvailability: [ANA, BEN].map((personId) => ({ id: personId, personId, reason: "Dentist" })),
  Notification: [
    { id: "told", groupId: "cook" },
    { id: "untold", groupId: "nobody" },
  ],
  NotificationHasMethod: [{ notificationId: "told", methodId: "4" }],
  NotificationHasType: [{ notificationId: "told", typeId: "1" }],
});

const location = toGlobalId("Location", LOCATION_ID);

test.each([
  [
    `location(id: "${location}") { isActive employees { firstName } }`,
    { isActive: false, employees: [{ firstName: "Ana" }, { firstName: "Ben" }] },
  ],
  [
    `person(id: "${toGlobalId("Person", ANA)}") {
      all: points recent: points(filter: { afterTimestamp: 150 })
      early: points(filter: { beforeTimestamp: 50 })
      schedulingLocations(filter: { schedulingAdminOnly: true }) { name } }`,
    { all: 5, recent: 2.5, early: null, schedulingLocations: [{ name: "Pier" }] },
  ],
  [
    `person(id: "${toGlobalId("Person", BEN)}") { points schedulingLocations { name }
      planned: schedulingLocations(filter: { schedulingAdminOnly: true }) { name } }`,
    { points: 0, schedulingLocations: [{ name: "Pier" }], planned: [] },
  ],
  [
    `node(id: "${toGlobalId("Device", "tablet")}") { ... on Device { printers { name } } }`,
    { printers: [{ name: "main" }, { name: "spare" }] },
  ],
  [
    `node(id: "${toGlobalId("Notification", "told")}") { ... on Notification {
      notificationMethods { method } notificationTypes { type } } }`,
    { notificationMethods: [{ method: "PUSH" }], notificationTypes: [{ type: "LIST_OVERDUE" }] },
  ],
  [`node(id: "${toGlobalId("Notification", "untold")}") { id }`, null],
  [`people(sortOrder: { orderBy: "firstName" }) { firstName }`, [{ firstName: "Ana" }, { firstName: "Ben" }]],
  [
    `people(filter: { includeClockedIn: true }, sortOrder: { orderBy: "firstName" }) { firstName }`,
    ["Ana", "Ben", "Hidden", "Roleless"].map((firstName) => ({ firstName })),
  ],
])("%s", async (field, expected) => {
  expect(await query(`{ answer: ${field} }`)).toEqual({ answer: expected });
});

test.each<[string, string | null, readonly boolean[]]>([
  ["whoever makes the schedule", ANA, [true, true]],
  ["a coworker", BEN, [false, true]],
  ["nobody", null, [false, false]],
])("%s finds only the time off whose reason they may read", async (_, reader, expected) => {
  const found = [ANA, BEN].map(async (id) => {
    const request = `node(id: "${toGlobalId("ScheduleAvailability", id)}")`;
    const { node } = await query(`{ ${request} { ... on ScheduleAvailability { reason } } }`, reader);
    return node !== null;
  });
  expect(await Promise.all(found)).toEqual(expected);
});
