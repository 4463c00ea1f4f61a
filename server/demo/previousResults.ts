import { idOf } from "../../app/core/uuid";
import { ItemResult, ItemTemplateSavedValue, ListInstance } from "../../app/database/entities";
import { COUNTED_SQL, WITH_FACTS } from "../../app/listEngine/counts/itemFacts";
import type { RowChanges } from "../data/rowChanges";
import { tableOf } from "../data/tables";
import { checklists } from "./content/checklists";
import { itemIdOf, templateIdOf, type Times } from "./location";
import type { Writer } from "./rows";

/** What people had recorded before the first day, under the ids that devices give to it. */
export function writePreviousResults(write: Writer, locationId: string, times: Times): void {
  for (const list of checklists)
    list.items.forEach(({ template, answer }, position) => {
      if (!template?.usePreviousResult || typeof answer !== "number") return;
      const itemTemplateParentId = itemIdOf(list, position);
      const itemTemplatePath = `${templateIdOf(list)}/${itemTemplateParentId}`;
      write(ItemTemplateSavedValue, {
        id: idOf("saved value", itemTemplatePath, locationId),
        itemTemplatePath,
        itemTemplateParentId,
        lastRecordedValue: answer,
        locationId,
        active: 1,
        ...times,
      });
    });
}

/** Open items of new lists that begin with the latest result. */
const READ_ITEMS = `SELECT item.*, saved.lastRecordedValue FROM ItemResult item
  JOIN ItemTemplate template ON template.id = item.itemTemplateId AND template.usePreviousResult = 1
  JOIN ItemTemplateSavedValue saved
    ON saved.itemTemplatePath = template.listId || '/' || template.parentId AND saved.active = 1
  WHERE item.completionTime IS NULL AND item.listInstanceId IN (SELECT value FROM json_each(?))`;

/** Lists that the server makes begin as those that a device makes. */
export function takeOverPreviousResults(changes: RowChanges, listIds: readonly string[], now: number): void {
  const { database } = changes;
  const items = database.query(READ_ITEMS, JSON.stringify(listIds));
  for (const { lastRecordedValue = null, ...item } of items)
    changes.update(tableOf(ItemResult), item, {
      resultDouble: lastRecordedValue,
      completionTime: now,
      systemRecorded: 1,
    });
  for (const id of new Set(items.map(({ listInstanceId }) => String(listInstanceId)))) {
    const list = database.find(tableOf(ListInstance), { id });
    const [counted] = database.query(`${WITH_FACTS} ${COUNTED_SQL}`, id);
    if (!list || !counted) continue;
    const { incomplete = null, onTime = null, unswept = null } = counted;
    changes.update(tableOf(ListInstance), list, {
      incompleteCount: incomplete,
      onTimeCount: onTime,
      unsweptCount: unswept,
    });
  }
}
