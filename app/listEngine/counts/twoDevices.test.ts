/*
 * Runs two tablets against one server and checks that they end with the same counts, scores,
 * answers and flags, even when work arrives late. A callback given to onTablet runs on the named
 * tablet; with isOnline: false its changes stay there, and a later run with an empty callback
 * serves only to exchange rows. The order of these runs is therefore the substance of the tests.
 * The ones about flags share the list that openTour sets up.
 */
import { expect, test } from "vitest";
import { renew } from "../../../server/demo/rows";
import { toGlobalId } from "../../core/globalId";
import { dbManager } from "../../database";
import { ItemFlagConditionType, ItemScore } from "../../database/entities";
import { type Mark, syncUp } from "../../sync/engine/syncUp";
import { writeLiveUpdates } from "../../sync/live/SyncConnection";
import { syncUpWorker } from "../../sync/tasks/syncUpWorker";
import {
  addRule,
  addTemplate,
  answer,
  Checkmark,
  createList,
  Formula,
  itemNamed,
  SubList,
  YesNo,
} from "../../testing/lists.node";
import { context, insert, PERSON, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { connectTablets } from "../../testing/tablets.node";
import { deleteList } from "../deleteList";
import { submitListItems } from "../submission/submitListItems";

const ITEMS = ["one", "two", "three", "four"];
/**
 * A top list holds its own id as rootListInstanceId, so this finds it together with the sub-lists
 * below it. The fixed order lets the rows of two tablets be compared one to one.
 */
const lists = (id: string) =>
  query(
    `SELECT id, incompleteCount, lateCount, onTimeCount, unsweptCount, score, maxPossibleScore, startTime
      FROM ListInstance WHERE rootListInstanceId = ? ORDER BY id`,
    id,
  );

test("two tablets that answer different items of one list agree, and the last answer completes it on both", async () => {
  const onTablet = await connectTablets("left", "right");
  const id = await onTablet("left", async () => {
    await insert("Person", [{ id: PERSON, firstName: "Ana" }]);
    const items = ITEMS.map((name) => ({
      name,
      type: name === "two" ? YesNo : Checkmark,
      scores: { 1: 0.3 },
    }));
    // The formula spans both tablets: "one" is answered on the left and "four" on the right, so
    // neither can work out the sum from its own answers.
    const sum = ["one", "four"].map((name) => `{${toGlobalId("ItemTemplate", idOf(name))}}`).join(" + ");
    await addTemplate("below", [...items, { name: "sum", type: Formula, resultFormula: sum }]);
    await addTemplate("above", [{ name: "section", type: SubList, subListTemplateId: idOf("below") }]);
    await onTablet.publish();
    return createList(idOf("above"));
  });
  const answerItems =
    (...names: readonly string[]) =>
    async () => {
      for (const name of names) await answer(name, { resultDouble: 1 });
    };
  await onTablet("right", async () => {});

  // The left tablet stays offline until both have answered.
  await onTablet("left", answerItems("one", "two"), { isOnline: false });
  await onTablet("right", answerItems("three", "four"));
  // Left goes first because its answers have not left it yet; right can then fetch them in its
  // turn.
  for (const name of ["left", "right"]) await onTablet(name, async () => {});

  const read = async () => ({ lists: await lists(id), sum: (await itemNamed("sum")).resultDouble });
  const left = await onTablet("left", read, { isOnline: false });
  // The sum is 1 + 1 = 2. The two rows are the list of "above" and its section, both without open
  // items.
  expect(left).toMatchObject({ sum: 2, lists: [{ incompleteCount: 0 }, { incompleteCount: 0 }] });
  expect(await onTablet("right", read, { isOnline: false })).toEqual(left);
});

test("a submitted list keeps its score when answers are worth more later", async () => {
  const onTablet = await connectTablets("left", "right");
  const id = await onTablet("left", async () => {
    await addTemplate("clear", [{ name: "cleared", type: Checkmark }]);
    await addRule("blocked", ["exit"], { listTemplateId: toGlobalId("ListTemplate", idOf("clear")) });
    // An answer of 1 earns 5 points and 0 earns none, so exit at 0 and floor at 1 give 5 of 10 for
    // audit and 5 of 5 for rooms.
    const scores = { 0: 0, 1: 5 };
    await addTemplate("rooms", [{ name: "floor", type: YesNo, scores }]);
    await addTemplate("audit", [
      { name: "exit", type: YesNo, scores },
      { name: "section", type: SubList, subListTemplateId: idOf("rooms") },
    ]);
    await onTablet.publish();
    return createList(idOf("audit"));
  });
  await onTablet("right", async () => {});
  // This answer stays on the right tablet until after the submission, so it arrives as an older,
  // contrary answer to floor.
  await onTablet("right", () => answer("floor", { resultDouble: 0 }), { isOnline: false });
  await onTablet("left", async () => {
    await answer("exit", { resultDouble: 0 });
    await answer("floor", { resultDouble: 1 });
    await submitListItems({ listInstanceId: toGlobalId("ListInstance", id) }, context);
  });

  const database = onTablet.server.database();
  // Two rows match, one for exit and one for floor. Counted again at the new worth, audit would
  // stand at 20 of 40 and rooms at 20 of 20.
  for (const { id: score = null } of database.query("SELECT id FROM ItemScore WHERE score = 5"))
    renew(database, ItemScore, { id: String(score), score: 20 }, database.clock.read());
  await onTablet("right", async () => {});
  // The item belongs to the list that the rule makes follow from exit. Work connected with the
  // submitted audit thus goes on after the change of worth, and must not cause a new count.
  await onTablet("left", () => answer("cleared", { resultDouble: 1 }));

  const points =
    "SELECT score, maxPossibleScore FROM ListInstance WHERE completionTime IS NOT NULL AND listId IN (?, ?)";
  const stored = [
    { score: 5, maxPossibleScore: 10 },
    { score: 5, maxPossibleScore: 5 },
  ];
  for (const name of ["left", "right"])
    expect(await onTablet(name, () => query(points, idOf("audit"), idOf("rooms"))), name).toEqual(stored);
  expect(database.query(points, idOf("audit"), idOf("rooms"))).toEqual(stored);
});

test("a tablet that counts the score of a submitted list anew is told of the right one once, and always of all else", async () => {
  const onTablet = await connectTablets("new", "old");
  const id = await onTablet("new", async () => {
    await addTemplate("audit", [{ name: "exit", type: YesNo, scores: { 1: 5 } }]);
    await onTablet.publish();
    return createList(idOf("audit"));
  });
  await onTablet("new", async () => {
    await answer("exit", { resultDouble: 1 });
    await submitListItems({ listInstanceId: toGlobalId("ListInstance", id) }, context);
  });
  await onTablet("old", async () => {});

  const READ = "SELECT score, deadline, syncedTime FROM ListInstance WHERE id = ?";
  // Older versions of the application do so whenever the list comes.
  const countAnew = async (more: object = {}) => {
    // The wrong score is stored during an online run, so it goes up to the server like any other
    // change of the tablet.
    await onTablet("old", async ({ write }) => {
      const lists = write.getRepository("ListInstance");
      lists.update({ id, score: 20, ...more });
      await lists.save();
    });
    const [here] = await onTablet("old", () => query(READ, id), { isOnline: false });
    return { here, there: onTablet.server.database().query(READ, id)[0] };
  };
  const told = await countAnew();
  expect(told.here).toMatchObject({ score: 5 });
  // The second wrong score leaves the server's row as it was after the first, syncedTime included,
  // so the row is not renewed again.
  expect((await countAnew()).there).toEqual(told.there);
  // A change to another column is still answered: the deadline of 1 comes back as null, and the
  // score is 5 again.
  expect((await countAnew({ deadline: 1 })).here).toMatchObject({ score: 5, deadline: null });
});

/** Two tablets with the same list, in which two problems are too many. */
async function openTour() {
  const onTablet = await connectTablets("left", "right");
  const id = await onTablet("left", async () => {
    // All three questions share this set, whose one condition raises the problem flag on an answer
    // of no, given as 0 in the tests.
    const set = { itemTemplateFlagConditionSetId: idOf("set") };
    await insert("ItemTemplateFlagConditionSet", [{ id: idOf("set") }]);
    await insert("ItemTemplateFlagCondition", [
      {
        id: idOf("no"),
        itemTemplateFlagConditionSetId: idOf("set"),
        condition: ItemFlagConditionType.AnswerNo,
      },
    ]);
    await insert("ItemTemplateFlagConditionHasItemFlag", [
      { itemTemplateFlagConditionId: idOf("no"), itemFlagParentId: idOf("problem") },
    ]);
    // The flag is its own parent, so one id serves both the condition that raises it and the rule
    // that counts flags by parent.
    await insert("ItemFlag", [{ id: idOf("problem"), parentId: idOf("problem"), name: "Problem" }]);
    // With numberOfFlags 2, one problem leaves the item "several" open, and the second answers it
    // with 1.
    await insert("ItemTemplateAutoCompleteCondition", [
      {
        id: idOf("two"),
        itemFlagParentId: idOf("problem"),
        operator: "GREATER_THAN_OR_EQUAL_TO",
        numberOfFlags: 2,
        resultDouble: 1,
      },
    ]);
    const asked = ["floor", "walls", "drains"].map((name) => ({ name, type: YesNo, ...set }));
    const several = { name: "several", type: YesNo, itemTemplateAutoCompleteConditionId: idOf("two") };
    const template = await addTemplate("tour", [...asked, several]);
    await onTablet.publish();
    return createList(template);
  });
  await onTablet("right", async () => {});
  return { onTablet, id };
}

test("nothing follows any more in a list that another tablet has deleted, and the download goes on", async () => {
  const { onTablet, id } = await openTour();
  await onTablet("right", () => answer("walls", { resultDouble: 0 }), { isOnline: false });
  // Floor and walls make two problems, enough to answer "several", but they meet only after the
  // list is deleted.
  await onTablet("left", async () => {
    await answer("floor", { resultDouble: 0 });
    await deleteList(dbManager.connections.write, id);
  });
  await onTablet("right", async () => {});
  const [list] = await onTablet("right", () => query("SELECT active FROM ListInstance WHERE id = ?", id));
  expect(list).toEqual({ active: 0 });
});

test("an item that is answered from flags counts what each tablet has found", async () => {
  const { onTablet } = await openTour();
  await onTablet("left", () => answer("floor", { resultDouble: 0 }), { isOnline: false });
  await onTablet("right", () => answer("walls", { resultDouble: 0 }));
  for (const name of ["left", "right"]) await onTablet(name, async () => {});

  const read = async () => {
    const { resultDouble, completionTime, personId } = await itemNamed("several");
    const audits = await query("SELECT id FROM ItemAudit WHERE itemTemplateId = ?", idOf("several"));
    return { resultDouble, completionTime, personId, audits };
  };
  const left = await onTablet("left", read, { isOnline: false });
  // Nobody gave this answer in person, hence no personId and no audit row. As completionTime is
  // compared below, both tablets must also end with the same time.
  expect(left).toMatchObject({ resultDouble: 1, personId: null, audits: [] });
  expect(await onTablet("right", read, { isOnline: false })).toEqual(left);
});

/**
 * Inactive rows are read too, since a withdrawn flag stays in the table with active 0.
 */
const READ_FLAGS = "SELECT * FROM ItemResultHasItemFlag WHERE itemFlagId = ?";

test("a list that is submitted without an answer has no flag of it", async () => {
  const { onTablet, id } = await openTour();
  await onTablet("left", () => answer("floor", { resultDouble: 0 }));
  const [flag = {}] = onTablet.server.database().query(READ_FLAGS, idOf("problem"));
  await onTablet("right", async ({ write }) => {
    // The live line has lost the answer.
    const flags = { table: "ItemResultHasItemFlag", keys: Object.keys(flag), rows: [Object.values(flag)] };
    // The flag has to be in place before the list is submitted, or this tablet would have nothing
    // to withdraw.
    await writeLiveUpdates(write, [flags], 0);
    await submitListItems({ listInstanceId: toGlobalId("ListInstance", id), forceComplete: true }, context);
  });
  for (const name of ["left", "right"]) {
    await onTablet(name, async () => {});
    expect(await onTablet(name, () => itemNamed("floor"))).toMatchObject({ resultDouble: null });
    expect(await onTablet(name, () => query(READ_FLAGS, idOf("problem")))).toMatchObject([{ active: 0 }]);
  }
});

test("a flag that was on its way while others gave another answer and submitted the list goes with its own", async () => {
  const { onTablet, id } = await openTour();
  // Sends up only the marked rows of one table, which lets an answer and its flag reach the server
  // at different times. The run is offline so that the other marks are not uploaded along with
  // them.
  const sendOnly = (table: string) =>
    onTablet(
      "left",
      async ({ write }) =>
        syncUp(write, await write.runQuery<Mark>("SELECT * FROM DirtyEvent WHERE tableName = ?", [table])),
      { isOnline: false },
    );
  await onTablet("left", () => answer("floor", { resultDouble: 0 }), { isOnline: false });
  await sendOnly("ItemResult");
  // Right answers without having fetched the 0 from the left, so it does not know of the flag
  // either.
  await onTablet("right", () => answer("floor", { resultDouble: 1 }), { isOnline: false });
  await onTablet("right", ({ run }) => run(syncUpWorker), { isOnline: false });
  // The flag of the replaced answer arrives last, after the 1 that makes it void.
  await sendOnly("ItemResultHasItemFlag");
  await onTablet("right", () =>
    submitListItems({ listInstanceId: toGlobalId("ListInstance", id), forceComplete: true }, context),
  );
  for (const name of ["left", "right"]) {
    await onTablet(name, async () => {});
    expect(await onTablet(name, () => itemNamed("floor"))).toMatchObject({ resultDouble: 1 });
    expect(await onTablet(name, () => query(READ_FLAGS, idOf("problem")))).toMatchObject([{ active: 0 }]);
  }
});
