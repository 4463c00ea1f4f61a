/*
 * Fills a database with small sets of rows, prunes it and checks what is left. Where the deletion
 * itself matters, a test writes rows, runs the tables of PRUNING_ORDER once and compares whole
 * tables with the rows whose keys say that they stay. Where only the choice of lists matters, it
 * asks getCompletedPrunableRecords before and after a single change, so that nothing else can
 * explain the difference. The tests share one database object, and rows left over from another
 * test would disturb these comparisons.
 */
import { expect, test } from "vitest";
import { getCompletedPrunableRecords, PRUNING_ORDER, pruneRecords } from ".";
import { nowInSeconds, ONE_DAY_IN_SECONDS } from "../../core/time";
import { emptyDatabase } from "../../testing/database.node";
import { entities, type EntityName, NoteLinkType } from "../entities";
import { quoteName } from "../sql";

const database = emptyDatabase();
const { write } = database;

const daysAgo = (days: number) => nowInSeconds() - days * ONE_DAY_IN_SECONDS;
/**
 * One day more than the 60 for which finished lists are kept, so the time the test takes can't
 * move the list across the limit. syncedTime only has to be set: with NULL the list would count as
 * unsent and stay.
 */
const finished = { completionTime: daysAgo(61), syncedTime: 1 };

/**
 * Table names are checked against the entities, but rows are plain objects, so the compiler
 * doesn't notice a misspelt column.
 */
type Rows = Readonly<Partial<Record<EntityName, readonly object[]>>>;

/**
 * Inserts the mark directly, so a row can count as unsent without being edited. For
 * ItemResultHasPeripheral the itemId is that of the answer, because the pruning SQL compares it
 * with the answer's id.
 */
const mark = (tableName: string, itemId: string) =>
  database.connection.executeSql([
    ["INSERT INTO DirtyEvent (tableName, itemId) VALUES (?, ?)", [tableName, itemId]],
  ]);
const pruneAll = async () => {
  // One at a time and in this order: later rules look for parents that earlier ones have deleted,
  // and files must be found through answers that still exist.
  for (const table of PRUNING_ORDER) await pruneRecords(database.connection, table);
};

/** Each row's key begins with "keep" or "drop". */
const expectOnlyKept = async (rows: Rows) => {
  for (const [table, values] of Object.entries(rows)) {
    // Only the first key column is compared. Tables without an id are thus known by their parent,
    // such as ItemResultHasPeripheral by itemResultId.
    const [key = ""] = entities[table as EntityName].primaryKeys;
    const left = await database.connection.runQuery(
      `SELECT ${quoteName(key)} AS key FROM ${quoteName(table)}`,
    );
    const kept = values.filter((row) => String(row[key as keyof typeof row]).startsWith("keep"));
    // Compares both ways, so a row that wrongly went fails as well as one that wrongly stayed. The
    // table's name is shown with a failure.
    expect(new Set(left.map((row) => row.key)), table).toEqual(
      new Set(kept.map((row) => row[key as keyof typeof row])),
    );
  }
};

// The lists differ in one point each: 61 or 59 days since completion, no completion at all, or
// deleted by the server, which needs neither completion nor syncedTime. ItemResultValue has no
// pruning rule, so its row stays although its answer goes, and until then it leads to the second
// photo.
test("a finished list goes with all that hangs on it", async () => {
  const rows: Rows = {
    ListInstance: [
      { id: "drop main", ...finished },
      { id: "drop below", ...finished, rootListInstanceId: "drop main" },
      { id: "drop deleted", serverDeleted: 1 },
      { id: "keep young", ...finished, completionTime: daysAgo(59) },
      { id: "keep open", syncedTime: 1 },
    ],
    ItemResult: [
      { id: "drop answer", listInstanceId: "drop below", itemTemplateId: "drop old", resultId: "drop photo" },
      { id: "drop deleted answer", listInstanceId: "drop deleted", resultId: "keep film" },
      { id: "keep answer", listInstanceId: "keep open", itemTemplateId: "keep old" },
      { id: "keep answer that came before its list", listInstanceId: "unknown" },
    ],
    File: [
      { id: "drop photo", uploaded: 1, fileExtension: "jpg" },
      { id: "drop second photo", uploaded: 1, fileExtension: "jpg" },
      { id: "keep film", uploaded: 1, fileExtension: "mov" },
    ],
    ItemResultValue: [{ id: "keep value", itemResultId: "drop answer", resultId: "drop second photo" }],
    ItemResultHasPeripheral: [{ itemResultId: "drop answer" }, { itemResultId: "keep answer" }],
    ItemResultHasItemFlag: [
      { id: "drop flag", itemResultId: "drop answer" },
      { id: "keep flag", itemResultId: "keep answer" },
    ],
    ItemResultSubListInstance: [
      { id: "drop link", itemResultId: "drop answer", listInstanceId: "drop below" },
      { id: "keep link", itemResultId: "drop answer", listInstanceId: "keep open" },
    ],
    ItemTemplate: [
      { id: "drop old", active: 0, itemOptionSetId: "drop set" },
      { id: "keep old", active: 0 },
      { id: "keep question of a work order", active: 0 },
      { id: "keep current", itemOptionSetId: "keep set" },
    ],
    WorkOrderInstanceProperty: [{ id: "keep property", itemTemplateId: "keep question of a work order" }],
    ItemOptionSet: [{ id: "drop set", active: 0 }, { id: "keep set" }, { id: "keep unused set", active: 1 }],
    ItemOption: [
      { id: "drop option", active: 0, itemOptionSetId: "drop set" },
      { id: "keep option that the office may bring back", itemOptionSetId: "drop set" },
      { id: "keep old option", active: 0, itemOptionSetId: "keep set" },
    ],
    ItemScore: [
      { id: "drop inactive score", active: 0, itemTemplateId: "keep current" },
      { id: "keep score", itemTemplateId: "drop old", itemOptionSetId: "drop set" },
    ],
  };
  await write(rows);
  // A single pass has to follow the whole chain: "drop answer" goes with its list, then nothing
  // uses the inactive "drop old", then no question uses "drop set", and then "drop option" has
  // lost its set. With ItemTemplate before ItemResult, the last three would still be there.
  await pruneAll();
  await expectOnlyKept(rows);
});

// Each case gives a name, further rows, and the table and id to mark. The mark is often not on the
// list itself, so the query has to get from the marked row to the answer or audit, from there to
// its list, and from a sub-list to the list at the top.
test.each<[string, Rows, string, string]>([
  ["its own row", {}, "ListInstance", "list"],
  ["an answer", {}, "ItemResult", "answer"],
  ["the probe of an answer", {}, "ItemResultHasPeripheral", "answer"],
  ["a flag", { ItemResultHasItemFlag: [{ id: "x", itemResultId: "answer" }] }, "ItemResultHasItemFlag", "x"],
  ["a value", { ItemResultValue: [{ id: "x", itemResultId: "answer" }] }, "ItemResultValue", "x"],
  ["an older answer", { ItemAudit: [{ id: "x", listInstanceId: "list" }] }, "ItemAudit", "x"],
  ["a note", { Note: [{ id: "x", linkType: NoteLinkType.ItemResult, linkId: "answer" }] }, "Note", "x"],
  [
    "a sub-list",
    { ListInstance: [{ id: "x", ...finished, rootListInstanceId: "list" }] },
    "ListInstance",
    "x",
  ],
  ["a photo's row", { File: [{ id: "photo", uploaded: 1 }] }, "File", "photo"],
])("a finished list waits until %s has gone up", async (_, more, table, id) => {
  await write({
    ListInstance: [{ id: "list", ...finished }],
    ItemResult: [{ id: "answer", listInstanceId: "list", resultId: "photo" }],
  });
  await write(more);
  await mark(table, id);
  expect(await getCompletedPrunableRecords(database.connection)).toEqual([]);
  // Removing the marks shows that they alone held the list back. Without this step, a list that
  // could never be pruned would pass, too.
  await database.connection.executeSql([["DELETE FROM DirtyEvent"]]);
  // Not an exact comparison, since in the case of the sub-list "x" is free to go as well.
  expect(await getCompletedPrunableRecords(database.connection)).toContain("list");
});

// Nothing is marked here: the state of the rows alone must hold the list. In the case of the
// sub-list, "x" names "list2" as its root and "list2" names "list", so the query has to go up two
// steps to see that the tree of "list" is still open. A list with neither completionTime nor
// expireTime counts as open.
test.each<[string, Rows]>([
  ["a photo of it is not uploaded", { File: [{ id: "photo", uploaded: 0, local: "photo.jpg" }] }],
  [
    "one of several photos is not uploaded",
    {
      File: [{ id: "second", uploaded: 0, local: "second.jpg" }],
      ItemResultValue: [{ id: "v", itemResultId: "answer", resultId: "second" }],
    },
  ],
  [
    "a corrective action of its sub-list is open",
    {
      ListInstance: [
        { id: "list2", ...finished, rootListInstanceId: "list" },
        { id: "x", syncedTime: 1, rootListInstanceId: "list2" },
      ],
    },
  ],
  ["a corrective action is open", { ListInstance: [{ id: "x", syncedTime: 1, rootListInstanceId: "list" }] }],
  ["the server doesn't know it", { ListInstance: [{ id: "list", ...finished, syncedTime: null }] }],
])("a finished list stays while %s", async (_, more) => {
  await write({
    ListInstance: [{ id: "list", ...finished }],
    ItemResult: [{ id: "answer", listInstanceId: "list", resultId: "photo" }],
  });
  // Makes sure that the list could go before the further rows come, so these must be the reason
  // when it stays.
  expect(await getCompletedPrunableRecords(database.connection)).toEqual(["list"]);
  // The last case writes "list" a second time, which has to replace the row and clear its
  // syncedTime.
  await write(more);
  expect(await getCompletedPrunableRecords(database.connection)).toEqual([]);
});

// For lists that the server deleted, the conditions don't ask whether something is unsent. Only
// the mark on a row itself protects it, so of two answers in the same list one stays and one goes.
test("what was not sent yet stays, also of lists that the server deleted", async () => {
  const rows: Rows = {
    ListInstance: [{ id: "keep list", serverDeleted: 1 }],
    ItemResult: [
      { id: "keep answer", listInstanceId: "keep list" },
      { id: "drop answer", listInstanceId: "keep list" },
    ],
    ItemOption: [
      { id: "keep option", active: 0 },
      { id: "drop option", active: 0 },
    ],
  };
  await write(rows);
  await mark("ListInstance", "keep list");
  await mark("ItemResult", "keep answer");
  await mark("ItemOption", "keep option");
  // A mark protects only rows of its own table, even when the id is the same.
  await mark("ItemOption", "drop answer");
  await pruneAll();
  await expectOnlyKept(rows);
});

// The limit is 7 days, so 8 days ago is over it and 6 days ago is not. A row without endTime
// stays, because in SQL a comparison with NULL is never true.
test("processes and alerts go a week after their end", async () => {
  const rows: Rows = {
    WorkflowInstance: [
      { id: "drop", endTime: daysAgo(8) },
      { id: "keep", endTime: daysAgo(6) },
      { id: "keep running" },
    ],
    WorkflowStateInstance: [
      { id: "drop step", workflowInstanceId: "drop" },
      { id: "keep step", workflowInstanceId: "keep" },
    ],
    WorkflowStateInstanceHasCondition: [
      { workflowStateInstanceId: "drop step", workflowStateConditionId: "a" },
      { workflowStateInstanceId: "keep step", workflowStateConditionId: "a" },
    ],
    ScenarioEvent: [
      { id: "drop ended", endTime: 1 },
      { id: "keep ended lately", endTime: daysAgo(6) },
      { id: "drop inactive", active: 0 },
      { id: "keep lasting" },
    ],
  };
  await write(rows);
  // Only "drop" has ended long enough ago, so the count is 1. Its step is still there afterwards
  // and goes in the full pass, which finds it by its missing parent and not by what that pass
  // deleted itself.
  expect(await pruneRecords(database.connection, "WorkflowInstance")).toBe(1);
  await pruneAll();
  await expectOnlyKept(rows);
});
