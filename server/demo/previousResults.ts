import { idOf } from "../../app/core/uuid";
import { ItemResult, ItemTemplateSavedValue, ListInstance } from "../../app/database/entities";
import { COUNTED_SQL, WITH_FACTS } from "../../app/listEngine/counts/itemFacts";
import type { LocationDatabase } from "../data/locationDatabase";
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

/**
 * Items that begin with the latest result, in new lists and in those that nobody sees yet, as far as they lack it. One that
 * was forgotten since is open again. CROSS JOIN keeps SQLite from going through all items at each request.
 */
const READ_OUTDATED = `SELECT item.*, list.displayTime, saved.id IS NOT NULL AS isSaved, saved.lastRecordedValue
  FROM ItemTemplate template
  CROSS JOIN ListInstance list ON list.listId = template.listId AND list.completionTime IS NULL
  CROSS JOIN ItemResult item ON item.listInstanceId = list.id AND item.itemTemplateId = template.id
    AND (item.completionTime IS NULL OR item.systemRecorded = 1)
  LEFT JOIN ItemTemplateSavedValue saved ON saved.active = 1 AND saved.id = (
    SELECT id FROM ItemTemplateSavedValue WHERE itemTemplatePath = template.listId || '/' || template.parentId
    ORDER BY updateTime DESC, active DESC LIMIT 1)
  WHERE template.usePreviousResult = 1 AND list.createPersonId IS NULL
    AND (list.id IN (SELECT value FROM json_each(?))
      OR list.displayTime > max(?, coalesce((SELECT max(earlyListsTime) FROM Location), 0)))
    AND (item.resultDouble IS NOT saved.lastRecordedValue
      OR (item.completionTime IS NOT NULL) <> (saved.id IS NOT NULL))`;

export const findOutdated = (database: LocationDatabase, newListIds: readonly string[], now: number) =>
  database.query(READ_OUTDATED, JSON.stringify(newListIds), now);

/** Lists that the server makes begin as those that a device makes when they appear. */
export function takeOverPreviousResults(
  changes: RowChanges,
  newListIds: readonly string[],
  now: number,
): void {
  const { database } = changes;
  const items = findOutdated(database, newListIds, now);
  for (const { displayTime, isSaved, lastRecordedValue = null, ...item } of items)
    changes.update(tableOf(ItemResult), item, {
      resultDouble: lastRecordedValue,
      completionTime: isSaved ? Math.max(now, Number(displayTime)) : null,
      systemRecorded: isSaved ? 1 : null,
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
