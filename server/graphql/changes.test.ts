import { expect, test } from "vitest";
import { toGlobalId } from "../../app/core/globalId";
import { DAYS_OF_THE_WEEK, MONTHS, WEEKS_IN_MONTH } from "../../app/core/time/calendar";
import { quoteName } from "../../app/database/sql";
import type { TableRows } from "../../app/http/syncHttpClient";
import { startLocalServer } from "../../app/testing/localServer.node";
import { signInPerson } from "../../app/testing/signInPerson.node";
import { personIdOf, templateIdOf } from "../demo/location";

const now = new Date(2026, 2, 12, 9, 30).getTime();
const announced: TableRows[] = [];
const server = await startLocalServer({
  clock: { now: () => now },
  onRows: (updates) => void announced.push(...updates),
});
const maria = await signInPerson(server.address, personIdOf("Maria Alvarez"));
const { sql } = server.database();
// The lists of the first morning.
announced.length = 0;

const readAll = () =>
  sql
    .prepare("SELECT name FROM sqlite_master WHERE type = 'table' AND name <> 'VersionClock'")
    .all()
    .map(({ name }) => [name, sql.prepare(`SELECT * FROM ${quoteName(String(name))}`).all()]);

const [cost] = server.database().query(
  `SELECT property.id FROM WorkOrderInstanceProperty property
   JOIN ItemTemplate item ON item.id = itemTemplateId AND item.text = 'Cost ($)' WHERE resultDouble = 312.5`,
);

test.each([
  {
    mutation: "updateWorkOrderInstanceProperty",
    input: { id: toGlobalId("WorkOrderInstanceProperty", String(cost?.id)), property: 298 },
    last: "UPDATE ON WorkOrderInstanceProperty",
  },
  {
    mutation: "createListSchedule",
    input: {
      listTemplateId: toGlobalId("ListTemplate", templateIdOf({ title: "Opening kitchen" })),
      displayTimes: [{ hour: 10, minute: 15 }],
      daysToRepeat: { daysOfTheWeek: { days: DAYS_OF_THE_WEEK, weeksInMonth: WEEKS_IN_MONTH } },
      monthsToRepeat: MONTHS,
    },
    last: "INSERT ON ListInstance",
  },
])("of $mutation nothing is left when its last rows can't be written", async ({ mutation, input, last }) => {
  const before = readAll();
  const save = () => maria.mutate(`${mutation} { clientMutationId }`, input);
  sql.exec(`CREATE TRIGGER full BEFORE ${last} BEGIN SELECT RAISE(ABORT, 'disk full'); END`);
  await expect(save()).rejects.toThrow("disk full");
  sql.exec("DROP TRIGGER full");
  expect(readAll()).toEqual(before);
  expect(announced).toEqual([]);

  await save();
  expect(announced.splice(0)).not.toEqual([]);
});

test("a time that is too large to be read again is not stored", async () => {
  const timeOff = { type: "TIMEOFF", startTimestamp: 0, endTimestamp: 1e17 };
  await expect(maria.mutate("createScheduleAvailability { clientMutationId }", timeOff)).rejects.toThrow(
    "too large",
  );
  expect((await maria.device.syncDown(0)).data).toBeDefined();
});
