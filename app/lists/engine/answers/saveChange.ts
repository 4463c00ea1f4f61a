import type { Connection } from "../../../database";
import { type CountsByList, saveAndCount } from "../counts/recount";
import { getQueryData } from "./getQueryData";
import type { ChangeContext, ItemResultChange, ItemResultQueryData } from "./types";

export interface SavedChange {
  readonly data: ItemResultQueryData;
  readonly counts: CountsByList;
}

/** The answer, what it replaces, the new counts of the lists above it and all marks are one transaction. */
export async function saveChange(
  change: ItemResultChange,
  context: ChangeContext,
  connection: Connection,
): Promise<SavedChange> {
  const data = await getQueryData(change, context, connection);
  const counts = await saveAndCount(connection, data.query, data.listsToCount, {
    personId: context.personId,
    time: data.updateTime,
  });
  return { data, counts };
}
