import { getContextInfo } from "../core/context";
import { getId } from "../core/globalId";
import { type Batch, insertRows } from "../database";
import { ItemResultSubListInstance } from "../database/entities/itemResults";
import type { ItemCounts } from "./counts/categories";
import { countStoredItems } from "./counts/getCounts";
import {
  getAncestorListInstanceIds,
  getCountsSQL,
  getDescendantListInstanceIds,
  rollUpListData,
  updateScoresForTree,
} from "./counts/recount";
import { createWithChildren } from "./creation/createWithChildren";

export const ListInstance = {
  createWithChildren,
  getCountsSQL,
  getAncestorListInstanceIds,
  getDescendantListInstanceIds,
  rollUpListData,
  updateScoresForTree,

  /** Which items of a list are open, blocked, submitted and so on, by global id. */
  async getCounts({
    listInstanceId,
  }: {
    readonly listInstanceId: string | null | undefined;
  }): Promise<ItemCounts | null> {
    if (!listInstanceId) return null;
    return (await countStoredItems([listInstanceId])).get(listInstanceId) ?? null;
  },

  /** Links a list to the item that called for it. */
  attachToItemResult({
    listInstanceId,
    itemResultId,
    ruleActionId = null,
  }: {
    readonly listInstanceId: string;
    readonly itemResultId: string;
    readonly ruleActionId?: string | null;
  }): Batch {
    const { locationId, personId } = getContextInfo();
    const link = { listInstanceId, itemResultId, ruleActionId, locationId, createdPersonId: getId(personId) };
    return insertRows(ItemResultSubListInstance, [link]);
  },
};
