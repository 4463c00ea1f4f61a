/*
 * Runs `assignItem` against a database that is opened anew for each test, and checks who holds the
 * item "gas" in each list and which assignments are still active. Within a test every step builds
 * on the state that the earlier ones left, so their order matters.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { dbManager } from "../database";
import { addTemplate, answer, Checkmark, createList, itemNamed } from "../testing/lists.node";
import { insert, leaveLocation, openLocation, PERSON, query } from "../testing/location.node";
import { idOf } from "../testing/people";
import { assignItem, type NewAssignment } from "./assignItem";

beforeEach(() => openLocation());
afterEach(leaveLocation);

/**
 * Fields given here override the defaults; null is passed on as it is and takes the item away.
 */
const assign = async (assignment: Partial<NewAssignment> | null) =>
  assignItem(
    dbManager.connections.write,
    { itemResultId: String((await itemNamed("gas")).id), itemTemplateId: idOf("gas") },
    assignment && {
      assignedId: PERSON,
      assignerId: null,
      locationId: idOf("loc"),
      assignedTime: 5,
      isPermanent: false,
      ...assignment,
    },
  );

/** The person who has the item in each list, oldest list first. */
const holders = async () =>
  (
    await query(
      `SELECT assignment.assignedId FROM ItemResult result
        LEFT JOIN ItemAssignment assignment ON assignment.id = result.assignmentId ORDER BY result.rowid`,
    )
  ).map(({ assignedId }) => assignedId);
const active = () => query("SELECT assignedId, persist FROM ItemAssignment WHERE active = 1");

test("an item is somebody's in its list only, or in all that are still to do", async () => {
  const template = await addTemplate("opening", [{ name: "gas", type: Checkmark }]);
  await createList(template);
  await answer("gas", { resultDouble: 1 });
  await createList(template);
  await createList(template);

  // Only the newest list gets this one. The first list is already answered, so the permanent
  // assignment below skips it too.
  await assign({});
  expect(await holders()).toEqual([null, null, PERSON]);
  await assign({ assignedId: idOf("ben"), isPermanent: true });
  expect(await holders()).toEqual([null, idOf("ben"), idOf("ben")]);
  // The single assignment from before has ended, as no answer names it any more.
  expect(await active()).toEqual([{ assignedId: idOf("ben"), persist: 1 }]);

  await createList(template);
  expect((await holders()).at(-1)).toBe(idOf("ben"));
  // Ben has the item in all lists, so taking it from one open list takes it from the others as
  // well.
  await assign(null);
  expect(await holders()).toEqual([null, null, null, null]);
  expect(await active()).toEqual([]);
});

test("whoever covers has an item in one list, and what is done or over stays with whoever had it", async () => {
  const template = await addTemplate("opening", [{ name: "gas", type: Checkmark }]);
  await createList(template);
  await assign({ isPermanent: true });
  await answer("gas", { resultDouble: 1 });
  await createList(template, { expireTimestamp: 1 });
  await createList(template);
  await createList(template);

  const [ben, cleo] = [idOf("ben"), idOf("cleo")];
  // Each row holds an assignment, then the expected holders of the two open lists. After Ben's
  // single one, null brings back the standing holder; after Cleo's permanent one nobody is left,
  // because hers had ended the earlier one.
  for (const [assignment, ...open] of [
    [{ assignedId: ben }, PERSON, ben],
    [null, PERSON, PERSON],
    [{ assignedId: ben }, PERSON, ben],
    [{ assignedId: cleo, isPermanent: true }, cleo, cleo],
    [null, null, null],
  ] as const) {
    await assign(assignment);
    expect(await holders()).toEqual([PERSON, PERSON, ...open]);
  }
});

test("of several people who have an item in all lists the latest counts, and it is taken from all of them", async () => {
  const template = await addTemplate("opening", [{ name: "gas", type: Checkmark }]);
  const ofAll = { itemTemplateId: idOf("gas"), persist: 1 };
  // Inserted directly, since `assignItem` ends the standing assignments before it adds another.
  // Update time 7 wins over 6, so the new list goes to Ben.
  await insert("ItemAssignment", [
    { ...ofAll, id: idOf("b"), assignedId: idOf("ben"), updateTime: 7 },
    { ...ofAll, id: idOf("a"), assignedId: PERSON, updateTime: 6 },
  ]);
  await createList(template);
  expect(await holders()).toEqual([idOf("ben")]);
  await assign(null);
  expect(await active()).toEqual([]);
  await assign({ isPermanent: true });
  await createList(template);
  expect(await holders()).toEqual([PERSON, PERSON]);
});
