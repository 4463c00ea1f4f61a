import { expect, test } from "vitest";
import { toGlobalId } from "../../app/core/globalId";
import { executeLocal } from "../../app/graphql/execution";
import { driveClock } from "../../app/testing/clock";
import { query } from "../../app/testing/location.node";
import { connectTablets } from "../../app/testing/tablets.node";
import { writeMutation } from "../../app/testing/writeMutation";
import { personIdOf } from "../demo/location";

const clock = driveClock();
const DAY = 24 * 3_600_000;

/** What is assigned to a person, apart from what is completed: that stays, so that it tells for whom it was done. */
const READ_WORK = `SELECT 'list' AS work FROM ListInstance WHERE assignedId = ?1 AND completionTime IS NULL
  UNION ALL SELECT 'work order' FROM WorkOrderInstance WHERE assignedId = ?1 AND completionTime IS NULL
  UNION ALL SELECT iif(list.completionTime IS NULL, 'item', 'completed item') FROM ItemAssignment assignment
    JOIN ItemResult item ON item.assignmentId = assignment.id JOIN ListInstance list ON list.id = item.listInstanceId
    WHERE assignment.assignedId = ?1
  UNION ALL SELECT 'item of all lists' FROM ItemAssignment WHERE assignedId = ?1 AND active = 1 ORDER BY work`;
const namesOf = (rows: readonly object[]) => rows.map((row) => ("work" in row ? row.work : null));
const onThisTablet = async (personId: string) => namesOf(await query(READ_WORK, personId));

const change = async (mutation: string, input: object) => {
  const { text } = writeMutation(mutation);
  const { errors } = await executeLocal({ text, variables: { input }, context: { personId: null } });
  expect(errors).toBeUndefined();
};

test("what somebody was to do ends when they are deleted, and what is completed stays theirs", async () => {
  const onTablet = await connectTablets("office", "kitchen");
  const atServer = (personId: string) => namesOf(onTablet.server.database().query(READ_WORK, personId));
  const [marcus, lucia] = [personIdOf("Marcus Bell"), personIdOf("Lucía Herrera")];
  const done = ["completed item", "completed item", "completed item"];
  expect(atServer(marcus)).toEqual([...done, "item", "item of all lists", "work order"]);
  const hear = () => onTablet("kitchen", async () => {});
  await hear();

  await onTablet("office", async () => {
    const id = toGlobalId("Person", marcus);
    await change("updatePerson { person { id } }", { id, isActive: false });
    expect(await onThisTablet(marcus)).toEqual(done);
  });
  // Has not heard of it yet.
  await onTablet("kitchen", async () => {
    const [list] = await query(
      "SELECT id FROM ListInstance WHERE assignedId IS NULL AND completionTime IS NULL",
    );
    const id = toGlobalId("ListInstance", String(list?.id));
    await change("updateListInstance { listInstance { id } }", {
      id,
      assignedPersonId: toGlobalId("Person", marcus),
    });
    expect(await onThisTablet(marcus)).toContain("list");
  });
  await hear();
  expect(await onTablet("kitchen", () => onThisTablet(marcus))).toEqual(done);
  clock.set(clock.now() + DAY);
  expect(atServer(marcus)).toEqual(done);

  // Under an older server she kept her lists.
  expect(atServer(lucia)).toEqual(["list"]);
  onTablet.server.database().query("UPDATE Person SET active = 0 WHERE id = ?", lucia);
  expect(atServer(lucia)).toEqual([]);
  await hear();
  expect(await onTablet("kitchen", () => onThisTablet(lucia))).toEqual([]);
});
