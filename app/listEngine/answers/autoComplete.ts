import { toGlobalId } from "../../core/globalId";
import { nowInSeconds } from "../../core/time";
import { type Connection, dbManager } from "../../database";
import { compare } from "../operators";
import { saveChange, type SavedChange } from "./saveChange";
import type { ChangeContext } from "./types";

/** An item that is answered by the number of flags which the other answers of its list have raised. */
interface AutoCompleteItem {
  readonly itemResultId: string;
  readonly itemResultValue: number | null;
  readonly isMarkedNA: number | null;
  readonly itemFlagParentId: string;
  readonly operator: string;
  readonly numberOfFlags: number;
  /** The answer if the comparison is true. */
  readonly resultDouble: number;
}

const READ_ITEMS = `SELECT item.id AS itemResultId, item.resultDouble AS itemResultValue, item.isMarkedNA,
    condition.itemFlagParentId, condition.operator, condition.numberOfFlags, condition.resultDouble
  FROM ItemResult item JOIN ItemTemplate template ON template.id = item.itemTemplateId
  JOIN ItemTemplateAutoCompleteCondition condition ON condition.id = template.itemTemplateAutoCompleteConditionId
  WHERE item.listInstanceId = ? AND item.active = 1 ORDER BY item.sortOrder`;

/** Counts the shown items whose answers can raise the flag. Which items are shown is up to date at this point. */
const COUNT_SOURCES = `SELECT count(*) AS sources, count(item.completionTime) AS completed
  FROM ItemResult item JOIN ItemTemplate template ON template.id = item.itemTemplateId
  WHERE item.listInstanceId = ? AND item.active = 1 AND coalesce(item.isDisplayed, 1) <> 0
    AND template.itemTemplateFlagConditionSetId IN (
      SELECT condition.itemTemplateFlagConditionSetId FROM ItemTemplateFlagCondition condition
      JOIN ItemTemplateFlagConditionHasItemFlag raises ON raises.itemTemplateFlagConditionId = condition.id
      WHERE raises.itemFlagParentId = ?)`;

const COUNT_FLAGS = `SELECT count(*) AS flags FROM ItemResult item
  JOIN ItemResultHasItemFlag raised ON raised.itemResultId = item.id AND raised.active = 1
  JOIN ItemFlag flag ON flag.id = raised.itemFlagId
  WHERE item.listInstanceId = ? AND item.active = 1 AND flag.parentId = ?`;

/** The answer that follows from the flags, or null as long as it is open. */
async function answerFromFlags(listInstanceId: string, item: AutoCompleteItem): Promise<number | null> {
  const params = [listInstanceId, item.itemFlagParentId];
  const counts = await dbManager.connections.read.readTogether<{
    ofSources: { readonly sources: number; readonly completed: number };
    ofFlags: { readonly flags: number };
  }>({ ofSources: [COUNT_SOURCES, params], ofFlags: [COUNT_FLAGS, params] });
  const { sources, completed } = counts.ofSources[0] ?? { sources: 0, completed: 0 };
  if (completed === 0) return null;
  const { flags } = counts.ofFlags[0] ?? { flags: 0 };
  const isMet = compare(flags, item.operator, item.numberOfFlags);
  // Further answers can only raise more flags, so "more than" can be true before all are there.
  const isSettled = isMet && ["GREATER_THAN", "GREATER_THAN_OR_EQUAL_TO"].includes(item.operator);
  if (completed < sources && !isSettled) return null;
  return isMet ? item.resultDouble : item.resultDouble === 0 ? 1 : 0;
}

/**
 * Answers the items that follow from flags, or clears them. Such an answer can itself raise a flag, so after each
 * change the remaining items are looked at again.
 */
export async function updateAutoCompleteItemResults(
  listInstanceId: string,
  context: ChangeContext,
  connection: Connection,
): Promise<readonly SavedChange[]> {
  const written: SavedChange[] = [];
  const items = await dbManager.runReadQuery<AutoCompleteItem>(READ_ITEMS, [listInstanceId]);
  // Somebody may have marked such an item as not applicable. Only a new answer changes that, not its arrival elsewhere.
  let candidates = items.filter(({ isMarkedNA }) => context.receivedTime === undefined || isMarkedNA !== 1);
  for (let isAgain = true; isAgain && candidates.length > 0;) {
    isAgain = false;
    const unchanged: AutoCompleteItem[] = [];
    for (const item of candidates) {
      const resultDouble = await answerFromFlags(listInstanceId, item);
      if (resultDouble === item.itemResultValue) {
        unchanged.push(item);
        continue;
      }
      const itemResultId = toGlobalId("ItemResult", item.itemResultId);
      const itemCompletionTimestamp = resultDouble === null ? null : (context.receivedTime ?? nowInSeconds());
      const change = { itemResultId, isMarkedNA: false, resultDouble, itemCompletionTimestamp };
      const saved = await saveChange(change, context, connection, { isFollowed: true });
      written.push(saved);
      isAgain ||= saved.data.itemTemplate.itemTemplateFlagConditionSetId !== null;
    }
    candidates = unchanged;
  }
  return written;
}
