import { type Batch, dbManager, updateRow, updateRows } from "../../database";
import { ItemResultSubListInstance } from "../../database/entities/itemResults";
import { ListInstance } from "../../database/entities/lists";
import { getDescendantListInstanceIds } from "../counts/recount";
import { isKept, isOpen, raisedListsSql } from "./raisedLists";
import type { RaisedListRow } from "./types";

/** Takes a corrective action back, with the lists below it. */
export async function withdraw({ id, linkId }: RaisedListRow, time?: number): Promise<Batch> {
  const lists = dbManager.connections.write.getRepository("ListInstance");
  await lists.deleteWithChildren(id, time);
  return [...updateRow(ItemResultSubListInstance, { id: linkId, active: 0 }), ...lists.getQueries()];
}

/** Undoes that, when somebody had begun the action and the withdrawing device had not heard of it. */
export async function restore({ id, linkId }: RaisedListRow, updateTime: number): Promise<Batch> {
  const lists = [id, ...(await getDescendantListInstanceIds(id))].map((listId) => ({ id: listId }));
  return [
    ...updateRow(ItemResultSubListInstance, { id: linkId, active: 1 }),
    ...updateRows(ListInstance, lists, { active: 1, updateTime }, "completionTime IS NULL"),
  ];
}

/** Takes back the corrective actions of these items, as if each of them was cleared by itself. */
export async function withdrawCorrectiveActions(itemResultIds: readonly string[]): Promise<Batch> {
  const raised = await dbManager.runReadQuery<RaisedListRow>(
    raisedListsSql("SELECT value FROM json_each(?)"),
    [JSON.stringify(itemResultIds)],
  );
  const open = raised.filter((list) => isOpen(list) && !isKept(list));
  return (await Promise.all(open.map((list) => withdraw(list)))).flat();
}
