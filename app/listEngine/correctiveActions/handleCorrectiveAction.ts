import { logError } from "../../core/logging";
import { type Batch, dbManager } from "../../database";
import { PeripheralType } from "../../database/entities/devices";
import { ItemType } from "../../database/entities/itemTemplates";
import { listsDownwards } from "../counts/listTree";
import { countLists } from "../counts/recount";
import { callsForCorrectiveAction } from "../items";
import {
  type CorrectiveActionVariables,
  parseVariables,
  REPEAT_TYPE,
} from "../items/correctiveActionVariables";
import { removeCarriedMarks } from "../itemsBelow";
import { getActiveAlert } from "./activeAlert";
import { chooseAction } from "./chooseAction";
import { openAction } from "./openAction";
import { isOpen, isPresent } from "./raisedLists";
import type { AnswerToCheck, Origin, RaisedList } from "./types";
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

/** Whether an answer calls for the rule's corrective action. `time` is when the value was recorded. */
export async function isResultWillTriggerCorrectiveAction(
  { resultDouble: value, itemTemplate, measurementSource }: AnswerToCheck,
  variables: CorrectiveActionVariables,
  time: number | null,
): Promise<boolean> {
  if (value === null) return false;
  if (callsForCorrectiveAction(value, itemTemplate, variables)) return true;
  // A sensor measures all the time, so its alert counts beside this one value.
  const isSensed = itemTemplate.type === ItemType.Measurement && measurementSource === PeripheralType.Sensor;
  return isSensed && Boolean(await getActiveAlert(itemTemplate.id, time));
}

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
  const own = raised.filter(({ ruleActionId }) => ruleActionId === ruleAction.id);
  const newest = own.find(isPresent);
  if (variables.repeatType === REPEAT_TYPE.NONE && newest && !isOpen(newest)) return NOTHING;

  const { time, receivedTime } = origin;
  // The alert that called for it may not have come to this device.
  const hasAlerted =
    receivedTime !== undefined && answer.measurementSource === PeripheralType.Sensor && own.some(isOpen);
  const isCalledFor =
    hasAlerted || (await isResultWillTriggerCorrectiveAction(answer, variables, receivedTime ?? time));
  const isYesNo = answer.itemTemplate.type === ItemType.YesNo;
  const { kept, withdrawn, opens } = chooseAction(raised, { own, isCalledFor, isYesNo, receivedTime });

  const statements = (await Promise.all(withdrawn.map((list) => withdraw(list, time)))).flat();
  if (kept && receivedTime === undefined) statements.push(...(await clearCarriedMarks(answer.itemResultId)));
  if (kept && !isOpen(kept)) statements.push(...(await restore(kept, time)));
  const opened = opens ? await openAction(answer, ruleAction, variables, origin) : null;
  if (opened) statements.push(...opened);
  // A rule with mistakes is logged and skipped, so that people can still answer.
  else if (opens) logError(`NO CORRECTIVE ACTION FOR RULE ACTION: ${ruleAction.id}`);
  return {
    list: opened
      ? { id: opened.id, completionTime: null, onTimeCount: 0, lateCount: 0, incompleteCount: 0 }
      : (kept ?? null),
    withdrawnIds: withdrawn.map(({ id }) => id),
    statements,
  };
}

/** Removes marks that came from a section above: the answer now calls for this action. */
async function clearCarriedMarks(itemResultId: string): Promise<Batch> {
  const removed = await removeCarriedMarks(itemResultId);
  if (removed.length === 0) return [];
  const lists = await dbManager.runReadQuery([listsDownwards("SELECT ?", [itemResultId])]);
  const listIds = lists.map(({ id }) => String(id));
  return [...removed, ...countLists(listIds, null)];
}
