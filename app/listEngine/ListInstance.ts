/*
 * Gathers the operations on a stored list under one object: creating it with its children,
 * recounting it and its relatives, reading its counts and linking it to an item. Reading counts is
 * asynchronous, while linking returns a Batch to the caller instead of awaiting a write.
 */
import { getContextInfo } from "../core/context";
import { getId } from "../core/globalId";
import { type Batch, takeUpRows } from "../database";
import { ItemResultSubListInstance } from "../database/entities/itemResults";
import type { Origin } from "./correctiveActions/types";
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
    // Null, undefined and an empty id all end here, so no counting starts without a list.
    if (!listInstanceId) return null;
    // A list that has no entry in the returned map yields null, which differs from counts of zero.
    return (await countStoredItems([listInstanceId])).get(listInstanceId) ?? null;
  },

  /** Links a list to the item that called for it. */
  attachToItemResult(
    {
      ruleActionId = null,
      ...link
    }: {
      readonly id?: string;
      readonly listInstanceId: string;
      readonly itemResultId: string;
      readonly ruleActionId?: string | null;
    },
    { time, personId }: Partial<Origin> = {},
  ): Batch {
    const context = getContextInfo();
    // An omitted personId falls back to the person in the context, while an explicit null stays
    // null.
    return takeUpRows(ItemResultSubListInstance, [
      {
        ...link,
        ruleActionId,
        locationId: context.locationId,
        createdPersonId: personId === undefined ? getId(context.personId) : personId,
        createTime: time,
        updateTime: time,
      },
    ]);
  },
};
