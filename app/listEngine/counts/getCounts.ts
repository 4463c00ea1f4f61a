/*
 * Turns items into the facts by which they are counted, from two sources: a list that a screen has
 * queried, and rows of the database. Both end in `countItems`, so the categories mean the same for
 * either. The stored variant reads many lists with one query and then splits the rows by list.
 */
import { toGlobalId } from "../../core/globalId";
import { groupBy } from "../../core/records/groupBy";
import { dbManager, type SqlRow } from "../../database";
import { checkIsReadOnlyType, isItemHidden } from "../items/itemChecks";
import { getRules } from "../items/rules";
import type { RuledItem } from "../items/types";
import { countItems, type ItemCounts, type ItemFacts } from "./categories";
import { itemFactsSql } from "./itemFacts";

/** The fields of a queried list by which its items are counted. */
interface CountableList {
  /**
   * Without a deadline no item is late.
   */
  readonly deadlineTimestamp?: number | null;
  readonly itemResults?: readonly (CountableItem | null | undefined)[] | null;
}

/**
 * Fields that a query left out count as false.
 */
interface CountableItem extends RuledItem {
  readonly isDisplayed?: boolean | null;
  readonly isSwept?: boolean | null;
  readonly itemTemplate?: (RuledItem["itemTemplate"] & { readonly isRequired?: boolean | null }) | null;
}

/** Counts the items of a list as a screen has queried it. */
export const getCounts = ({ deadlineTimestamp, itemResults }: CountableList): ItemCounts =>
  countItems(
    // An item without a template is neither shown nor answered.
    (itemResults ?? []).flatMap((item): ItemFacts | [] => {
      if (!item?.itemTemplate) return [];
      const { id, completionTimestamp, itemTemplate } = item;
      // A read-only item is not asked, so it is counted as ignored and read-only and nowhere else.
      const isReadOnly = checkIsReadOnlyType(item);
      // Late means after the deadline: with a deadline of 100, completion at 100 is on time and at
      // 101 late.
      return {
        id,
        isReadOnly,
        isAsked: !isItemHidden(item) && !isReadOnly,
        isComplete: completionTimestamp != null,
        isLate:
          completionTimestamp != null && deadlineTimestamp != null && completionTimestamp > deadlineTimestamp,
        isSwept: Boolean(item.isSwept),
        isRequired: Boolean(itemTemplate.isRequired),
        isBlocked: getRules(item).isBlocked,
      };
    }),
  );

/**
 * The comparison with 1 makes a null from the query false.
 */
const factsOf = (row: SqlRow): ItemFacts => ({
  id: toGlobalId("ItemResult", String(row.id)),
  isAsked: row.isAsked === 1,
  isReadOnly: row.isReadOnly === 1,
  isComplete: row.isComplete === 1,
  isLate: row.isLate === 1,
  isSwept: row.isSwept === 1,
  isRequired: row.isRequired === 1,
  isBlocked: row.isBlocked === 1,
});

/** Counts the items of lists in the database. */
export async function countStoredItems(
  listInstanceIds: readonly string[],
): Promise<ReadonlyMap<string, ItemCounts>> {
  // The ids travel as one JSON parameter, so the statement is the same for any number of lists.
  const rows = await dbManager.runReadQuery(itemFactsSql("SELECT value FROM json_each(?)"), [
    JSON.stringify(listInstanceIds),
  ]);
  const byList = groupBy(rows, ({ listInstanceId }) => String(listInstanceId));
  // Goes through the ids asked for, not the rows, so a list without items gets zero counts instead
  // of being absent.
  return new Map(listInstanceIds.map((id) => [id, countItems((byList.get(id) ?? []).map(factsOf))]));
}
