/*
 * Takes one large checklist through its whole life: it is created, answered from its lower levels,
 * corrected and submitted, with counts, scores and formulas checked on the way. The steps depend
 * on each other, since later figures include the earlier answers.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { toGlobalId } from "../core/globalId";
import { connectStore } from "../core/store/bridge";
import { dbManager } from "../database";
import { addLargeChecklist, LEVELS } from "../testing/largeChecklist.node";
import { answer, createList, itemNamed, list } from "../testing/lists.node";
import { context, leaveLocation, openLocation, query } from "../testing/location.node";
import { ListInstance } from "./ListInstance";
import { submitListItems } from "./submission/submitListItems";

beforeEach(async () => {
  // The engine gets a store that is empty and ignores whatever is dispatched.
  connectStore({ getState: () => ({}), dispatch: () => {}, onAction: () => () => {} });
  await openLocation();
});
afterEach(leaveLocation);

test("a checklist of 300 items on four levels: made at once, answered from below, submitted as a whole", async () => {
  const template = await addLargeChecklist();
  // The spy starts after the template was added, so that only the writes for the list itself are
  // counted.
  const write = vi.spyOn(dbManager.connections.write, "executeSql");
  // The deadline lies decades ahead, so that the answers below count as on time.
  const top = await createList(template, { deadlineTimestamp: 4_000_000_000 });
  const writes = write.mock.calls.filter(([batch]) => batch.some(([sql]) => /^(INSERT|UPDATE)/.test(sql)));
  expect(writes).toHaveLength(1);
  expect(await query("SELECT count(*) AS items FROM ItemResult")).toEqual([{ items: 300 }]);
  expect(await list(top)).toMatchObject({ incompleteCount: 66, unsweptCount: 0, score: null });

  const { listInstanceId } = await itemNamed("fridge heat 1");
  const payload = await answer("fridge heat 1", { resultDouble: 50 });
  expect(payload.itemResults[0]?.correctiveActions).toMatchObject([{ incompleteCount: 1 }]);
  expect(payload.listInstanceItemCounts).toMatchObject({ blockedCount: 1 });
  // The formula gives the mean of two heats, and an open one counts as 0: 0 and 50 make 25. Once
  // the other is 43, it is 46.5.
  expect(await itemNamed("fridge sum 1")).toMatchObject({ resultDouble: 25 });
  expect(await itemNamed("fridge why 0")).toMatchObject({ isDisplayed: 0 });
  await answer("fridge heat 0", { resultDouble: 43 });
  expect(await itemNamed("fridge sum 1")).toMatchObject({ resultDouble: 46.5 });
  // Both heats are answered anew, and the counts below must reflect these last answers and not the
  // ones they replace.
  await answer("fridge heat 0", { resultDouble: 39 });
  await answer("fridge heat 1", { resultDouble: 40 });
  await answer("fridge 0", { resultDouble: 1 });
  expect(await list(String(listInstanceId))).toMatchObject({ onTimeCount: 3, score: 5, maxPossibleScore: 5 });
  expect(await list(top)).toMatchObject({ score: 5, startTime: expect.any(Number) });

  for (const level of LEVELS) await answer(`${level} must`, { resultDouble: 1 });
  await submitListItems({ listInstanceId: toGlobalId("ListInstance", top) }, context);
  // Counts displayed items in active lists that are unswept or unfinished. Submission must leave
  // none, even though most were never answered here.
  const open = `SELECT count(*) AS count FROM ItemResult item JOIN ItemTemplate template ON template.id = item.itemTemplateId
    JOIN ListInstance list ON list.id = item.listInstanceId AND list.active = 1 WHERE template.type NOT IN (1, 10, 26) AND item.isDisplayed = 1 AND (item.swept = 0 OR item.completionTime IS NULL)`;
  expect(await query(open)).toEqual([{ count: 0 }]);
  const lists = await query(
    "SELECT incompleteCount, unsweptCount FROM ListInstance WHERE completionTime IS NOT NULL",
  );
  // Exactly one finished list for each level is expected, so a further one would fail the test as
  // well.
  expect(lists).toEqual(LEVELS.map(() => ({ incompleteCount: 0, unsweptCount: 0 })));
  expect(await ListInstance.getCountsSQL(top)).toMatchObject({ score: 5 });
});
