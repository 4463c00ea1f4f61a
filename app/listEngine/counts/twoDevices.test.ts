import { expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { dbManager, markRows } from "../../database";
import {
  addTemplate,
  answer,
  Checkmark,
  createList,
  Formula,
  itemNamed,
  SubList,
  YesNo,
} from "../../testing/lists.node";
import { insert, PERSON, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { connectTablets } from "../../testing/tablets.node";

const ITEMS = ["one", "two", "three", "four"];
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
    const sum = ["one", "four"].map((name) => `{${toGlobalId("ItemTemplate", idOf(name))}}`).join(" + ");
    await addTemplate("below", [...items, { name: "sum", type: Formula, resultFormula: sum }]);
    await addTemplate("above", [{ name: "section", type: SubList, subListTemplateId: idOf("below") }]);
    for (const table of ["ListTemplate", "ItemTemplate", "ItemScore"]) {
      const rows = await query(`SELECT id FROM ${table} WHERE syncedTime IS NULL`);
      await dbManager.runWriteQuery([
        markRows(
          table,
          rows.map((row) => String(row.id)),
        ),
      ]);
    }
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
  for (const name of ["left", "right"]) await onTablet(name, async () => {});

  const read = async () => ({ lists: await lists(id), sum: (await itemNamed("sum")).resultDouble });
  const left = await onTablet("left", read, { isOnline: false });
  expect(left).toMatchObject({ sum: 2, lists: [{ incompleteCount: 0 }, { incompleteCount: 0 }] });
  expect(await onTablet("right", read, { isOnline: false })).toEqual(left);
});
