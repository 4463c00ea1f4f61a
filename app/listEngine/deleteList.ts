import type { Connection } from "../database";
import { refuseSubmittedList } from "./closedLists";
import { countLists, getAncestorListInstanceIds } from "./counts/recount";

/** Deletes a list with all lists below it. A deleted corrective action no longer blocks the list above it. */
export async function deleteList(connection: Connection, listInstanceId: string): Promise<void> {
  await refuseSubmittedList(connection, listInstanceId);
  const lists = connection.getRepository("ListInstance");
  await lists.deleteWithChildren(listInstanceId);
  lists.append(countLists(await getAncestorListInstanceIds(listInstanceId), null));
  await lists.save();
}
