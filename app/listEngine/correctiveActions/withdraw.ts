import { type Batch, dbManager, updateRow, updateRows } from "../../database";
import { ItemResultSubListInstance } from "../../database/entities/itemResults";
import { ListInstance } from "../../database/entities/lists";
import { currentSubListSql } from "../counts/itemFacts";
import { JOIN_LIST_BELOW } from "../counts/listTree";
import { countLists, getDescendantListInstanceIds } from "../counts/recount";
import { isKept, isOpen, raisedListsSql } from "./raisedLists";
import type { RaisedListRow } from "./types";

/** Takes a corrective action back, with the lists below it. */
export async function withdraw({ id, linkId }: RaisedListRow, time?: number): Promise<Batch> {
  const lists = dbManager.connections.write.getRepository("ListInstance");
  await lists.deleteWithChildren(id, time);
  return [...updateRow(ItemResultSubListInstance, { id: linkId, active: 0 }), ...lists.getQueries()];
}

/** Selects a corrective action and the lists below it, without sections that were started over. */
const READ_TREE = `WITH RECURSIVE down(id) AS (
    SELECT ?
    UNION SELECT link.listInstanceId FROM down JOIN ItemResult item ON item.listInstanceId = down.id
    JOIN ItemResultSubListInstance link ON link.itemResultId = item.id AND link.active = 1 ${JOIN_LIST_BELOW}
    WHERE link.ruleActionId IS NOT NULL OR link.listInstanceId = ${currentSubListSql("item")})
  SELECT id FROM down`;

/** Undoes that. Marks from a section above may have gone meanwhile, so the lists are counted again. */
export async function restore({ id, linkId }: RaisedListRow, updateTime: number): Promise<Batch> {
  const lists = await dbManager.runReadQuery<{ id: string }>(READ_TREE, [id]);
  return [
    ...updateRow(ItemResultSubListInstance, { id: linkId, active: 1 }),
    ...updateRows(ListInstance, lists, { active: 1, updateTime }, "completionTime IS NULL"),
    ...countLists([...(await getDescendantListInstanceIds(id)), id], null),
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
