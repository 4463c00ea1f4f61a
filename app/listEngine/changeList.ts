import type { Connection, RowOf } from "../database";
import type { ListInstance } from "../database/entities/lists";
import { refuseGoneList, refuseSubmittedList } from "./closedLists";
import { countLists, getDescendantListInstanceIds } from "./counts/recount";

/**
 * What the changes leave out stays as it is. The lists below, such as sections, are due and expire with the list,
 * apart from those that have times of their own, or were submitted.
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
  const below = await getDescendantListInstanceIds(listInstanceId);
  await lists.updateWhere({ changes, where: { id: listInstanceId } });
  for (const time of ["deadline", "expireTime"] as const) {
    const [earlier, later] = [before?.[time] ?? null, changes[time]];
    if (later === undefined || later === earlier) continue;
    await lists.updateWhere({
      changes: { [time]: later },
      where: { id: { in: below }, [time]: earlier, completionTime: null },
    });
  }
  // Which answers were late follows from the deadline.
  lists.append(countLists([...below, listInstanceId], null));
  await lists.save();
}
