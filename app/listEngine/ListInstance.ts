import { getContextInfo } from "../core/context";
import { getId } from "../core/globalId";
import { type Batch, insertRows } from "../database";
import { ItemResultSubListInstance } from "../database/entities/itemResults";
import { getCountsSQL } from "./counts/recount";
import { createWithChildren } from "./creation/createWithChildren";

/** One run of a list template. */
export const ListInstance = {
  createWithChildren,
  getCountsSQL,

  /** Puts a list below the item that called for it. */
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
