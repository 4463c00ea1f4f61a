import { nowInSeconds } from "../../core/time";
import { dbManager, type SqlRow } from "../../database";
import { ItemType } from "../../database/entities/itemTemplates";
import { ListType } from "../../database/entities/lists";
import {
  followCorrectiveActions,
  settleSubmittedActions,
} from "../correctiveActions/followCorrectiveActions";
import { enqueueMutation } from "../enqueueMutation";
import { isGoneSql } from "../isGoneSql";
import { updateAutoCompleteItemResults } from "./autoComplete";
import { followReceived, type FollowingRows, readItemsOfList } from "./dependentItems";
import { followFlags } from "./followFlags";

/**
 * Selects, from the given lists, those in use that have something which follows from answers. Answers can come before the
 * row that says when their list was begun, and their flags before both.
 */
const READ_LISTS = `SELECT list.id, template.listType IS '${ListType.Log}' AS isLog
  FROM ListInstance list JOIN ListTemplate template ON template.id = list.listId
  WHERE list.id IN (SELECT value FROM json_each(?)) AND list.completionTime IS NULL AND NOT ${isGoneSql("list")}
    AND (list.startTime IS NOT NULL OR EXISTS (SELECT 1 FROM ItemResult item
      LEFT JOIN ItemResultHasItemFlag flag ON flag.itemResultId = item.id AND flag.active = 1
      WHERE item.listInstanceId = list.id AND item.active = 1
        AND (flag.id IS NOT NULL OR item.completionTime IS NOT NULL AND item.personId IS NOT NULL)))
    AND EXISTS (SELECT 1 FROM ItemResult item JOIN ItemTemplate itemTemplate ON itemTemplate.id = item.itemTemplateId
      WHERE item.listInstanceId = list.id AND item.active = 1 AND (itemTemplate.type = ${ItemType.Formula}
        OR itemTemplate.itemTemplateFlagConditionSetId IS NOT NULL
        OR itemTemplate.itemTemplateAutoCompleteConditionId IS NOT NULL
        OR itemTemplate.parentId IN (SELECT displayItemTemplateParentId FROM ItemTemplateConditionalDisplay WHERE active = 1)
        OR itemTemplate.parentId IN (SELECT entityId FROM RuleHasEntity WHERE entityType = 0 AND active = 1)))`;

/** Selects, from the given lists, submitted ones where a corrective action was withdrawn or is open. */
const READ_SUBMITTED = `SELECT list.id FROM ListInstance list
  WHERE list.id IN (SELECT value FROM json_each(?)) AND list.completionTime IS NOT NULL AND NOT ${isGoneSql("list")}
    AND EXISTS (SELECT 1 FROM ItemResult item JOIN ItemResultSubListInstance link ON link.itemResultId = item.id
      JOIN ListInstance raised ON raised.id = link.listInstanceId AND raised.completionTime IS NULL
      WHERE item.listInstanceId = list.id AND link.ruleActionId IS NOT NULL)`;

const READ_LATEST = `SELECT max(updateTime) AS time FROM ItemResult WHERE listInstanceId = ? AND active = 1`;

interface ListInUse {
  readonly id: string;
  readonly isLog: number;
}

/** In logs, answers change no other items: only their own flags and corrective actions follow. */
async function followIn({ id: listInstanceId, isLog }: ListInUse): Promise<void> {
  const { write } = dbManager.connections;
  const { latest, ...received } = await write.readTogether<FollowingRows & { latest: SqlRow }>({
    ...readItemsOfList(listInstanceId),
    latest: [READ_LATEST, [listInstanceId]],
  });
  // The time of the latest answer, which is the same on all devices. With their own times, devices would send each
  // other one more change.
  const receivedTime = Number(latest[0]?.time ?? nowInSeconds());
  if (!isLog) await write.executeSql(followReceived(received, receivedTime));
  await followFlags(write, listInstanceId, receivedTime);
  if (!isLog) await updateAutoCompleteItemResults(listInstanceId, { personId: null, receivedTime }, write);
  await followCorrectiveActions(write, listInstanceId, receivedTime);
}

const followInSubmitted = (listInstanceId: string): Promise<void> =>
  settleSubmittedActions(dbManager.connections.write, listInstanceId);

const findLists = (listInstanceIds: readonly string[]) => {
  const ids = JSON.stringify([...new Set(listInstanceIds)]);
  return dbManager.connections.read.readTogether<{ lists: ListInUse; submitted: SqlRow }>({
    lists: [READ_LISTS, [ids]],
    submitted: [READ_SUBMITTED, [ids]],
  });
};

/**
 * Makes sure of all that follows from the answers of lists that are about to be submitted: some may have come just now,
 * or before the application ended. To be called in the queue of mutations.
 */
export async function followBeforeSubmission(listInstanceIds: readonly string[]): Promise<void> {
  for (const list of (await findLists(listInstanceIds)).lists) await followIn(list);
}

/**
 * Works out all that follows from answers again after some have come from other devices. Each device did so with the
 * answers that it knew; now they all come to the same. To be called before the lists are counted.
 */
export async function followReceivedAnswers(listInstanceIds: readonly string[]): Promise<void> {
  const { lists, submitted } = await findLists(listInstanceIds);
  // One by one in the queue of mutations, so that answers given meanwhile come in between.
  for (const list of lists) await enqueueMutation(followIn, list);
  for (const { id } of submitted) await enqueueMutation(followInSubmitted, String(id));
}
