import { logError } from "../../core/logging";
import { type Batch, dbManager } from "../../database";
import { PeripheralType } from "../../database/entities/devices";
import { ItemType } from "../../database/entities/itemTemplates";
import { listsDownwards } from "../counts/listTree";
import { countLists } from "../counts/recount";
import { isItemWillTriggerCorrectiveAction, isMeasurementWillTriggerCorrectiveAction } from "../items";
import {
  type CorrectiveActionVariables,
  parseVariables,
  REPEAT_TYPE,
} from "../items/correctiveActionVariables";
import { readItemsBelow } from "../itemsBelow";
import { getActiveAlert } from "./activeAlert";
import { openAction } from "./openAction";
import { isKept, isOpen, isPresent } from "./raisedLists";
import type { AnswerToCheck, Origin, RaisedList, RaisedListRow } from "./types";
import { restore, withdraw } from "./withdraw";

interface CorrectiveActionOutcome {
  /** The list of the corrective action after the change. */
  readonly list: RaisedList | null;
  /** The lists that the change takes back. */
  readonly withdrawnIds: readonly string[];
  /** Opens a list or takes some back. */
  readonly statements: Batch;
}

const NOTHING: CorrectiveActionOutcome = { list: null, withdrawnIds: [], statements: [] };

/** Whether an answer calls for the rule's corrective action. The value and the bounds are in the item's unit. */
export async function isResultWillTriggerCorrectiveAction(
  { resultDouble: value, itemTemplate, measurementSource }: AnswerToCheck,
  { resultDouble, ruleConditions }: CorrectiveActionVariables,
): Promise<boolean> {
  if (value === null) return false;
  if (itemTemplate.type === ItemType.YesNo)
    return resultDouble == null || ruleConditions == null
      ? value === 0
      : isItemWillTriggerCorrectiveAction(value, resultDouble, ruleConditions.resultDouble);
  if (itemTemplate.type !== ItemType.Measurement) return false;
  // A sensor measures all the time, so its alert counts and not this one value.
  if (measurementSource === PeripheralType.Sensor) return (await getActiveAlert(itemTemplate.id)) !== null;
  const { minVal, maxVal, minVal2, maxVal2, minVal3, maxVal3 } = itemTemplate;
  return isMeasurementWillTriggerCorrectiveAction(
    value,
    {
      minValue: minVal,
      maxValue: maxVal,
      minValue2: minVal2,
      maxValue2: maxVal2,
      minValue3: minVal3,
      maxValue3: maxVal3,
    },
    [ruleConditions?.range1, ruleConditions?.range2, ruleConditions?.range3],
  );
}

/**
 * When a corrective action was submitted, or deleted by somebody: never before it was opened, though the device's clock
 * may have been set right in between.
 */
function settledTimeOf({
  completionTime,
  isActive,
  isLinked,
  createTime,
  updateTime,
}: RaisedListRow): number {
  const time = completionTime ?? (isActive === 0 && isLinked === 1 ? (updateTime ?? 0) : null);
  return time === null ? -Infinity : Math.max(time, createTime ?? 0);
}

/** Withdrawn by a device that had not heard that somebody had begun. */
const isLost = ({ isActive, isLinked, isBegun, completionTime }: RaisedListRow): boolean =>
  isActive === 0 && isLinked === 0 && isBegun === 1 && completionTime === null;

/** Of several open lists, the one that somebody has begun stays, then the newest. */
export const findBest = (lists: readonly RaisedListRow[]): RaisedListRow | undefined =>
  lists.find(({ isBegun }) => isBegun === 1) ?? lists[0];

/**
 * Prepares what an answer changes in the corrective action of its item: a list opens, stays, or is taken back. The same
 * rules decide after a local answer and after answers of other devices have come.
 */
export async function handleCorrectiveAction(
  answer: AnswerToCheck,
  origin: Origin,
): Promise<CorrectiveActionOutcome> {
  const { ruleAction, raised } = answer;
  if (!ruleAction) return NOTHING;
  const variables = parseVariables(ruleAction.variables);
  const isOwn = ({ ruleActionId }: RaisedListRow) => ruleActionId === ruleAction.id;
  const newest = raised.find((list) => isOwn(list) && isPresent(list));
  if (variables.repeatType === REPEAT_TYPE.NONE && newest && !isOpen(newest)) return NOTHING;

  const { time, receivedTime } = origin;
  const isReceived = receivedTime !== undefined;
  const isSettled = isReceived && raised.some((list) => isOwn(list) && settledTimeOf(list) >= receivedTime);
  const lastSettled = raised.findIndex((list) => settledTimeOf(list) > -Infinity);
  const open = raised.filter(isOpen);
  // A sensor's alert may have ended since the answer.
  const isOfSensor = isReceived && answer.measurementSource === PeripheralType.Sensor;
  const isTriggered =
    (isOfSensor && open.some(isOwn)) || (await isResultWillTriggerCorrectiveAction(answer, variables));
  // Not those before an action that was settled since. Their order says so, whatever clocks say.
  const lost = isReceived ? raised.slice(0, lastSettled < 0 ? undefined : lastSettled).filter(isLost) : [];
  const candidates = isTriggered
    ? [...open, ...lost.filter((list) => list.isRequired === 1 || !open.some(isOwn))].filter(isOwn)
    : [...open, ...lost].filter(isKept);
  const list = findBest(candidates);

  const goes = (other: RaisedListRow) =>
    other !== list && !(isTriggered ? other.isBegun === 1 : isKept(other));
  const withdrawn = open.filter(goes);
  const outcome = {
    withdrawnIds: withdrawn.map(({ id }) => id),
    statements: (await Promise.all(withdrawn.map((other) => withdraw(other, time)))).flat(),
  };
  if (list) {
    const change = isReceived
      ? isOpen(list)
        ? []
        : await restore(list, time)
      : await clearCarriedMarks(answer.itemResultId);
    return { ...outcome, list, statements: [...outcome.statements, ...change] };
  }
  if (!isTriggered || isSettled) return { ...outcome, list: null };
  const opened = await openAction(answer, ruleAction, variables, origin);
  if (!opened) {
    // A rule with mistakes is logged and skipped, so that people can still answer.
    logError(`NO CORRECTIVE ACTION FOR RULE ACTION: ${ruleAction.id}`);
    return { ...outcome, list: null };
  }
  return {
    ...outcome,
    list: { id: opened.id, completionTime: null, onTimeCount: 0, lateCount: 0, incompleteCount: 0 },
    statements: [...outcome.statements, ...opened],
  };
}

/** Removes marks that came from a section above: the answer now calls for this action. */
async function clearCarriedMarks(itemResultId: string): Promise<Batch> {
  const ids = await readItemsBelow(itemResultId, { onlyCarriedMarks: true });
  if (ids.length === 0) return [];
  const items = dbManager.connections.write.getRepository("ItemResult");
  await items.clearResult(ids);
  const lists = await dbManager.runReadQuery([listsDownwards("SELECT ?", [itemResultId])]);
  const listIds = lists.map(({ id }) => String(id));
  return [...items.getQueries(), ...countLists(listIds, null)];
}
