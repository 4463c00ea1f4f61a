import { getId } from "../../core/globalId";
import { logError, logLists } from "../../core/logging";
import { type Batch, dbManager, type RowOf, updateRow } from "../../database";
import { PeripheralType } from "../../database/entities/devices";
import { ItemResultSubListInstance } from "../../database/entities/itemResults";
import { type ItemTemplate, ItemType } from "../../database/entities/itemTemplates";
import { itemFactsSql } from "../counts/itemFacts";
import { listsDownwards } from "../counts/listTree";
import { countLists } from "../counts/recount";
import type { CreatingBatch } from "../creation/creates";
import { createWithChildren } from "../creation/createWithChildren";
import { createEmptyList } from "../creation/ownList";
import {
  isItemWillTriggerCorrectiveAction,
  isMeasurementWillTriggerCorrectiveAction,
  isPristine,
} from "../items";
import {
  type CorrectiveActionVariables,
  parseVariables,
  REPEAT_TYPE,
} from "../items/correctiveActionVariables";
import { isCarriedMarkSql, readItemsBelow } from "../itemsBelow";
import { ListInstance } from "../ListInstance";
import { CORRECTIVE_ACTION_LIST_GENERATED } from "../logEvents";
import { getActiveAlert } from "./activeAlert";
import type { RaisedList, RuleActionRow } from "./types";

/** An answer that is about to be written, and what is known of its item. */
interface AnswerToCheck {
  readonly itemResultId: string;
  readonly listInstanceId: string;
  readonly resultDouble: number | null;
  readonly itemTemplate: RowOf<typeof ItemTemplate>;
  /** Type of the device that measured the value. */
  readonly measurementSource: number | null;
  readonly personId: string | null;
  /** The corrective action among the item's rules; of several, the one that was changed last. */
  readonly ruleAction: RuleActionRow | null;
  /** The newest list that this rule has opened for the item. */
  readonly existing: RaisedList | null;
}

interface CorrectiveActionOutcome {
  /** The list of the corrective action after the change. */
  readonly list: RaisedList | null;
  /** The list that the change takes back. */
  readonly withdrawnId?: string;
  /** Opens a list or takes it back. */
  readonly statements: Batch;
}

const NOTHING: CorrectiveActionOutcome = { list: null, statements: [] };

/** Whether a value calls for the rule's corrective action. The value and the bounds are in the item's unit. */
async function isResultWillTriggerCorrectiveAction(
  value: number,
  itemTemplate: RowOf<typeof ItemTemplate>,
  { resultDouble, ruleConditions }: CorrectiveActionVariables,
  measurementSource: number | null,
): Promise<boolean> {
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
 * Makes the list of the corrective action, with the deadline of the item's list. Null when the rule names none that is
 * on this device.
 */
async function createList(
  { listInstanceId, itemTemplate, personId }: AnswerToCheck,
  variables: CorrectiveActionVariables,
): Promise<CreatingBatch | null> {
  if (variables.isFollowUp)
    return createEmptyList({
      personId,
      parentListInstanceId: listInstanceId,
      sourceItemTemplateParentId: itemTemplate.parentId,
    });
  const [found] = await dbManager.runReadQuery(
    `SELECT template.id, list.deadline, list.expireTime FROM ListInstance list, ListTemplate template
      WHERE list.id = ? AND template.id = ?`,
    [listInstanceId, getId(variables.listTemplateId)],
  );
  if (!found) return null;
  return createWithChildren({
    listTemplateId: String(found.id),
    deadlineTimestamp: found.deadline as number | null,
    expireTimestamp: found.expireTime as number | null,
    isTopLevel: false,
    rootListInstanceId: listInstanceId,
  });
}

/** A rule with mistakes is logged and skipped, so that people can still answer. */
function ignoreRule({ id }: RuleActionRow): CorrectiveActionOutcome {
  logError(`NO CORRECTIVE ACTION FOR RULE ACTION: ${id}`);
  return NOTHING;
}

/** Prepares what an answer changes in the corrective action of its item: a list opens, stays, or is taken back. */
export async function handleCorrectiveAction(answer: AnswerToCheck): Promise<CorrectiveActionOutcome> {
  const { ruleAction, existing, resultDouble, itemTemplate, measurementSource } = answer;
  if (!ruleAction) return NOTHING;
  const variables = parseVariables(ruleAction.variables);
  const isOpen = existing !== null && existing.completionTime === null;
  if (variables.repeatType === REPEAT_TYPE.NONE && existing && !isOpen) return NOTHING;

  const isTriggered =
    resultDouble !== null &&
    (await isResultWillTriggerCorrectiveAction(resultDouble, itemTemplate, variables, measurementSource));
  if (isTriggered) {
    if (isOpen) return { list: existing, statements: await clearCarriedMarks(answer.itemResultId) };
    const created = await createList(answer, variables);
    if (!created) return ignoreRule(ruleAction);
    const { itemResultId } = answer;
    const link = ListInstance.attachToItemResult({
      listInstanceId: created.id,
      itemResultId,
      ruleActionId: ruleAction.id,
    });
    logLists(CORRECTIVE_ACTION_LIST_GENERATED, { listInstanceId: created.id, ruleActionId: ruleAction.id });
    const list = { id: created.id, completionTime: null, onTimeCount: 0, lateCount: 0, incompleteCount: 0 };
    return { list, statements: [...created, ...link] };
  }
  if (!isOpen) return NOTHING;
  if (await isKept({ ...existing, required: ruleAction.required }))
    return { list: existing, statements: await clearCarriedMarks(answer.itemResultId) };
  return { list: null, withdrawnId: existing.id, statements: await deactivateCorrectiveAction(existing.id) };
}

type OpenAction = RaisedList & Pick<RuleActionRow, "required">;

const READ_MARKS = `SELECT min(isCarried) AS isOnlyMarked
  FROM (${itemFactsSql("?", `${isCarriedMarkSql("item")} AS isCarried,`)}) WHERE isAsked AND isComplete`;

/**
 * A required corrective action that somebody has begun isn't taken back. Items that were marked as not applicable
 * together with a section above don't count as begun.
 */
async function isKept({ required, ...list }: OpenAction): Promise<boolean> {
  if (!required || isPristine({ ...list, completionTimestamp: list.completionTime })) return false;
  const [marks] = await dbManager.runReadQuery(READ_MARKS, [list.id]);
  return marks?.isOnlyMarked !== 1;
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

/** Takes back the corrective actions of these items, as if each of them was cleared by itself. */
export async function withdrawCorrectiveActions(itemResultIds: readonly string[]): Promise<Batch> {
  const open = await dbManager.runReadQuery<OpenAction>(
    `SELECT list.id, list.completionTime, list.onTimeCount, list.lateCount, list.incompleteCount, action.required
      FROM ItemResultSubListInstance link JOIN RuleAction action ON action.id = link.ruleActionId
      JOIN ListInstance list ON list.id = link.listInstanceId AND list.active = 1 AND list.completionTime IS NULL
      WHERE link.active = 1 AND link.itemResultId IN (SELECT value FROM json_each(?))`,
    [JSON.stringify(itemResultIds)],
  );
  const withdraw = async (action: OpenAction): Promise<Batch> =>
    (await isKept(action)) ? [] : deactivateCorrectiveAction(action.id);
  return (await Promise.all(open.map(withdraw))).flat();
}

async function deactivateCorrectiveAction(listInstanceId: string): Promise<Batch> {
  const lists = dbManager.connections.write.getRepository("ListInstance");
  await lists.deleteWithChildren(listInstanceId);
  const [link] = await dbManager.runReadQuery(
    "SELECT id FROM ItemResultSubListInstance WHERE listInstanceId = ? LIMIT 1",
    [listInstanceId],
  );
  return [
    ...(link ? updateRow(ItemResultSubListInstance, { id: String(link.id), active: 0 }) : []),
    ...lists.getQueries(),
  ];
}
