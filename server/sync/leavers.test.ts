/*
 * Deletes a person on one tablet while another still gives them work, and checks on both sides
 * that open work is taken away and finished or missed work stays. READ_WORK is the common measure:
 * it runs against the server and against a tablet. The second test covers people who were already
 * inactive when a server starts on existing data.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, onTestFinished, test } from "vitest";
import { startServer } from "..";
import { toGlobalId } from "../../app/core/globalId";
import { executeLocal } from "../../app/graphql/execution";
import { syncUpWorker } from "../../app/sync/tasks/syncUpWorker";
import { driveClock } from "../../app/testing/clock";
import { query } from "../../app/testing/location.node";
import { connectTablets } from "../../app/testing/tablets.node";
import { writeMutation } from "../../app/testing/writeMutation";
import { personIdOf } from "../demo/location";

const clock = driveClock();
const DAY = 24 * 3_600_000;
const [marcus, lucia] = [personIdOf("Marcus Bell"), personIdOf("Lucía Herrera")];

/** What is assigned to a person, also what is over: that stays, so that it tells whose it was. */
const READ_WORK = `SELECT iif(expireTime = 1, 'missed list', 'list') AS work FROM ListInstance
    WHERE assignedId = ?1 AND completionTime IS NULL
  UNION ALL SELECT 'work order' FROM WorkOrderInstance WHERE assignedId = ?1 AND completionTime IS NULL
  UNION ALL SELECT iif(item.completionTime IS NULL, 'item', 'completed item') FROM ItemAssignment assignment
    JOIN ItemResult item ON item.assignmentId = assignment.id WHERE assignment.assignedId = ?1
  UNION ALL SELECT 'assignment' FROM ItemAssignment WHERE assignedId = ?1 AND active = 1 ORDER BY work`;
const namesOf = (rows: readonly object[]) => rows.map((row) => ("work" in row ? row.work : null));
const onThisTablet = async (personId: string) => namesOf(await query(READ_WORK, personId));

/**
 * Fails at once if the mutation reports errors, so that a later comparison doesn't fail for a
 * hidden reason.
 */
const change = async (mutation: string, input: object) => {
  const { text } = writeMutation(mutation);
  const { errors } = await executeLocal({ text, variables: { input }, context: { personId: null } });
  expect(errors).toBeUndefined();
};

test("what somebody was to do ends when they are deleted, and what is over stays theirs", async () => {
  const onTablet = await connectTablets("office", "kitchen");
  const atServer = (personId: string) => namesOf(onTablet.server.database().query(READ_WORK, personId));
  // Ends inside its WHERE clause, because the uses below append a further condition or a LIMIT.
  const OPEN = "SELECT id FROM ListInstance WHERE assignedId IS NULL AND completionTime IS NULL";
  onTablet.server
    .database()
    .query(`UPDATE ListInstance SET assignedId = ?, expireTime = 1 WHERE id = (${OPEN} LIMIT 1)`, marcus);
  // An expired work order isn't over, unlike an expired list: it is still read before the
  // deletion, but is absent from `over`.
  onTablet.server.database().query("UPDATE WorkOrderInstance SET expireTime = 1");
  onTablet.server.database().query(
    `UPDATE ItemResult SET completionTime = 1, assignmentId = (SELECT id FROM ItemAssignment WHERE assignedId = ?)
      WHERE sortOrder = 1 AND listInstanceId = (${OPEN} AND expireTime > 1 LIMIT 1)`,
    marcus,
  );
  // These stay readable after the assignment has ended, since the item part of READ_WORK joins
  // assignments without asking for active ones.
  const items = Array.from({ length: 4 }, () => "completed item");
  const over = [...items, "missed list"];
  // READ_WORK sorts by name, so the expected names have to stand in alphabetical order.
  expect(atServer(marcus)).toEqual(["assignment", ...items, "item", "item", "missed list", "work order"]);
  // A visit without work is enough for the kitchen to catch up with the server.
  const hear = () => onTablet("kitchen", async () => {});
  await hear();

  await onTablet("office", async () => {
    const id = toGlobalId("Person", marcus);
    // The office tablet releases the work itself, so the result shows there before the server is
    // asked.
    await change("updatePerson { person { id } }", { id, isActive: false });
    expect(await onThisTablet(marcus)).toEqual(over);
  });
  // Has not heard of it yet.
  const workOfLucia = await onTablet("kitchen", async ({ run }) => {
    // The clock counts milliseconds and expireTime seconds. The list must still be running, or it
    // would count as missed and stay with Marcus.
    const [list] = await query(`${OPEN} AND expireTime > ?`, clock.now() / 1000);
    const assignedPersonId = toGlobalId("Person", marcus);
    const id = toGlobalId("ListInstance", String(list?.id));
    await change("updateListInstance { listInstance { id } }", { id, assignedPersonId });
    const [item] = await query(
      "SELECT id, itemTemplateId FROM ItemResult WHERE listInstanceId = ?",
      String(list?.id),
    );
    const assign = (personId: string, assignmentAction: string) =>
      change("assignListItem { itemResult { id } }", {
        resultId: toGlobalId("ItemResult", String(item?.id)),
        itemTemplateId: toGlobalId("ItemTemplate", String(item?.itemTemplateId)),
        selectedPersonId: toGlobalId("Person", personId),
        assignedTimestamp: clock.now() / 1000,
        assignmentConfig: { assignmentAction },
      });
    await assign(lucia, "PERMANENT");
    // Read between the two assignments of the same item. Once the temporary one is taken from
    // Marcus, Lucía must have exactly this again.
    const work = await onThisTablet(lucia);
    await assign(marcus, "TEMPORARY");
    expect(await onThisTablet(marcus)).toEqual(expect.arrayContaining(["item", "list"]));
    // The assignment arrives before its item.
    await run(() => syncUpWorker(1));
    return work;
  });
  // The item follows its assignment to the server. It names Marcus only through assignmentId,
  // which settleLeavers looks up, and this visit then brings the released rows down.
  await hear();
  expect(await onTablet("kitchen", () => onThisTablet(marcus))).toEqual(over);
  expect(await onTablet("kitchen", () => onThisTablet(lucia))).toEqual(workOfLucia);
  clock.set(clock.now() + DAY);
  expect(atServer(marcus)).toEqual(over);
});

test("people who left under an older server keep nothing", async () => {
  const dataDir = mkdtempSync(join(tmpdir(), "kevra-leavers-"));
  // Finish hooks run in reverse order, so the directory goes only after the server registered
  // below has closed.
  onTestFinished(() => rmSync(dataDir, { recursive: true, force: true }));
  const older = await startServer({ dataDir });
  expect(namesOf(older.database().query(READ_WORK, lucia))).toEqual(["list"]);
  // Written straight into the database, past the sync, so settleLeavers never sees this change.
  // The next start has to find her by her inactive row.
  older.database().query("UPDATE Person SET active = 0 WHERE id = ?", lucia);
  await older.close();
  const server = await startServer({ dataDir });
  onTestFinished(() => server.close());
  expect(namesOf(server.database().query(READ_WORK, lucia))).toEqual([]);
});
