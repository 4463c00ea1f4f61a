import type { Connection } from "../database";
import { refuseSubmittedList } from "./closedLists";
import { countLists, getAncestorListInstanceIds } from "./counts/recount";

/** Takes a list away with all below it. A corrective action that is gone holds up nothing above it any more. */
export async function deleteList(connection: Connection, listInstanceId: string): Promise<void> {
  await refuseSubmittedList(connection, listInstanceId);
  const lists = connection.getRepository("ListInstance");
  await lists.deleteWithChildren(listInstanceId);
  lists.append(countLists(await getAncestorListInstanceIds(listInstanceId), null));
  await lists.save();
}
