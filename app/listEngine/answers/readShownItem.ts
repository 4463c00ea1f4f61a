/*
 * Turns the stored state of one item into the shape that screens get, for an item that an answer
 * elsewhere in its list has shown or hidden. The state is read first; photos, flags and the N/A
 * mark are then worked out from it.
 */
import type { Connection } from "../../database";
import { ItemType } from "../../database/entities/itemTemplates";
import type { RaisedFlag } from "../../database/repositories/ItemFlagRepository";
import type { ActiveResultFlag } from "../../database/repositories/ItemResultHasItemFlagRepository";
import { isPresent } from "../correctiveActions/raisedLists";
import { hasAnswer } from "./answer";
import { readPhotos } from "./photos";
import { splitPhotos } from "./photosBeside";
import { readItemState } from "./readItemState";
import type { ChangedItem } from "./types";

/**
 * Both tables have an id, so the flag's own comes back as `flagId`, while `id` stays that of the
 * raised row.
 */
const READ_FLAGS = `SELECT raised.id, raised.conditionStatus, flag.id AS flagId, flag.symbol, flag.name,
    flag.textColor AS color
  FROM ItemResultHasItemFlag raised JOIN ItemFlag flag ON flag.id = raised.itemFlagId
  WHERE raised.itemResultId = ? AND raised.active = 1`;

async function readFlags(connection: Connection, itemResultId: string): Promise<readonly ActiveResultFlag[]> {
  const rows = await connection.runQuery<RaisedFlag & { readonly flagId: string }>(READ_FLAGS, [
    itemResultId,
  ]);
  return rows.map(({ id, conditionStatus, flagId, ...flag }) => ({
    id,
    conditionStatus,
    itemFlag: { ...flag, id: flagId, conditionStatus },
  }));
}

/** The whole item as it is stored, since screens take over every field that they get. */
export async function readShownItem(connection: Connection, id: string) {
  const state = await readItemState(connection, "ItemResult", id);
  const { item, itemTemplate, auditCount, correctiveActions, person, peripheralId, peripheralType } = state;
  const { values, photos } = await splitPhotos(connection, state);
  // Values without a result id drop out: "a", null, "b" give ["a", "b"].
  const resultIds = values.flatMap(({ resultId }) => resultId ?? []);
  const answer = { ...item, resultIds, isMarkedNA: item.isMarkedNA === 1 };
  // A stored N/A mark of 1 or 0 decides by itself. With null, an item counts as N/A if it was
  // completed without an answer: completion time 100 and no answer give true, no completion time
  // gives false. Photo items load their files by result id, while other types take the photos
  // split off from their values.
  return {
    id,
    listInstanceId: item.listInstanceId,
    updateTime: item.updateTime ?? 0,
    isDisplayed: item.isDisplayed,
    completionTime: item.completionTime,
    systemRecorded: Boolean(item.systemRecorded),
    resultDouble: item.resultDouble,
    resultText: item.resultText,
    isMarkedNA:
      item.isMarkedNA === null ? item.completionTime !== null && !hasAnswer(answer) : answer.isMarkedNA,
    resultIdFromGlobal: item.resultId,
    resultIdsFromGlobal: resultIds.length > 0 ? resultIds : null,
    resultCompanyFiles:
      itemTemplate.type === ItemType.Photo ? await readPhotos(connection, resultIds) : photos,
    peripheralId,
    peripheralType,
    itemResultHasItemFlags: itemTemplate.itemTemplateFlagConditionSetId
      ? await readFlags(connection, id)
      : [],
    person,
    itemTemplate,
    auditCount,
    correctiveActionList: correctiveActions.find(isPresent) ?? null,
  } satisfies ChangedItem;
}
