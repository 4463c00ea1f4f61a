import type { Connection } from "../../database";
import { withCapturedFiles } from "../../database/withCapturedFiles";
import type { RaisedList } from "../correctiveActions/types";
import { type CountsByList, type ListCounts, saveAndCount } from "../counts/recount";
import { getQueryData } from "./getQueryData";
import type { AnswerTable } from "./readItemState";
import type { ChangeContext, ItemResultChange, ItemResultQueryData } from "./types";

export interface SavedChange {
  readonly data: ItemResultQueryData;
  readonly counts: CountsByList;
}

/** Adds the counts of a corrective action that this change has opened, as they are known only now. */
function withCounts(raised: RaisedList, counts: ListCounts | undefined): RaisedList {
  if (!counts) return raised;
  const { late, onTime, incomplete } = counts;
  return { ...raised, lateCount: late, onTimeCount: onTime, incompleteCount: incomplete };
}

interface Options {
  readonly tableName?: AnswerTable;
  /** Whether formulas and conditional items of the list follow from the answer. */
  readonly isFollowed?: boolean;
}

/**
 * Writes a change in one transaction: the answer, the one that it replaces, all consequences, the new counts of the
 * lists above, and the marks.
 */
export const saveChange = (
  change: ItemResultChange,
  context: ChangeContext,
  connection: Connection,
  { tableName = "ItemResult", isFollowed = false }: Options = {},
): Promise<SavedChange> =>
  withCapturedFiles(connection, context, async (keep, files) => {
    const data = await getQueryData(change, context, connection, { tableName, isFollowed, keep });
    const { correctiveActionList: raised, listInstanceId, listsToCount, updateTime: time } = data;
    const counts = await saveAndCount(
      connection,
      [...files.getQueries(), ...data.query],
      listsToCount,
      context.receivedTime === undefined ? { personId: context.personId, time } : null,
      [listInstanceId, ...(raised ? [raised.id] : [])],
    );
    const correctiveActionList = raised && withCounts(raised, counts[raised.id]);
    return { data: { ...data, correctiveActionList }, counts };
  });
