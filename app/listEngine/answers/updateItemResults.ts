import { toGlobalId } from "../../core/globalId";
import { FlowMetrics, logLists } from "../../core/logging";
import type { Connection } from "../../database";
import { ListType } from "../../database/entities/lists";
import { type CountsByList, getCountsSQL, type ListCounts } from "../counts/recount";
import { ITEM_TYPES } from "../itemTypes";
import { ITEM_TYPE_ACTION_RESPONSE } from "../logEvents";
import { submitListItems } from "../submission/submitListItems";
import { updateAutoCompleteItemResults } from "./autoComplete";
import { resolveItemResult, resolveListInstanceItemCounts } from "./payload";
import { readShownItem } from "./readShownItem";
import { saveChange, type SavedChange } from "./saveChange";
import type { ChangeContext, ChangedItem, ItemResultChange } from "./types";

/** Whether a log can be submitted: this happens by itself, with its last answer. */
const canAutoSubmit = (counts: ListCounts | undefined): boolean =>
  counts !== undefined && counts.completionTime === null && counts.blocked + counts.incomplete === 0;

/** Saves one answer without its consequences for other items. */
export async function updateItemResult(
  change: ItemResultChange,
  context: ChangeContext,
  connection: Connection,
) {
  const { data, counts } = await saveChange(change, context, connection);
  return { itemResult: resolveItemResult(data, counts, data.listTemplate) };
}

/** Whether the number of raised flags can change, by the answer itself or by an item that it shows or hides. */
const changesFlags = ({ data }: SavedChange): boolean =>
  data.itemTemplate.itemTemplateFlagConditionSetId !== null || data.dependent.shownIds.length > 0;

/** Measures the time until the row of a formula shows its new value. */
const beginResponse = (id: string, selectType: string | null): void =>
  FlowMetrics.begin(ITEM_TYPE_ACTION_RESPONSE, ({ itemResultId }) => itemResultId === id, logLists, {
    data: { type: ITEM_TYPES.FORMULA, selectType },
  });

/** Saves answers to items of one list in their order, each completely or not at all, and then their consequences. */
export async function updateItemResults(
  { itemResults }: { readonly itemResults: readonly ItemResultChange[] },
  context: ChangeContext,
  connection: Connection,
) {
  const saved: SavedChange[] = [];
  for (const change of itemResults)
    saved.push(await saveChange(change, context, connection, { isFollowed: true }));
  const [first] = saved;
  if (!first) throw new Error("There is no change to save");
  const { listInstanceId, listTemplate } = first.data;
  const isLog = listTemplate?.listType === ListType.Log;

  if (!isLog && saved.some(changesFlags))
    saved.push(...(await updateAutoCompleteItemResults(listInstanceId, context, connection)));

  let counts: CountsByList = Object.assign({}, ...saved.map((change) => change.counts));
  if (isLog && canAutoSubmit(counts[listInstanceId])) {
    await submitListItems({ listInstanceId: toGlobalId("ListInstance", listInstanceId) }, context);
    counts = { ...counts, [listInstanceId]: (await getCountsSQL(listInstanceId)) ?? undefined };
  }
  const shownIds = new Set(saved.flatMap(({ data }) => data.dependent.shownIds));
  const changed: ChangedItem[] = saved.map(({ data }) => data);
  for (const id of shownIds) changed.push(await readShownItem(connection, id));
  const formulas = saved.at(-1)?.data.dependent.formulas ?? [];
  changed.push(...formulas);
  for (const { id, formulaOutputFormat } of formulas)
    beginResponse(toGlobalId("ItemResult", id), formulaOutputFormat);
  return {
    itemResults: changed.map((item) => resolveItemResult(item, counts, listTemplate)),
    listInstanceItemCounts: resolveListInstanceItemCounts(listInstanceId, counts),
  };
}
