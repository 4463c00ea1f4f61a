import { getId, toGlobalId } from "../../core/globalId";
import { dispatchAction } from "../../core/store/bridge";
import { nowInSeconds } from "../../core/time";
import { type Batch, dbManager, markIfChangedSql, type SqlRow, updateRow, updateRows } from "../../database";
import { ItemResult as ItemResultTable } from "../../database/entities/itemResults";
import { ItemType } from "../../database/entities/itemTemplates";
import { ListInstance, ListType } from "../../database/entities/lists";
import { syncManual } from "../../state/syncInfo";
import { followBeforeSubmission } from "../answers/followReceivedAnswers";
import { ERRORS } from "../constants";
import type { ItemCounts } from "../counts/categories";
import { countStoredItems } from "../counts/getCounts";
import {
  type CountedChange,
  countItemsOfList,
  countLists,
  type CountsByList,
  getAncestorListInstanceIds,
  saveAndCount,
} from "../counts/recount";
import { isGoneSql } from "../isGoneSql";
import { ItemResult } from "../ItemResult";
import { isCarriedMarkSql } from "../itemsBelow";
import { ListTemplate } from "../ListTemplate";

interface SubmitListItemsInput {
  /** Global id. */
  readonly listInstanceId: string;
  /** Completes the list even when items are open. */
  readonly forceComplete?: boolean | null;
}

interface OpenList {
  readonly id: string;
  /** The list above a sub-list; null for the list that is being submitted. */
  readonly parentId: string | null;
  /** The sub-list's item in the list above. */
  readonly itemResultId: string | null;
  /** Of the list itself: the office may have changed that of its template since. */
  readonly hideComplete: number | null;
  readonly completionTime: number | null;
}

/** Selects the list and the open lists of its unsubmitted sub-list items, each before those below it. */
const READ_OPEN_LISTS = `WITH RECURSIVE open(id, parentId, itemResultId, level) AS (
    SELECT list.id, NULL, NULL, 0 FROM ListInstance list WHERE list.id = ? AND NOT ${isGoneSql("list")}
    UNION
    SELECT list.id, open.id, item.id, open.level + 1 FROM open
    JOIN ItemResult item ON item.listInstanceId = open.id AND item.active = 1 AND coalesce(item.swept, 0) = 0
    JOIN ItemTemplate itemTemplate ON itemTemplate.id = item.itemTemplateId AND itemTemplate.type = ${ItemType.SubList}
    JOIN ItemResultSubListInstance link ON link.itemResultId = item.id AND link.ruleActionId IS NULL AND link.active = 1
    JOIN ListInstance list ON list.id = link.listInstanceId AND list.completionTime IS NULL AND NOT ${isGoneSql("list")}
    WHERE open.level < 20)
  SELECT open.id, open.parentId, open.itemResultId, list.hideComplete, list.completionTime FROM open
  JOIN ListInstance list ON list.id = open.id
  ORDER BY open.level`;

interface Submission extends OpenList {
  readonly counts: ItemCounts;
  readonly isComplete: boolean;
  readonly completes: boolean;
}

/**
 * Decides which lists are completed. A checklist hides its submitted items and is completed with the last one. A form
 * shows them all, and is completed as a whole when no required item is open. The lists below a completed one are
 * completed, too.
 */
function planSubmissions(
  lists: readonly OpenList[],
  counts: ReadonlyMap<string, ItemCounts>,
  forceComplete: boolean,
): readonly Submission[] {
  const planned = new Map<string, Submission>();
  for (const list of lists) {
    const own = counts.get(list.id);
    if (!own || planned.has(list.id)) continue;
    const isComplete = own.blocked.count + (isForm(list) ? own.pending : own.incomplete).count === 0;
    const isForced = list.parentId === null ? forceComplete : planned.get(list.parentId)?.completes;
    planned.set(list.id, { ...list, counts: own, isComplete, completes: isComplete || Boolean(isForced) });
  }
  return [...planned.values()];
}

const isForm = ({ hideComplete }: OpenList): boolean => hideComplete !== 1;

const READ_RUNNING_STOPWATCH = `SELECT item.id FROM ItemResult item
  JOIN ItemTemplate template ON template.id = item.itemTemplateId AND template.type = ${ItemType.Stopwatch}
  WHERE item.listInstanceId IN (SELECT value FROM json_each(?)) AND item.active = 1
    AND coalesce(item.isDisplayed, 1) <> 0 AND item.completionTime IS NULL AND item.resultDouble IS NOT NULL LIMIT 1`;

async function ensureNoStopwatchRuns(ended: readonly Submission[]): Promise<void> {
  const ids = JSON.stringify(ended.map(({ id }) => id));
  const running = await dbManager.runReadQuery(READ_RUNNING_STOPWATCH, [ids]);
  if (running.length > 0) throw new Error(ERRORS.STOPWATCH_RUNS);
}

const databaseIds = (ids: readonly string[]): readonly string[] => ids.flatMap((id) => getId(id) ?? []);

/** Completes the sub-list items whose lists are done, so that optional ones are not skipped as unanswered. */
const completeItemsAbove = (
  done: readonly Submission[],
  personId: string | null,
  completionTime: number,
): Batch =>
  done.flatMap(({ id: resultId, itemResultId }) =>
    itemResultId === null
      ? []
      : updateRow(ItemResultTable, {
          id: itemResultId,
          completionTime,
          personId,
          resultId,
          isMarkedNA: 0,
          swept: 1,
        }),
  );

/** Has the flags of a submitted list sent with it: others may have worked them out without its latest answers. */
const MARK_FLAGS = markIfChangedSql(
  "ItemResultHasItemFlag",
  `SELECT flag.id FROM ItemResult item JOIN ItemResultHasItemFlag flag ON flag.itemResultId = item.id
    WHERE item.listInstanceId = ?`,
);

function submitList(
  list: Submission,
  below: readonly Submission[],
  personId: string | null,
  time: number,
): Batch {
  const { counts, completes } = list;
  const open = databaseIds(counts.incomplete.ids);
  const done = below.filter(
    ({ isComplete, itemResultId }) => isComplete && open.includes(itemResultId ?? ""),
  );
  const skipped = databaseIds(counts.optional.ids).filter((id) =>
    done.every(({ itemResultId }) => itemResultId !== id),
  );
  const staying = new Set([...counts.blocked.ids, ...counts.ignored.ids]);
  const answered = databaseIds(counts.unswept.ids.filter((id) => !staying.has(id)));
  // Another device may answer a skipped item before this is written. Its answer is submitted, too.
  const submitted = completes ? [...answered, ...skipped] : answered;
  const isSwept = completes || !isForm(list);
  return [
    ...updateRow(ListInstance, {
      id: list.id,
      submitPersonId: completes ? personId : null,
      ...(completes && { completionTime: time }),
    }),
    ...(completes ? [[MARK_FLAGS, [list.id]] as const] : []),
    ...(completes ? ItemResult.markNA(skipped, personId, { swept: 1, completionTime: time }) : []),
    ...(completes ? completeItemsAbove(done, personId, time) : []),
    ...(isSwept
      ? updateRows(
          ItemResultTable,
          submitted.map((id) => ({ id })),
          { swept: 1 },
        )
      : []),
    // A list is on record as a whole. So hidden items and formulas are sent, too, with the time of the submission. Marks
    // from a section keep their own, which tells them from those that somebody has made.
    ...(completes
      ? updateRows(
          ItemResultTable,
          databaseIds([...counts.total.ids, ...counts.ignored.ids]).map((id) => ({ id })),
          { updateTime: time },
          `coalesce(swept, 0) = 0 AND NOT ${isCarriedMarkSql("ItemResult")}`,
        )
      : []),
  ];
}

/** Counts the lists above only if a list is complete by its counts, and not if it was merely forced to be. */
async function countSubmitted(
  id: string,
  submissions: readonly Submission[],
  change: CountedChange,
): Promise<Batch> {
  const below = submissions.flatMap((list) => (list.parentId === null ? [] : list.id)).toReversed();
  return submissions.some(({ isComplete }) => isComplete)
    ? countLists([...below, ...(await getAncestorListInstanceIds(id))], change)
    : [...countLists(below, change), ...countItemsOfList(id, change)];
}

const READ_ITEMS = `SELECT id, completionTime, swept FROM ItemResult WHERE listInstanceId = ? AND active = 1 ORDER BY sortOrder`;
/** Reads the answer that has called for a corrective action. */
const READ_ANSWER = `SELECT item.completionTime FROM ItemResultSubListInstance link
  JOIN ItemResult item ON item.id = link.itemResultId
  WHERE link.listInstanceId = ? AND link.ruleActionId IS NOT NULL AND link.active = 1 LIMIT 1`;
/** Reads the item to which people go back. A follow-up may be there longer than the list that has asked for it. */
const READ_SOURCE = `SELECT ItemResult.id, ItemResult.listInstanceId
  FROM ItemResultSubListInstance link JOIN ItemResult ON ItemResult.id = link.itemResultId
  JOIN ListInstance list ON list.id = ItemResult.listInstanceId AND NOT ${isGoneSql("list")}
  WHERE link.listInstanceId = ? AND link.active = 1 LIMIT 1`;

/** Submits the answered items of a list and of the lists below it, in one transaction. */
export async function submitListItems(
  { listInstanceId, forceComplete }: SubmitListItemsInput,
  { personId }: { readonly personId: string | null },
) {
  const id = getId(listInstanceId);
  const template = id && (await ListTemplate.findByListInstanceId(id));
  if (!id || !template) throw new Error("There is no such list on this device");
  const lists = await dbManager.runReadQuery<OpenList>(READ_OPEN_LISTS, [id]);
  await followBeforeSubmission(lists.map((list) => list.id));
  const counts = await countStoredItems(lists.map((list) => list.id));
  const submissions = planSubmissions(lists, counts, Boolean(forceComplete));
  const [own] = submissions;
  if (!own) throw new Error("There is no such list on this device");
  if (own.completes) await ListTemplate.validateItemTemplatesOnSourceListTemplate(id);
  await ensureNoStopwatchRuns(submissions.filter(({ completes }) => completes));

  const connection = dbManager.connections.write;
  // Never before the answer that called for it, which another device may have given by a clock that is ahead.
  const [answer] = await connection.runQuery(READ_ANSWER, [id]);
  const time = Math.max(nowInSeconds(), Number(answer?.completionTime ?? 0));
  const change = { personId, time };
  const submit = submissions.toReversed().flatMap((list) => {
    const below = submissions.filter(({ parentId }) => parentId === list.id);
    return submitList(list, below, personId, time);
  });
  const after = await saveAndCount(
    connection,
    // If somebody else has submitted the list meanwhile, that stands.
    own.completionTime === null ? [...submit, ...(await countSubmitted(id, submissions, change))] : [],
    [],
    change,
    submissions.map((list) => list.id),
  );
  // Nobody waits for the upload: the answers are saved either way.
  if (own.isComplete) void dispatchAction(syncManual({ shouldSyncDown: template.listType === ListType.Log }));

  const { items, sources } = await connection.readTogether<{ items: SqlRow; sources: SqlRow }>({
    items: [READ_ITEMS, [id]],
    sources: [READ_SOURCE, [id]],
  });
  const [sourceItem] = sources;
  const open = sumOpen(submissions, after);
  return {
    listInstance: {
      id,
      unsweptCount: after[id]?.unswept ?? 0,
      incompleteCount: after[id]?.incomplete ?? 0,
      shouldHideComplete: !isForm(own),
      completionTimestamp: own.completionTime ?? (own.completes ? time : null),
      itemResults: items.map((item) => ({
        id: String(item.id),
        isSwept: item.swept === 1,
        completionTimestamp: item.completionTime,
      })),
      sourceItemResult: sourceItem
        ? { id: String(sourceItem.id), listInstance: { id: String(sourceItem.listInstanceId) } }
        : null,
    },
    listInstanceItemCounts: { id: toGlobalId("ListInstanceItemCounts", id), ...open },
  };
}

/** The counts of items that are not settled, in the list and those below it. */
function sumOpen(submissions: readonly Submission[], counts: CountsByList) {
  const sum = (key: "blocked" | "incomplete" | "pending" | "unswept") =>
    submissions.reduce((total, { id }) => total + (counts[id]?.[key] ?? 0), 0);
  return {
    blockedCount: sum("blocked"),
    incompleteCount: sum("incomplete"),
    pendingCount: sum("pending"),
    unsweptCount: sum("unswept"),
  };
}
