import { getId, toGlobalId } from "../../core/globalId";
import { dispatchAction } from "../../core/store/bridge";
import { nowInSeconds } from "../../core/time";
import { type Batch, dbManager, type SqlRow, updateRow, updateRows } from "../../database";
import { ItemResult as ItemResultTable } from "../../database/entities/itemResults";
import { ItemType } from "../../database/entities/itemTemplates";
import { ListInstance, ListType } from "../../database/entities/lists";
import { syncManual } from "../../state/syncInfo";
import type { ItemCounts } from "../counts/categories";
import { countStoredItems } from "../counts/getCounts";
import { isGoneSql } from "../counts/listTree";
import {
  type CountedChange,
  countItemsOfList,
  countLists,
  type CountsByList,
  getAncestorListInstanceIds,
  saveAndCount,
} from "../counts/recount";
import { ItemResult } from "../ItemResult";
import { ListTemplate } from "../ListTemplate";

interface SubmitListItemsInput {
  /** Global id. */
  readonly listInstanceId: string;
  /** Completes the list whatever its counts say. */
  readonly forceComplete?: boolean | null;
}

interface OpenList {
  readonly id: string;
  /** The list that holds the sub-list; null for the one that is submitted. */
  readonly parentId: string | null;
  /** The item that it stands behind there. */
  readonly itemResultId: string | null;
  readonly hideComplete: number | null;
  readonly completionTime: number | null;
}

/** The list and the open lists behind its sub-list items that are not submitted yet, each before those below it. */
const READ_OPEN_LISTS = `WITH RECURSIVE open(id, parentId, itemResultId, level) AS (
    SELECT list.id, NULL, NULL, 0 FROM ListInstance list WHERE list.id = ? AND NOT ${isGoneSql("list")}
    UNION
    SELECT list.id, open.id, item.id, open.level + 1 FROM open
    JOIN ItemResult item ON item.listInstanceId = open.id AND item.active = 1 AND coalesce(item.swept, 0) = 0
    JOIN ItemTemplate itemTemplate ON itemTemplate.id = item.itemTemplateId AND itemTemplate.type = ${ItemType.SubList}
    JOIN ItemResultSubListInstance link ON link.itemResultId = item.id AND link.ruleActionId IS NULL AND link.active = 1
    JOIN ListInstance list ON list.id = link.listInstanceId AND list.completionTime IS NULL AND NOT ${isGoneSql("list")}
    WHERE open.level < 20)
  SELECT open.id, open.parentId, open.itemResultId, template.hideComplete, list.completionTime FROM open
  JOIN ListInstance list ON list.id = open.id LEFT JOIN ListTemplate template ON template.id = list.listId
  ORDER BY open.level`;

interface Submission extends OpenList {
  readonly counts: ItemCounts;
  readonly isComplete: boolean;
  readonly completes: boolean;
}

/**
 * A checklist hides its submitted items and completes with the last one; a form keeps them in view and completes as
 * a whole, once nothing required is open. A list that completes completes the lists below it.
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

const databaseIds = (ids: readonly string[]): readonly string[] => ids.flatMap((id) => getId(id) ?? []);

/** Of the lists behind a list's items, those that are done keep their answers, also where the item is optional. */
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
  // One of those that are skipped may get its answer from another device until this is written.
  const submitted = completes ? [...answered, ...skipped] : answered;
  const isSwept = completes || !isForm(list);
  return [
    ...updateRow(ListInstance, {
      id: list.id,
      submitPersonId: completes ? personId : null,
      ...(completes && { completionTime: time }),
    }),
    ...(completes ? ItemResult.markNA(skipped, personId, { swept: 1, completionTime: time }) : []),
    ...(completes ? completeItemsAbove(done, personId, time) : []),
    ...(isSwept
      ? updateRows(
          ItemResultTable,
          submitted.map((id) => ({ id })),
          { swept: 1 },
        )
      : []),
  ];
}

/** The lists above hear of it only when a list is complete by its counts, not when it was merely forced to complete. */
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
const READ_SOURCE = `SELECT ItemResult.id, ItemResult.listInstanceId
  FROM ItemResultSubListInstance link JOIN ItemResult ON ItemResult.id = link.itemResultId
  WHERE link.listInstanceId = ? AND link.active = 1 LIMIT 1`;

/** Submits what is answered in a list and in the lists below it, as one transaction. */
export async function submitListItems(
  { listInstanceId, forceComplete }: SubmitListItemsInput,
  { personId }: { readonly personId: string | null },
) {
  const id = getId(listInstanceId);
  const template = id && (await ListTemplate.findByListInstanceId(id));
  if (!id || !template) throw new Error("There is no such list on this device");
  const lists = await dbManager.runReadQuery<OpenList>(READ_OPEN_LISTS, [id]);
  const counts = await countStoredItems(lists.map((list) => list.id));
  const submissions = planSubmissions(lists, counts, Boolean(forceComplete));
  const [own] = submissions;
  if (!own) throw new Error("There is no such list on this device");
  if (own.completes) await ListTemplate.validateItemTemplatesOnSourceListTemplate(id);

  const time = nowInSeconds();
  const connection = dbManager.connections.write;
  const change = { personId, time };
  const submit = submissions.toReversed().flatMap((list) => {
    const below = submissions.filter(({ parentId }) => parentId === list.id);
    return submitList(list, below, personId, time);
  });
  const after = await saveAndCount(
    connection,
    // Somebody else may have submitted it since it was asked for. Who was first stands.
    own.completionTime === null ? [...submit, ...(await countSubmitted(id, submissions, change))] : [],
    [],
    change,
    submissions.map((list) => list.id),
  );
  // Whoever hears of it: the answer is saved either way.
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

/** What is still open, in the list and below it. */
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
