/*
 * Turns one change of an item into a batch of statements, together with the data that describes
 * the item afterwards. The state is read first; then the answer is resolved, and a saved value may
 * replace its number. Flags, corrective actions, formulas and conditional items all work from that
 * final number, so the order of these steps matters. Photos added to an item of another type take
 * a shorter path that leaves the answer alone. The batch is left to the caller to run, followed by
 * the lists to count.
 */
import { getId } from "../../core/globalId";
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { type Batch, type Connection, insertRows, updateRow, updateRows } from "../../database";
import { ItemResult as ItemResultTable, ItemResultValue } from "../../database/entities/itemResults";
import { ItemType, NAType } from "../../database/entities/itemTemplates";
import { WorkOrderInstanceProperty } from "../../database/entities/workOrders";
import type { ActiveResultFlag } from "../../database/repositories/ItemResultHasItemFlagRepository";
import type { Keep, StoredMedia } from "../../database/withCapturedFiles";
import { handleCorrectiveAction } from "../correctiveActions/handleCorrectiveAction";
import { isPresent } from "../correctiveActions/raisedLists";
import { listsDownwards } from "../counts/listTree";
import { countLists } from "../counts/recount";
import { ItemResult } from "../ItemResult";
import { type Answer, answerOf, hasAnswer } from "./answer";
import { isChangeAudited, recordAudit } from "./audit";
import { followAnswer } from "./dependentItems";
import { linkPeripheral } from "./peripheral";
import { changePhotos, type PhotoChange } from "./photos";
import { type SplitValues, splitPhotos } from "./photosBeside";
import { type AnswerTable, type ItemState, readItemState } from "./readItemState";
import { readShownItem } from "./readShownItem";
import type { ChangeContext, ItemResultChange, ItemResultQueryData } from "./types";

/**
 * Lets one update statement serve both kinds of answer; `tableName` chooses the table.
 */
const tables = { ItemResult: ItemResultTable, WorkOrderInstanceProperty };

/** The item's answer after the change, with the files of its photos. */
async function resolveAnswer(
  change: ItemResultChange,
  { item, values }: ItemState,
  connection: Connection,
  keep: Keep,
): Promise<Answer & { readonly files: readonly StoredMedia[] }> {
  const answer = answerOf(change);
  // Marking an item as not applicable ignores photo changes that come with it.
  if (!change.photos || answer.isMarkedNA) return { ...answer, files: [] };
  // Older answers have their single photo in the row itself.
  const first = item.fileResultId ?? item.resultId;
  // The photo in the row goes first, then those in rows of their own; rows without an id are
  // skipped.
  const known = [...(first ? [first] : []), ...values.flatMap(({ resultId }) => resultId ?? [])];
  const photos = { known, changes: change.photos, itemResultId: item.id };
  const { ids, files } = await changePhotos(connection, photos, keep);
  // The photo ids after the change take the place of the answer's ids, so what follows sees the
  // full set and not only the difference.
  return { ...answer, resultIds: ids, files };
}

/** Stores the value for later lists. A value that the system fills in may be replaced by the one stored before. */
async function carryOver(
  answer: Answer,
  { item, itemTemplate, listsToCount }: ItemState,
  systemRecorded: boolean,
  locationId: string | null,
  connection: Connection,
): Promise<{ readonly resultDouble: number | null; readonly statements: Batch }> {
  const { resultDouble, isMarkedNA } = answer;
  const canBeOutOfOrder = itemTemplate.naType === NAType.OutOfOrder;
  // The saved value matters only for templates that reuse the previous result or can be out of
  // order, or where more than one list has to be counted. Otherwise the number passes through
  // unchanged.
  if (!itemTemplate.usePreviousResult && !canBeOutOfOrder && listsToCount.length < 2)
    return { resultDouble, statements: [] };
  const savedValues = connection.getRepository("ItemTemplateSavedValue");
  const { savedValue, useSavedValue } = await savedValues.getSavedValue({
    itemResultId: item.id,
    itemTemplate,
    systemRecorded,
    resultDouble,
    isManuallyMarkingNA: isMarkedNA && !systemRecorded,
    locationId: locationId ?? "",
  });
  // Only for a real answer, not for a mark. It has to run before `getQueries` below, which
  // collects the statements.
  if (hasAnswer(answer) && !isMarkedNA) await savedValues.forgetOutOfOrder(item.id, useSavedValue);
  // The caller has to go on with this number and not with the one in the change.
  return { resultDouble: useSavedValue ? savedValue : resultDouble, statements: savedValues.getQueries() };
}

async function raiseFlags(
  resultDouble: number | null,
  { item, itemTemplate }: ItemState,
  { locationId, updateTime }: { readonly locationId: string | null; readonly updateTime: number },
  connection: Connection,
): Promise<{ readonly raised: readonly ActiveResultFlag[]; readonly statements: Batch }> {
  // Without a set of flag conditions, nothing can be raised.
  if (!itemTemplate.itemTemplateFlagConditionSetId) return { raised: [], statements: [] };
  const flags = connection.getRepository("ItemResultHasItemFlag");
  const raised = await flags.updateAndGetActiveResultFlags(
    itemTemplate,
    resultDouble,
    item.id,
    locationId ?? "",
    updateTime,
  );
  // Hands the statements over instead of saving them, so that flags are written in the same
  // transaction as the answer.
  return { raised, statements: flags.getQueries() };
}

/** Replaces the rows beside an item that no longer belong there, and adds one for each new value. */
const changeValues = (
  itemResultId: string,
  gone: ItemState["values"],
  added: readonly string[],
  updateTime: number,
): Batch => [
  ...updateRows(ItemResultValue, gone, { active: 0, updateTime }),
  ...insertRows(
    ItemResultValue,
    added.map((resultId) => ({
      id: newId(),
      itemResultId,
      resultId,
      active: 1,
      createTime: updateTime,
      updateTime,
    })),
  ),
];

/**
 * Touches only differences. With photos a and b stored and b and c wanted, the row of a becomes
 * inactive, c gets a new row and b keeps its own. Rows without an id are dropped too.
 */
const changePhotoValues = (
  itemResultId: string,
  values: ItemState["values"],
  photoIds: readonly string[],
  updateTime: number,
): Batch => {
  // Holds only photos with rows of their own. An older photo kept in the item's row is therefore
  // missing here and, if it stays, gets a row now, which it needs because the update of the item
  // empties `fileResultId`.
  const known = new Set(values.map(({ resultId }) => resultId));
  return changeValues(
    itemResultId,
    values.filter(({ resultId }) => resultId === null || !photoIds.includes(resultId)),
    photoIds.filter((id) => !known.has(id)),
    updateTime,
  );
};

/** Each answer has rows of its own for what was chosen, since another person's may give way to it. Photos all stay. */
const changeAnswerValues = (
  { item, itemTemplate, values }: ItemState,
  resultIds: readonly string[],
  updateTime: number,
): Batch =>
  itemTemplate.type === ItemType.Photo
    ? changePhotoValues(item.id, values, resultIds, updateTime)
    : changeValues(item.id, values, resultIds, updateTime);

interface ChangeAbove {
  readonly isMarkedNA: boolean;
  readonly isEmpty: boolean;
  readonly personId: string | null;
  readonly systemRecorded: boolean;
  readonly auditComment: string | null | undefined;
}

/** Marking or clearing a sub-list item also changes the lists below it. They have to be counted before the others. */
async function changeBelow(
  connection: Connection,
  { item, itemTemplate }: ItemState,
  { isMarkedNA, isEmpty, personId, systemRecorded, auditComment }: ChangeAbove,
): Promise<{ readonly statements: Batch; readonly lists: readonly string[] }> {
  // A sub-list item that is neither marked nor emptied leaves the lists below it as they are.
  if (itemTemplate.type !== ItemType.SubList || !(isMarkedNA || isEmpty))
    return { statements: [], lists: [] };
  const statements = await ItemResult.getSublistNAUpdates(
    isMarkedNA,
    item.id,
    personId,
    Number(systemRecorded),
    connection,
    auditComment,
  );
  // Finds the lists below this item. They are returned in both cases, but counting statements are
  // added here only when the section is cleared.
  const rows = await connection.executeSql([listsDownwards("SELECT ?", [item.id])]);
  const lists = rows.map(({ id }) => String(id));
  // A section that was complete before its mark is so again by whoever completed it, not by this change.
  return { statements: isMarkedNA ? statements : [...statements, ...countLists(lists, null)], lists };
}

/** When the item was completed; null when it is open. */
function completionTimeOf(change: ItemResultChange, isAnswered: boolean, now: number): number | null {
  // Undefined means that no time was given: an answer then gets the current time, and an empty
  // item stays open.
  const given = change.itemCompletionTimestamp;
  // A change that removes the last photo has a time too, but leaves the item open.
  if (given === undefined || (change.photos && !isAnswered)) return isAnswered ? now : null;
  // Null is a given time as well and keeps an item open even if it has an answer.
  return given;
}

/** Adds photos to an item of another type, or removes them. */
async function changePhotosBeside(
  connection: Connection,
  changes: readonly PhotoChange[],
  { item: { id }, listsToCount, listTemplate }: ItemState,
  { photos, photoValues }: SplitValues,
  keep: Keep,
): Promise<Omit<ItemResultQueryData, "personIdOnItemInteractionFromGlobal">> {
  // Only the photos beside the answer; the values of the answer itself are not passed on and so
  // cannot be removed.
  const known = photos.map((photo) => photo.id);
  const { ids, files } = await changePhotos(connection, { known, changes, itemResultId: id }, keep);
  const updateTime = nowInSeconds();
  // The item is described as it is stored, since its answer does not change. For the same reason
  // no formula or conditional item follows.
  return {
    ...(await readShownItem(connection, id)),
    query: changePhotoValues(id, photoValues, ids, updateTime),
    updateTime,
    resultCompanyFiles: files,
    listsToCount,
    listTemplate,
    dependent: { statements: [], shownIds: [], formulas: [] },
  };
}

interface Options {
  readonly tableName: AnswerTable;
  readonly keep: Keep;
  /** Whether formulas and conditional items of the list follow from the answer. */
  readonly isFollowed: boolean;
}

/**
 * Prepares one change of one item: the answer, the answer that it replaces, all consequences and marks, as one
 * transaction in `query`. Nothing is written yet, but photos are moved into the media folder.
 */
export async function getQueryData(
  change: ItemResultChange,
  context: ChangeContext,
  connection: Connection,
  { tableName, keep, isFollowed }: Options,
): Promise<ItemResultQueryData> {
  const id = getId(change.itemResultId);
  // Stops before anything is read or any photo is moved.
  if (!id) throw new Error("A change needs the item that it is for");
  const { personId } = context;
  const read = await readItemState(connection, tableName, id, personId, isFollowed);
  const beside = await splitPhotos(connection, read);
  if (change.photos && read.itemTemplate.type !== ItemType.Photo)
    return {
      ...(await changePhotosBeside(connection, change.photos, read, beside, keep)),
      personIdOnItemInteractionFromGlobal: personId,
    };
  // The values lose the photos beside the answer. `changeAnswerValues` makes every row that it is
  // given inactive when a new choice is stored, so those photos would vanish with the old answer
  // if they were left in.
  const state = { ...read, values: beside.values };
  const { item, itemTemplate, ruleAction } = state;
  // The place of the change wins; the item's own is used when the context has none.
  const locationId = context.locationId ?? item.locationId;
  const { receivedTime } = context;
  // While following received answers, this is the time of the latest of them instead of this
  // device's clock, so that devices write equal times.
  const updateTime = receivedTime ?? nowInSeconds();
  const systemRecorded = Boolean(change.systemRecorded);
  const given = await resolveAnswer(change, state, connection, keep);
  const carriedOver = await carryOver(given, state, systemRecorded, locationId, connection);
  const { resultDouble } = carriedOver;
  // From here on the number may be the saved one. Whether the item counts as answered is judged by
  // it, not by what the change contained.
  const answer = { ...given, resultDouble };
  const flags = await raiseFlags(resultDouble, state, { locationId, updateTime }, connection);

  const isAnswered = hasAnswer(answer);
  const completionTime = completionTimeOf(change, isAnswered, updateTime);
  // An item without a value but with a completion time is not empty: it counts as completed, keeps
  // its person and leaves the lists below alone. The reverse, a value with a null time, is open
  // but not empty either.
  const isEmpty = !isAnswered && completionTime === null;
  // What follows from received answers is not audited.
  const isAudited = receivedTime === undefined && isChangeAudited(state, change, resultDouble, personId);
  // Comes before the corrective action, which needs the type of the measuring device.
  const peripheral = await linkPeripheral(connection, state, change, locationId, updateTime);
  const below = await changeBelow(connection, state, {
    isMarkedNA: answer.isMarkedNA,
    isEmpty,
    personId,
    systemRecorded,
    auditComment: change.auditComment,
  });
  const raised = state.correctiveActions;
  const correctiveAction = await handleCorrectiveAction(
    {
      itemResultId: id,
      listInstanceId: item.listInstanceId,
      resultDouble,
      itemTemplate,
      measurementSource: peripheral.type,
      ruleAction,
      raised,
    },
    { time: updateTime, personId, receivedTime },
  );

  // The stored row still has the old number, because nothing has been written yet, so the new one
  // is passed in to be used in its place. The same time goes to the formulas.
  const dependent = followAnswer(
    state.dependent,
    { id, resultDouble, listInstanceId: item.listInstanceId },
    updateTime,
  );

  // One batch, so the answer and its consequences are stored together or not at all. An emptied
  // item loses its `personId`, while `saverId` still tells who emptied it. Lists below the item
  // come first in `listsToCount`, as those above build on their counts. `auditCount` was read
  // before this change, hence the one added. The corrective action shown is the list from this
  // change, or else one raised earlier that is still present and not withdrawn just now.
  return {
    query: [
      ...(isAudited ? recordAudit(state, change, context, updateTime) : []),
      ...updateRow(tables[tableName], {
        id,
        resultDouble,
        resultText: answer.resultText,
        resultId: answer.resultId,
        resultString: null,
        fileResultId: null,
        isMarkedNA: Number(answer.isMarkedNA),
        completionTime,
        personId: isEmpty ? null : personId,
        saverId: personId,
        systemRecorded: Number(systemRecorded),
        updateTime,
        // An open item has to be submitted again.
        ...(completionTime === null && { swept: 0 }),
      }),
      ...changeAnswerValues(state, answer.resultIds, updateTime),
      ...peripheral.statements,
      ...flags.statements,
      ...carriedOver.statements,
      ...below.statements,
      ...correctiveAction.statements,
      ...dependent.statements,
    ],
    id,
    listInstanceId: item.listInstanceId,
    listsToCount: [...below.lists, ...state.listsToCount],
    updateTime,
    completionTime,
    personIdOnItemInteractionFromGlobal: personId,
    person: isEmpty ? null : state.person,
    listTemplate: state.listTemplate,
    dependent,
    resultDouble,
    resultText: answer.resultText,
    isMarkedNA: answer.isMarkedNA,
    systemRecorded,
    isDisplayed: item.isDisplayed,
    resultIdFromGlobal: answer.resultId,
    resultIdsFromGlobal: change.resultIds ? answer.resultIds : null,
    resultCompanyFiles: [...given.files, ...beside.photos],
    peripheralId: peripheral.id,
    peripheralType: peripheral.type,
    itemResultHasItemFlags: flags.raised,
    itemTemplate,
    auditCount: state.auditCount + Number(isAudited),
    correctiveActionList:
      correctiveAction.list ??
      raised.find((list) => isPresent(list) && !correctiveAction.withdrawnIds.includes(list.id)) ??
      null,
  };
}
