import { nowInSeconds } from "../../core/time";
import { dbManager, type SqlRow } from "../../database";
import { ItemType } from "../../database/entities/itemTemplates";
import { ListType } from "../../database/entities/lists";
import { enqueueMutation } from "../enqueueMutation";
import { followReceived, type FollowingRows, readItemsOfList } from "./dependentItems";

/** Of the given lists, those in use that have formulas or items shown under conditions. */
const READ_LISTS = `SELECT list.id FROM ListInstance list JOIN ListTemplate template ON template.id = list.listId
  WHERE list.id IN (SELECT value FROM json_each(?)) AND list.startTime IS NOT NULL AND list.completionTime IS NULL
    AND coalesce(template.listType, '') <> '${ListType.Log}'
    AND EXISTS (SELECT 1 FROM ItemResult item JOIN ItemTemplate itemTemplate ON itemTemplate.id = item.itemTemplateId
      WHERE item.listInstanceId = list.id AND item.active = 1 AND (itemTemplate.type = ${ItemType.Formula}
        OR itemTemplate.parentId IN (SELECT displayItemTemplateParentId FROM ItemTemplateConditionalDisplay WHERE active = 1)))`;

const READ_LATEST = `SELECT max(updateTime) AS time FROM ItemResult WHERE listInstanceId = ? AND active = 1`;

async function followIn(listInstanceId: string): Promise<void> {
  const { write } = dbManager.connections;
  const { latest, ...received } = await write.readTogether<FollowingRows & { latest: SqlRow }>({
    ...readItemsOfList(listInstanceId),
    latest: [READ_LATEST, [listInstanceId]],
  });
  // The time of the latest answer: rows that differed by the device's own time would go back and forth once more.
  const time = Number(latest[0]?.time ?? nowInSeconds());
  await write.executeSql(followReceived(received, time));
}

/**
 * Two devices that answered different items of a list each made of it what they knew. Once they know of both answers,
 * they come to the same. Call it before the lists are counted.
 */
export async function followReceivedAnswers(listInstanceIds: readonly string[]): Promise<void> {
  const lists = await dbManager.runReadQuery(READ_LISTS, [JSON.stringify([...new Set(listInstanceIds)])]);
  // Between two answers that somebody gives meanwhile.
  for (const { id } of lists) await enqueueMutation(followIn, String(id));
}
