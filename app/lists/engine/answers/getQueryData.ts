import { getId } from "../../../core/globalId";
import { nowInSeconds } from "../../../core/time";
import { newId } from "../../../core/uuid";
import type { Batch, Connection } from "../../../database";
import { getDirtyRecordQuery } from "../../../database";
import {
  ItemAudit,
  ItemAuditHasPeripheral,
  ItemAuditValue,
  ItemResultValue as ItemResultValueTable,
} from "../../../database/entities/itemResults";
import { ItemType, NAType } from "../../../database/entities/itemTemplates";
import { WorkOrderInstanceProperty as PropertyTable } from "../../../database/entities/workOrders";
import { listsDownwards } from "../counts/listTree";
import { ItemResult } from "../ItemResult";
import { createModel, insertRows } from "../model";
import { isItemAudit } from "./audit";
import { type AnswerTable, type ItemState, readItemState } from "./itemState";
import { getOrCreatePeripheral, PeripheralType } from "./peripheral";
import type { ChangeContext, ItemResultChange, ItemResultQueryData } from "./types";

const ItemResultValue = createModel(ItemResultValueTable);
const models = { ItemResult, WorkOrderInstanceProperty: createModel(PropertyTable) };

interface Answer {
  readonly resultDouble: number | null;
  readonly resultText: string | null;
  readonly resultId: string | null;
  readonly resultIds: readonly string[];
  readonly isMarkedNA: boolean;
}

/** What the change leaves as the answer: one kind of value, "not applicable", or nothing. */
function answerOf(change: ItemResultChange): Answer {
  const isMarkedNA = Boolean(change.isMarkedNA);
  if (isMarkedNA) return { resultDouble: null, resultText: null, resultId: null, resultIds: [], isMarkedNA };
  return {
    resultDouble: change.resultDouble ?? null,
    resultText: change.resultText || null,
    resultId: getId(change.resultId),
    resultIds: (change.resultIds ?? []).flatMap((id) => getId(id) ?? []),
    isMarkedNA,
  };
}

const hasAnswer = ({ resultDouble, resultText, resultId, resultIds, isMarkedNA }: Answer): boolean =>
  isMarkedNA || resultDouble !== null || resultText !== null || resultId !== null || resultIds.length > 0;

/** Keeps the answer that a change replaces. */
function recordAudit(
  { item, values, peripheralId }: ItemState,
  change: ItemResultChange,
  { personId, locationId }: ChangeContext,
  time: number,
): Batch {
  const id = newId();
  const times = { createTime: time, updateTime: time, active: 1 };
  return [
    ...insertRows(ItemAudit, [
      {
        id,
        auditPersonId: personId,
        auditComment: change.auditComment ?? null,
        personId: item.personId,
        saverId: item.saverId,
        listInstanceId: item.listInstanceId,
        locationId: item.locationId,
        sortOrder: item.sortOrder,
        isMarkedNA: item.isMarkedNA,
        completionTime: item.completionTime,
        assignmentId: item.assignmentId,
        itemTemplateId: item.itemTemplateId,
        resultId: item.resultId,
        resultDouble: item.resultDouble,
        resultText: item.resultText,
        resultString: item.resultString,
        ...times,
      },
    ]),
    ...insertRows(
      ItemAuditValue,
      values.map((value) => ({ id: newId(), itemAuditId: id, resultId: value.resultId, ...times })),
    ),
    ...insertRows(
      ItemAuditHasPeripheral,
      peripheralId === null
        ? []
        : [{ itemAuditId: id, peripheralId, locationId: locationId ?? null, ...times }],
    ),
  ];
}

/** Brings the rows of an answer with several values in line with it. */
function changeValues(
  itemResultId: string,
  { values }: ItemState,
  resultIds: readonly string[],
  updateTime: number,
): Batch {
  const known = new Set(values.map(({ resultId }) => resultId));
  return [
    ...values
      .filter(({ resultId }) => resultId === null || !resultIds.includes(resultId))
      .flatMap(({ id }) => ItemResultValue.update({ id, changes: { active: 0, updateTime } })),
    ...insertRows(
      ItemResultValueTable,
      resultIds
        .filter((resultId) => !known.has(resultId))
        .map((resultId) => ({
          id: newId(),
          itemResultId,
          resultId,
          active: 1,
          createTime: updateTime,
          updateTime,
        })),
    ),
  ];
}

/** Says which device measured the answer. A typed answer has none. */
async function linkPeripheral(
  connection: Connection,
  state: ItemState,
  { peripheral }: ItemResultChange,
  locationId: string | null,
  time: number,
): Promise<{ readonly id: string | null; readonly type: number | null; readonly statements: Batch }> {
  const itemResultId = state.item.id;
  const mark = getDirtyRecordQuery("ItemResultHasPeripheral", itemResultId);
  if (!peripheral) {
    const unlink = "UPDATE ItemResultHasPeripheral SET active = 0, updateTime = ? WHERE itemResultId = ?";
    return {
      id: null,
      type: null,
      statements: state.peripheralId === null ? [] : [[unlink, [time, itemResultId]], mark],
    };
  }
  const found = await getOrCreatePeripheral(connection, peripheral);
  return {
    id: found.peripheral.id,
    type: peripheral.type ?? PeripheralType.TemperatureProbe,
    statements: [
      ...found.createPeripheral,
      [
        `INSERT INTO ItemResultHasPeripheral (itemResultId, peripheralId, locationId, createTime, updateTime, active)
          VALUES (?, ?, ?, ?, ?, 1) ON CONFLICT (itemResultId)
          DO UPDATE SET peripheralId = excluded.peripheralId, updateTime = excluded.updateTime, active = 1`,
        [itemResultId, found.peripheral.id, locationId, time, time],
      ],
      mark,
    ],
  };
}

/** Marking or clearing a sub-list item changes the lists below it, which are then counted before the others. */
async function changeBelow(
  connection: Connection,
  { item, itemTemplate }: ItemState,
  answer: Answer,
  { personId, systemRecorded }: { readonly personId: string | null; readonly systemRecorded: boolean },
): Promise<{ readonly statements: Batch; readonly lists: readonly string[] }> {
  const isUnmarked = !hasAnswer(answer) && item.completionTime !== null;
  if (itemTemplate.type !== ItemType.SubList || !(answer.isMarkedNA || isUnmarked))
    return { statements: [], lists: [] };
  const statements = await ItemResult.getSublistNAUpdates(
    answer.isMarkedNA,
    item.id,
    personId,
    Number(systemRecorded),
    connection,
  );
  const lists = await connection.executeSql([listsDownwards("SELECT ?", [item.id])]);
  return { statements, lists: lists.map(({ id }) => String(id)) };
}

/**
 * Prepares one change of one item. Nothing is written here: `query` holds the answer, what it replaces, and all marks,
 * for one transaction.
 */
export async function getQueryData(
  change: ItemResultChange,
  context: ChangeContext,
  connection: Connection,
  tableName: AnswerTable = "ItemResult",
): Promise<ItemResultQueryData> {
  if (change.photos?.length) throw new Error("Photos cannot be saved on this device");
  const id = getId(change.itemResultId);
  if (!id) throw new Error("A change needs the item that it is for");
  const { personId } = context;
  const state = await readItemState(connection, tableName, id, personId);
  const { item, itemTemplate } = state;
  const locationId = context.locationId ?? item.locationId;
  const updateTime = nowInSeconds();
  const systemRecorded = Boolean(change.systemRecorded);
  const given = answerOf(change);

  // The value that the next list starts from is remembered, and can take the place of one that the system fills in.
  const savedValues = connection.getRepository("ItemTemplateSavedValue");
  const mayCarryOver = itemTemplate.usePreviousResult || itemTemplate.naType === NAType.OutOfOrder;
  const { savedValue, useSavedValue } = mayCarryOver
    ? await savedValues.getSavedValue({
        itemResultId: id,
        itemTemplate,
        systemRecorded,
        resultDouble: given.resultDouble,
        isManuallyMarkingNA: given.isMarkedNA && !systemRecorded,
        locationId: locationId ?? "",
      })
    : { savedValue: null, useSavedValue: false };
  const answer = useSavedValue ? { ...given, resultDouble: savedValue } : given;

  const flags = connection.getRepository("ItemResultHasItemFlag");
  const itemResultHasItemFlags = itemTemplate.itemTemplateFlagConditionSetId
    ? await flags.updateAndGetActiveResultFlags(itemTemplate, answer.resultDouble, id, locationId ?? "")
    : [];

  const isAnswered = hasAnswer(answer);
  const completionTime =
    change.itemCompletionTimestamp === undefined
      ? isAnswered
        ? updateTime
        : null
      : change.itemCompletionTimestamp;
  const isEmpty = !isAnswered && completionTime === null;
  const isAudited = isItemAudit(personId, {
    itemType: itemTemplate.type,
    resultTextOld: item.resultText,
    resultDoubleOld: item.resultDouble,
    resultStringOld: item.resultString,
    resultIdOld: item.resultId,
    ...(state.values.length > 0 && { resultIdsOld: state.values.flatMap(({ resultId }) => resultId ?? []) }),
    systemRecordedOld: Boolean(item.systemRecorded),
    itemUpdateTimeOld: item.updateTime,
    personIdOld: item.personId,
    hasCorrectiveActionToAudit: Boolean(change.correctActionListIntanceId),
    resultDouble: answer.resultDouble,
    auditComment: change.auditComment,
  });
  const peripheral = await linkPeripheral(connection, state, change, locationId, updateTime);
  const below = await changeBelow(connection, state, answer, { personId, systemRecorded });

  return {
    query: [
      ...(isAudited ? recordAudit(state, change, context, updateTime) : []),
      ...models[tableName].update({
        id,
        changes: {
          resultDouble: answer.resultDouble,
          resultText: answer.resultText,
          resultId: answer.resultId,
          resultString: null,
          isMarkedNA: Number(answer.isMarkedNA),
          completionTime,
          personId: isEmpty ? null : personId,
          saverId: personId,
          systemRecorded: Number(systemRecorded),
          updateTime,
          // An item that is open again is there to be submitted again.
          ...(completionTime === null && { swept: 0 }),
        },
      }),
      ...changeValues(id, state, answer.resultIds, updateTime),
      ...peripheral.statements,
      ...flags.getQueries(),
      ...savedValues.getQueries(),
      ...below.statements,
    ],
    id,
    listInstanceId: item.listInstanceId,
    listsToCount: [...below.lists, ...state.listsToCount],
    updateTime,
    completionTime,
    personIdOnItemInteractionFromGlobal: personId,
    person: isEmpty ? null : state.person,
    listTemplate: state.listTemplate,
    resultDouble: answer.resultDouble,
    resultText: answer.resultText,
    isMarkedNA: answer.isMarkedNA,
    systemRecorded,
    isDisplayed: item.isDisplayed,
    resultIdFromGlobal: answer.resultId,
    resultIdsFromGlobal: change.resultIds ? answer.resultIds : null,
    peripheralId: peripheral.id,
    peripheralType: peripheral.type,
    itemResultHasItemFlags,
    itemTemplate,
    auditCount: state.auditCount + Number(isAudited),
    correctiveActionList: state.correctiveActionList,
  };
}
