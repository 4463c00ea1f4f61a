import {
  ItemResult,
  ListInstance,
  WorkflowStateInstance,
  WorkflowStateInstanceHasCondition,
} from "../../app/database/entities";
import { WorkflowStateType } from "../../app/listEngine/constants";
import { READ_ONLY_TYPES } from "../../app/listEngine/counts/itemFacts";
import { randomId } from "../connection/secrets";
import type { RowChanges } from "../data/rowChanges";
import { type Row, tableOf, type Value } from "../data/tables";

const MINUTE = 60;

/** The process and step that a check belongs to. */
interface Place {
  readonly process: Row;
  readonly step: Row;
  readonly stepInstanceId: string;
}

export interface CheckTimes {
  /** When it is made. */
  readonly time: number;
  /** When people see it. */
  readonly shows: number;
  readonly due: number;
}

/** Adds the step's list. Times are unix seconds. */
export function addCheck(
  changes: RowChanges,
  { process, step, stepInstanceId }: Place,
  { time, shows, due }: CheckTimes,
): void {
  const { database } = changes;
  const [template] = database.query("SELECT * FROM ListTemplate WHERE id = ?", step.listTemplateId ?? null);
  const [product] = database.query("SELECT name FROM Product WHERE id = ?", process.productId ?? null);
  const items = database.query(
    "SELECT id, type, sortOrder FROM ItemTemplate WHERE listId = ? AND active = 1 ORDER BY sortOrder",
    step.listTemplateId ?? null,
  );
  const id = randomId();
  const locationId = process.locationId ?? null;
  const times = { createTime: time, updateTime: time };
  changes.insert(tableOf(ListInstance), {
    id,
    locationId,
    companyId: template?.companyId ?? null,
    listId: step.listTemplateId ?? null,
    instanceTitle: product?.name ?? null,
    displayTime: shows,
    deadline: due,
    expireTime: due + Number(step.lateTimeMinutes) * MINUTE,
    incompleteCount: items.filter(({ type }) => !READ_ONLY_TYPES.includes(Number(type))).length,
    onTimeCount: 0,
    lateCount: 0,
    unsweptCount: 0,
    unresolvedNoteCount: 0,
    hideComplete: template?.hideComplete ?? 0,
    useForScoring: template?.useForScoring ?? 0,
    isTopLevel: 1,
    rootListInstanceId: id,
    workflowInstanceId: process.id ?? null,
    workflowStateInstanceId: stepInstanceId,
    ...times,
  });
  for (const item of items)
    changes.insert(tableOf(ItemResult), {
      id: randomId(),
      locationId,
      listInstanceId: id,
      itemTemplateId: item.id ?? null,
      sortOrder: item.sortOrder ?? null,
      isDisplayed: 1,
      ...times,
    });
}

/** Takes away the open checks of a process. Those with answers stay, as if the person had submitted them at that time. */
export function closeChecks(
  changes: RowChanges,
  process: Row,
  { time, personId }: { readonly time: number; readonly personId: Value },
  keepsAnswers = true,
): void {
  const open = changes.database.query(
    `SELECT *, EXISTS (SELECT 1 FROM ItemResult WHERE listInstanceId = list.id AND active = 1
       AND completionTime IS NOT NULL) AS isBegun
     FROM ListInstance list WHERE workflowInstanceId = ? AND active = 1 AND completionTime IS NULL`,
    process.id ?? null,
  );
  for (const { isBegun, ...list } of open)
    changes.update(tableOf(ListInstance), list, {
      ...(keepsAnswers && isBegun
        ? { completionTime: time, submitTime: time, submitPersonId: personId }
        : { active: 0 }),
      updateTime: time,
    });
}

/**
 * When a step's next check is due after something that was measured at `since` and submitted at `time`. Whoever submits
 * late can still see whether food is held at its temperature, but not when it has cooled or heated.
 */
export function nextDue(step: Row, since: number, time: number): number {
  const due = since + Number(step.targetTimeMinutes) * MINUTE;
  return step.type === WorkflowStateType.Hold ? Math.max(due, time) : due;
}

/** Begins a step with its first check, and gives what the process notes of it. Its time counts from `since` on. */
export function beginStep(
  changes: RowChanges,
  process: Row,
  steps: readonly Row[],
  number: number,
  since: number,
  time = since,
): Row {
  const step = steps[number - 1];
  if (!step) throw new Error(`The process has no step ${number}`);
  const stepInstanceId = randomId();
  const due = nextDue(step, since, time);
  changes.insert(tableOf(WorkflowStateInstance), {
    id: stepInstanceId,
    workflowInstanceId: process.id ?? null,
  });
  for (const { id } of conditionsOf(changes, step))
    changes.insert(tableOf(WorkflowStateInstanceHasCondition), {
      workflowStateInstanceId: stepInstanceId,
      workflowStateConditionId: id ?? null,
      createTime: time,
      updateTime: time,
    });
  addCheck(changes, { process, step, stepInstanceId }, { time, shows: time, due });
  return {
    currentWorkflowStateInstanceId: stepInstanceId,
    currentStateNumber: number,
    totalStatesCount: steps.length,
    nextCheckTime: due,
    updateTime: time,
  };
}

export const conditionsOf = ({ database }: Pick<RowChanges, "database">, step: Row): readonly Row[] =>
  database.query(
    "SELECT * FROM WorkflowStateCondition WHERE workflowStateParentId = ? AND active = 1",
    step.parentId ?? null,
  );
