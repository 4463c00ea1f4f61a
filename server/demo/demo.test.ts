/*
 * Checks the demo's content as a whole, against a local server whose clock stands still on one
 * evening. Before the tests run, a few past lists with chosen ids are added, so that each known
 * outcome occurs whatever the time zone. The tests then query the one database they share, through
 * SQL or through compiled GraphQL plans, and look for gaps: types without rows, fields without
 * results, texts without translation, or counts that do not add up. The last test also writes to
 * that database, so its place at the end matters.
 */
import { getNamedType, getNullableType, isListType, isObjectType, isRequiredArgument } from "graphql";
import { expect, test } from "vitest";
import { toGlobalId } from "../../app/core/globalId";
import { idOf } from "../../app/core/uuid";
import { ItemType } from "../../app/database/entities";
import { parseOperation } from "../../app/graphql/execution/operation";
import { compileQuery } from "../../app/graphql/execution/plan";
import { getSchema } from "../../app/graphql/execution/schema";
import { rootFields } from "../../app/graphql/fields";
import { typeMappings } from "../../app/graphql/types";
import { COUNTED_SQL, WITH_FACTS } from "../../app/listEngine/counts/itemFacts";
import { driveClock } from "../../app/testing/clock";
import { startLocalServer } from "../../app/testing/localServer.node";
import { checklists } from "./content/checklists";
import { places } from "./content/places";
import { writeList } from "./lists";
import { locationIdOf, personIdOf } from "./location";
import { withOutcome } from "./pastLists";
import { writePunches } from "./punches";
import { createWriter } from "./rows";

/** A Thursday evening, when everything is open. */
const evening = new Date(2026, 2, 12, 18, 30).getTime();

// Comes before the server starts, so that no demo data are made by the real time.
driveClock(evening);
const server = await startLocalServer({ clock: { now: () => evening } });

/** Of each kind one, as the ids of the others depend on the time zone. The last one hasn't expired. */
const pastLists = (
  [
    ["Line check", 0, 24],
    ["Line check", 1, 24],
    ["Line check", 3, 24],
    ["Restroom check", 1, 24],
    ["Line check", 0, 2],
  ] as const
).flatMap(([title, lot, hoursAgo]) => {
  // In seconds. A list due 24 hours ago was due on Wednesday at 18:30 and expired 12 hours later,
  // on Thursday at 6:30. One due 2 hours ago expires at 4:30 the next morning, so it is still
  // running.
  const due = evening / 1000 - hoursAgo * 3600;
  // Overwrites the ninth to twelfth characters with the lot, since the outcome follows from the
  // id. With lot 3, "abcdef0123456789" becomes "abcdef0100036789".
  const id = idOf(title, due).replace(/(?<=^.{8}).{4}/, `000${lot}`);
  const checklist = checklists.find((list) => list.title === title);
  return checklist ? { id, checklist, shows: due - 3600, due, expires: due + 12 * 3600 } : [];
});
// One place is enough, since the outcome depends on the list and not on where it is.
for (const place of places.slice(0, 1))
  for (const list of pastLists)
    writeList(createWriter(server.database()), place, withOutcome(list, evening / 1000), evening / 1000);

// Types without `rows` of their own are looked up in their table. The checks are soft, so one run
// names every type that is empty.
test("there is something of every type", () => {
  for (const [name, { table, rows = `"${table}"` }] of Object.entries(typeMappings))
    expect.soft(server.database().query(`SELECT 1 FROM ${rows} LIMIT 1`), name).toHaveLength(1);
});

/** The global id that one row leads to. */
const idFrom = (type: string, sql: string) =>
  JSON.stringify(toGlobalId(type, String(server.database().query(sql)[0]?.id)));

test("every field that gives a list gives the chef something", () => {
  // The queries are built with their arguments written out, so there are no variables to pass.
  const variables = { coerced: {}, sources: {} };
  const context = {
    personId: personIdOf("Daniel Okafor"),
    deviceId: null,
    locationId: locationIdOf("Harborside Kitchen"),
  };
  // Arguments for fields that need the id of an existing row. The two queries for confirmations
  // sort alike, so the announcement and the person come from the same row. Without that order they
  // might not belong together, and the result could be empty.
  const given: Readonly<Record<string, string>> = {
    announcementConfirmations: `(filter: {
      announcementId: [${idFrom("Announcement", "SELECT announcementId AS id FROM AnnouncementConfirmation ORDER BY personId, announcementId LIMIT 1")}]
      personId: ${idFrom("Person", "SELECT personId AS id FROM AnnouncementConfirmation ORDER BY personId, announcementId LIMIT 1")} })`,
    announcementOptions: `(announcementQuestionId: ${idFrom("AnnouncementQuestion", "SELECT id FROM AnnouncementQuestion LIMIT 1")})`,
    announcementQuestions: `(announcementId: ${idFrom("Announcement", "SELECT announcementId AS id FROM AnnouncementQuestion LIMIT 1")})`,
    clockPunchesForShift: `(filter: { scheduleShiftId: ${idFrom("ScheduleShift", "SELECT scheduleShiftId AS id FROM ShiftActivity LIMIT 1")} })`,
  };
  for (const name of Object.keys(rootFields)) {
    const field = getSchema().getQueryType()?.getFields()[name];
    const type = field && getNamedType(field.type);
    // Skips fields that give a single object or a list of plain values.
    if (!isObjectType(type) || !isListType(getNullableType(field?.type))) continue;
    // Other required arguments get an empty object, as in `(filter: {})`.
    const required = field?.args.filter(isRequiredArgument).map((argument) => `${argument.name}: {}`);
    // Without arguments there must be no parentheses either, as GraphQL does not allow empty ones.
    const filled = given[name] ?? (required?.length ? `(${required.join()})` : "");
    const [plan] = compileQuery(parseOperation(`{ ${name}${filled} { __typename } }`), variables);
    // Stops the test, unlike the soft check below, since there is no statement to run without a
    // plan.
    if (!plan || "error" in plan) throw new Error(`${name} cannot be planned`);
    const started = plan.start({ variables, context });
    const [sql, values = []] = started.statement;
    // The whole list comes out of the first row of the result, so one row is read even for many
    // items.
    expect.soft(started.read(server.database().query(sql, ...values)[0]), name).not.toEqual([]);
  }
});

test("Lucía finds every text of her lists in Spanish", () => {
  // Collects titles, item texts and choices that have no localization set. A list without a
  // `listType` counts as a task, hence the `coalesce`.
  const english = server.database().query(
    `WITH hers AS (SELECT * FROM ListTemplate
        WHERE shareAll = 1 AND coalesce(listType, 'TASK') = 'TASK')
      SELECT title AS text FROM hers WHERE localizationSetId IS NULL
      UNION ALL SELECT item.text FROM hers JOIN ItemTemplate item ON item.listId = hers.id
        WHERE item.localizationSetId IS NULL
      UNION ALL SELECT choice.value FROM hers JOIN ItemTemplate item ON item.listId = hers.id
        JOIN ItemOption choice ON choice.itemOptionSetId = item.itemOptionSetId WHERE choice.localizationSetId IS NULL`,
  );
  expect(english).toEqual([]);
});

test("finished lists count and score what their items say", () => {
  const database = server.database();
  const lists = database.query(
    "SELECT id, incompleteCount, onTimeCount, lateCount, score, maxPossibleScore FROM ListInstance WHERE completionTime IS NOT NULL",
  );
  // Without a scored list the loop below could pass while comparing nothing but nulls.
  expect(lists.some(({ score }) => score !== null)).toBe(true);
  for (const { id, ...stored } of lists) {
    // Counts the items anew, to compare with what was stored when the list was written.
    const [counted] = database.query(`${WITH_FACTS} ${COUNTED_SQL}`, String(id));
    const { incomplete, onTime, late, blocked, score, maxPossibleScore } = counted ?? {};
    const counts = { incompleteCount: incomplete, onTimeCount: onTime, lateCount: late };
    // `blocked` has no stored counterpart, so it is added to the expected side as 0.
    expect
      .soft({ ...counts, score, maxPossibleScore, blocked }, String(id))
      .toEqual({ ...stored, blocked: 0 });
  }
});

test("what became of a list that has expired follows from its id", () => {
  // `isLate` is null for a list that was never completed, since the subtraction gives null.
  // `isWarmFoodSaved` is null when no item with the result 45 has raised a list, and otherwise
  // says whether that list was completed.
  const endingOf = (id: string) =>
    server.database().query(
      `SELECT list.completionTime - list.deadline > 0 AS isLate, (SELECT raised.completionTime IS NOT NULL
          FROM ItemResult item JOIN ListInstanceCorrectiveAction action ON action.itemResultId = item.id
          JOIN ListInstance raised ON raised.id = action.id
          WHERE item.listInstanceId = list.id AND item.resultDouble = 45) AS isWarmFoodSaved
        FROM ListInstance list WHERE id = ?`,
      id,
    )[0];
  // In the order of `pastLists`. The first and the last are both line checks of lot 0, but the
  // last has not expired, so it is neither late nor has warm food.
  expect(pastLists.map(({ id }) => endingOf(id))).toEqual([
    { isLate: 1, isWarmFoodSaved: 1 },
    { isLate: 0, isWarmFoodSaved: 1 },
    { isLate: 0, isWarmFoodSaved: null },
    { isLate: null, isWarmFoodSaved: null },
    { isLate: 0, isWarmFoodSaved: null },
  ]);
});

test("whoever finds food too warm or too cold is told what to do about it, and need not do it while it cools or heats", () => {
  // Finds temperature items with at least one limit and no fitting rule. The comparison gives 1
  // for ordinary lists, whose action must be required, and 0 for lists that cool or heat, whose
  // action must not be.
  const unwatched = server.database().query(
    `SELECT list.title, item.text FROM ItemTemplate item
      JOIN ListTemplate list ON list.id = item.listId AND list.listFolderId IS NOT NULL
      WHERE item.type = ${ItemType.Measurement} AND item.unit IN ('FAHRENHEIT', 'CELSIUS')
        AND coalesce(item.minVal, item.maxVal) IS NOT NULL
        AND NOT EXISTS (SELECT 1 FROM RuleHasEntity watched
          JOIN RuleAction action ON action.ruleId = watched.ruleId AND action.required =
            (list.id NOT IN (SELECT listTemplateId FROM WorkflowState WHERE type IN ('COOL', 'HEAT')))
          WHERE watched.entityId = item.id)`,
  );
  expect(unwatched).toEqual([]);
});

test("after its first day the demo clocks out whom it has clocked in, and nobody else in or out", () => {
  const database = server.database();
  const ids = (where: string) => database.query(`SELECT id FROM ClockPunch WHERE ${where} ORDER BY id`);
  // Makes sure that somebody is clocked in, or the last check would prove little.
  expect(ids("clockOut IS NULL")).not.toEqual([]);
  const [friday, monday] = [13, 16].map((day) => new Date(2026, 2, day, 9).getTime() / 1000);
  // A punch that the demo did not make, left open since Friday.
  database.query(
    "INSERT INTO ClockPunch (id, personId, clockIn, active) VALUES ('own', ?, ?, 1)",
    personIdOf("Tom Becker"),
    friday ?? 0,
  );
  // Read after the insert, so that "own" is part of the comparison.
  const before = ids("TRUE");
  writePunches(database, "Harborside Kitchen", monday ?? 0);
  // The same ids before and after show that nobody was clocked in. The next check shows that the
  // demo's own open punches were closed and the foreign one was left alone.
  expect(ids("TRUE")).toEqual(before);
  expect(ids("clockOut IS NULL")).toEqual([{ id: "own" }]);
});
