/*
 * Checks how saving a schedule makes, moves and hides the lists of today and tomorrow, and who may
 * do so. All tests share one server and the variable `now`, which its clock reads, so assigning
 * `now` moves the server in time. They run in order from 11 to 14 March, and schedules made in one
 * test stay for the next. Changes go through `save` as a person's request, and `upcoming` then
 * reads the resulting lists straight from the database.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../app/core/globalId";
import { DAYS_OF_THE_WEEK, MONTHS, WEEKS_IN_MONTH } from "../../app/core/time/calendar";
import { startLocalServer } from "../../app/testing/localServer.node";
import { signInPerson } from "../../app/testing/signInPerson.node";
import { personIdOf, templateIdOf } from "../demo/location";

/**
 * Months count from 0, so 2 is March. The result is in milliseconds, and the database holds
 * seconds, hence the divisions by 1000 below.
 */
const at = (date: number, hour: number, minute = 0) => new Date(2026, 2, date, hour, minute).getTime();

let now = at(11, 9, 30);
const server = await startLocalServer({ clock: { now: () => now } });

const FIELDS = `id isActive location { id } monthsToRepeat
  displayTimes { id hour minute isActive timeToComplete { time unit } timeToExpire { time unit } }
  daysToRepeat { daysOfTheWeek { days weeksInMonth } daysOfTheMonth interval { repeatInterval { number unit } startTimestamp } }`;

interface Schedule {
  readonly id: string;
  readonly location: unknown;
  readonly displayTimes: readonly { readonly hour: number }[];
}
const signIn = (name: string) => signInPerson(server.address, personIdOf(name));
type Person = Awaited<ReturnType<typeof signIn>>;

const gidOf = (title: string) => toGlobalId("ListTemplate", templateIdOf({ title }));
const schedulesOf = async ({ ask }: Person, title: string) => {
  const { data, errors } = await ask(
    `{ listTemplate(id: "${gidOf(title)}") { listSchedules(filter: { isActive: true }) { ${FIELDS} } } }`,
  );
  const template = data?.listTemplate as { readonly listSchedules: readonly Schedule[] | null } | undefined;
  // A refused query has no schedules, so its errors are returned in their place; the last test
  // compares them.
  return template?.listSchedules ?? errors;
};
const save = async ({ mutate }: Person, name: "create" | "update", input: object) =>
  (await mutate(`${name}ListSchedule { listSchedule { ${FIELDS} } }`, input)).listSchedule as Schedule;

const everyDay = {
  daysOfTheWeek: { days: DAYS_OF_THE_WEEK, weeksInMonth: WEEKS_IN_MONTH },
  daysOfTheMonth: null,
  interval: null,
};
/**
 * By default a list is due 8 hours after it appears and has no time to expire, so a test names
 * only what it is about.
 */
const plan = (hour: number, minute = 0, hours = 8) => ({
  displayTimes: [{ hour, minute, timeToComplete: { time: hours, unit: "HOUR" }, timeToExpire: null }],
  daysToRepeat: everyDay,
  monthsToRepeat: MONTHS,
});

/** Times at which lists of a template will appear from now on. */
const upcoming = (title: string) =>
  server
    .database()
    .query(
      "SELECT displayTime FROM ListInstance WHERE listId = ? AND active = 1 AND displayTime > ? ORDER BY displayTime",
      templateIdOf({ title }),
      now / 1000,
    )
    .map(({ displayTime }) => Number(displayTime) * 1000);

/** When the demo's own schedule shows "Opening kitchen". */
const ownTime = (date: number) => at(date, 0, 30);

test("what an admin plans makes lists today and on the days after", async () => {
  const maria = await signIn("Maria Alvarez");
  const TITLE = "Opening kitchen";
  // At 9:30 on the 11th today's list of 0:30 has already appeared, which leaves tomorrow's.
  expect(upcoming(TITLE)).toEqual([ownTime(12)]);
  const made = await save(maria, "create", { listTemplateId: gidOf(TITLE), ...plan(10, 15) });
  expect(made).toMatchObject({
    isActive: true,
    location: { id: toGlobalId("Location", maria.device.locationId ?? "") },
    displayTimes: [{ hour: 10, minute: 15, timeToComplete: { time: 8, unit: "HOUR" }, timeToExpire: null }],
    daysToRepeat: everyDay,
  });
  expect(await schedulesOf(maria, TITLE)).toContainEqual(made);
  // 10:15 is still ahead today, so the new schedule adds a list on both days, next to the one from
  // the demo's schedule.
  expect(upcoming(TITLE)).toEqual([at(11, 10, 15), ownTime(12), at(12, 10, 15)]);

  const changed = await save(maria, "update", { listScheduleId: made.id, ...plan(14) });
  expect(changed.id).toBe(made.id);
  expect(upcoming(TITLE)).toEqual([at(11, 14), ownTime(12), at(12, 14)]);
  // Going back to 10:15 meets the lists that the move to 14:00 has hidden. This time they are due
  // after 2 hours, at 12:15.
  await save(maria, "update", { listScheduleId: made.id, ...plan(10, 15, 2) });
  expect(upcoming(TITLE)).toEqual([at(11, 10, 15), ownTime(12), at(12, 10, 15)]);
  // The list's section is due with it.
  const due = server.database().query(
    `SELECT part.active, part.deadline FROM ListInstance part JOIN ListInstance list ON list.id = part.rootListInstanceId
       WHERE list.listId = ? AND list.displayTime = ?`,
    templateIdOf({ title: TITLE }),
    at(11, 10, 15) / 1000,
  );
  // The two rows are the list and its section. The query doesn't ask for active rows, so finding
  // just two also shows that the hidden ones were taken up again and no second set was made.
  expect(due).toEqual([1, 2].map(() => ({ active: 1, deadline: at(11, 12, 15) / 1000 })));

  now = at(12, 0, 5);
  // Nothing runs between moving the clock and this query, so opening the database is what makes
  // the lists of the 13th.
  expect(upcoming(TITLE)).toEqual([ownTime(12), at(12, 10, 15), ownTime(13), at(13, 10, 15)]);
  const nextDay = await signIn("Maria Alvarez");
  // The second round repeats a deletion that is already done, and must succeed like the first.
  for (let asked = 0; asked < 2; asked += 1)
    await nextDay.mutate("deleteListSchedule { listScheduleId }", { id: made.id });
  expect(upcoming(TITLE)).toEqual([ownTime(12), ownTime(13)]);
  // The filter on `isActive` drops the deleted schedule, so the one left is the demo's.
  expect(await schedulesOf(nextDay, TITLE)).toHaveLength(1);
});

test("a saved plan leaves alone what somebody has changed in a list of today", async () => {
  now = at(13, 9);
  const TITLE = "Opening kitchen";
  const templateId = templateIdOf({ title: TITLE });
  const maria = await signIn("Maria Alvarez");
  const create = (hour: number) => save(maria, "create", { listTemplateId: gidOf(TITLE), ...plan(hour) });
  await create(10);
  const noon = await create(12);
  const atHour = (statement: string, hour: number) =>
    server
      .database()
      .query(`${statement} WHERE listId = ? AND displayTime = ?`, templateId, at(13, hour) / 1000);
  // Stands for a list that somebody has deleted, and the next statement for one whose deadline was
  // put off from 20:00 to 23:00.
  atHour("UPDATE ListInstance SET active = 0", 10);
  atHour(`UPDATE ListInstance SET deadline = ${at(13, 23) / 1000}`, 12);

  await create(15);
  const tomorrow = (...hours: readonly number[]) => [ownTime(14), ...hours.map((hour) => at(14, hour))];
  // Saving a third schedule goes over the lists of the whole template. The deleted one of 10:00
  // must stay away today, though tomorrow's appears.
  expect(upcoming(TITLE)).toEqual([at(13, 12), at(13, 15), ...tomorrow(10, 12, 15)]);
  const [sooner] = plan(12, 0, 2).displayTimes;
  const displayTimes = [{ ...sooner, timeToExpire: { time: 12, unit: "HOUR" } }];
  // The new plan would make the list due at 14:00 and expire 12 hours after it appears, at
  // midnight. Only the expiry follows, as nobody has touched it, and the deadline stays at 23:00.
  await save(maria, "update", { listScheduleId: noon.id, ...plan(12), displayTimes });
  expect(atHour("SELECT deadline, expireTime FROM ListInstance", 12)).toEqual([
    { deadline: at(13, 23) / 1000, expireTime: at(14, 0) / 1000 },
  ]);
  await save(maria, "update", { listScheduleId: noon.id, ...plan(13) });
  // Moving the schedule to 13:00 still hides the list of 12:00, because its `active` column was
  // never changed by hand; the kept deadline doesn't hold it back.
  expect(upcoming(TITLE)).toEqual([at(13, 13), at(13, 15), ...tomorrow(10, 13, 15)]);
});

test("a list that somebody has begun early keeps its times when its plan changes", async () => {
  now = at(13, 9);
  const TITLE = "Buffet temperatures";
  const maria = await signIn("Maria Alvarez");
  const others = upcoming(TITLE);
  const { id } = await save(maria, "create", { listTemplateId: gidOf(TITLE), ...plan(12) });
  const [list] = server
    .database()
    .query(
      "SELECT id, deadline FROM ListInstance WHERE listId = ? AND displayTime = ?",
      templateIdOf({ title: TITLE }),
      at(13, 12) / 1000,
    );
  // This is the id of one list, unlike the column `listId`, which names a template.
  const listId = list?.id ?? null;
  // One completed item is enough for the list to count as begun.
  server.database().query("UPDATE ItemResult SET completionTime = 1 WHERE listInstanceId = ?", listId);
  await save(maria, "update", { listScheduleId: id, ...plan(15, 0, 2) });
  expect(
    server.database().query("SELECT id, deadline FROM ListInstance WHERE id = ? AND active = 1", listId),
  ).toEqual([list]);
  // Today's begun list stays at 12:00 beside the new one at 15:00, while tomorrow's untouched list
  // has moved. The comparison function is needed because `toSorted` would otherwise compare
  // numbers as text.
  expect(upcoming(TITLE)).toEqual([...others, at(13, 12), at(13, 15), at(14, 15)].toSorted((a, b) => a - b));
});

test("until people see a list, it begins with the latest value, and still follows its plan", async () => {
  now = at(13, 9);
  const TITLE = "Raw bar";
  const maria = await signIn("Maria Alvarez");
  const { id } = await save(maria, "create", { listTemplateId: gidOf(TITLE), ...plan(6) });
  await save(maria, "update", { listScheduleId: id, ...plan(7) });
  // The list of 6:00 tomorrow had been filled in with an earlier value when it was made. If that
  // counted as begun, it would still stand here next to the one of 7:00.
  expect(upcoming(TITLE)).toEqual([at(14, 7)]);

  // There is no WHERE, so all saved values change together; `active` set to 0 withdraws them.
  const measured = (value: number, active = 1) =>
    server
      .database()
      .query("UPDATE ItemTemplateSavedValue SET lastRecordedValue = ?, active = ?", value, active);
  const read = () =>
    server.database().query(
      `SELECT item.resultDouble, item.completionTime, list.onTimeCount FROM ListInstance list
        JOIN ItemResult item ON item.listInstanceId = list.id
        JOIN ItemTemplate template ON template.id = item.itemTemplateId AND template.usePreviousResult = 1
        WHERE list.listId = ? AND list.displayTime = ?`,
      templateIdOf({ title: TITLE }),
      at(14, 7) / 1000,
    );
  // A value taken over counts as completed at the moment the list appears, and therefore as on
  // time.
  const taken = (resultDouble: number) => [
    { resultDouble, completionTime: at(14, 7) / 1000, onTimeCount: 1 },
  ];
  expect(read()).toEqual(taken(34));
  measured(36, 0);
  // Without an active saved value the item is emptied again, and the count of the list goes back
  // with it.
  expect(read()).toEqual([{ resultDouble: null, completionTime: null, onTimeCount: 0 }]);
  measured(36);
  expect(read()).toEqual(taken(36));
  // From this moment on the list has appeared, so the later value of 37 must not replace 36.
  now = at(14, 7);
  measured(37);
  expect(read()).toEqual(taken(36));
});

test("only admins see plans, and none changes what the company has planned", async () => {
  const [maria, daniel] = [await signIn("Maria Alvarez"), await signIn("Daniel Okafor")];
  expect(await schedulesOf(daniel, "Opening kitchen")).toEqual([
    expect.objectContaining({ message: "UNAUTHORIZED" }),
  ]);
  // An admin may read a schedule that isn't the location's own, which shows by its `location` of
  // null, but may not add another to the same template.
  expect(await schedulesOf(maria, "Weekly deep clean")).toEqual([
    expect.objectContaining({ location: null }),
  ]);
  const weekly = { listTemplateId: gidOf("Weekly deep clean"), ...plan(6) };
  await expect(save(maria, "create", weekly)).rejects.toThrow("UNAUTHORIZED");
});
