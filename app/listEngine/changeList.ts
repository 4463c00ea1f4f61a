import { nowInSeconds } from "../core/time";
import { type Connection, type RowOf, updateRow } from "../database";
import { type ListInstance, ListTemplate } from "../database/entities/lists";
import { refuseGoneList, refuseSubmittedList } from "./closedLists";
import { countLists, getDescendantListInstanceIds } from "./counts/recount";

/**
 * Changes a list's title, times or person. Fields that are missing stay as they are. Lists below it get the same
 * deadline and expiry, unless they have their own or were submitted.
 */
export async function changeList(
  connection: Connection,
  listInstanceId: string,
  changes: Partial<RowOf<typeof ListInstance>>,
): Promise<void> {
  await refuseGoneList(connection, listInstanceId);
  await refuseSubmittedList(connection, listInstanceId);
  const lists = connection.getRepository("ListInstance");
  const before = await lists.findOne({ where: { id: listInstanceId } });
  // The next answer may bring back a corrective action that was taken back.
  const below = await getDescendantListInstanceIds(listInstanceId, { withWithdrawn: true });
  await lists.updateWhere({ changes, where: { id: listInstanceId } });
  for (const time of ["deadline", "expireTime"] as const) {
    const [earlier, later] = [before?.[time] ?? null, changes[time]];
    if (later === undefined || later === earlier) continue;
    await lists.updateWhere({
      changes: { [time]: later },
      where: { id: { in: below }, [time]: earlier, completionTime: null },
    });
  }
  if (changes.instanceTitle) {
    const own = { id: before?.listId ?? "", adHoc: 1 };
    // A list made without a template has one of its own, which gets the same title.
    if (await connection.getRepository("ListTemplate").exists(own))
      lists.append(
        updateRow(ListTemplate, { id: own.id, title: changes.instanceTitle, updateTime: nowInSeconds() }),
      );
  }
  // Counted again, since a new deadline changes which answers were late.
  lists.append(countLists([...below, listInstanceId], null));
  await lists.save();
}
