import { getContextInfo } from "../core/context";
import { getId } from "../core/globalId";
import { ItemResultSubListInstance as LinkTable } from "../database/entities/itemResults";
import { ListInstance as ListInstanceTable } from "../database/entities/lists";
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
import { createModel, type CreatingBatch } from "./model";

export const ItemResultSubListInstance = createModel(LinkTable);

/** One run of a list template. */
export const ListInstance = {
  ...createModel(ListInstanceTable),
  createWithChildren,
  getCountsSQL,
  getAncestorListInstanceIds,
  getDescendantListInstanceIds,
  rollUpListData,
  updateScoresForTree,

  /** Which items stand where, by global id. */
  async getCounts({
    listInstanceId,
  }: {
    readonly listInstanceId: string | null | undefined;
  }): Promise<ItemCounts | null> {
    if (!listInstanceId) return null;
    return (await countStoredItems([listInstanceId])).get(listInstanceId) ?? null;
  },

  /** Puts a list below the item that called for it. */
  attachToItemResult({
    listInstanceId,
    itemResultId,
    ruleActionId = null,
  }: {
    readonly listInstanceId: string;
    readonly itemResultId: string;
    readonly ruleActionId?: string | null;
  }): CreatingBatch {
    const { locationId, personId } = getContextInfo();
    return ItemResultSubListInstance.create({
      listInstanceId,
      itemResultId,
      ruleActionId,
      locationId,
      createdPersonId: getId(personId),
    });
  },
};
