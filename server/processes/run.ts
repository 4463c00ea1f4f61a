import { WorkflowInstance } from "../../app/database/entities";
import type { TableRows } from "../../app/http/syncHttpClient";
import {
  WorkflowInstanceStatus,
  WorkflowStateResolutionType,
  WorkflowStateType,
} from "../../app/listEngine/constants";
import { compare } from "../../app/listEngine/operators";
import type { LocationDatabase } from "../data/locationDatabase";
import { RowChanges } from "../data/rowChanges";
import { type Row, tableOf } from "../data/tables";
import { addCheck, beginStep, conditionsOf } from "./checks";

const MINUTE = 60;

/**
 * Processes that may go on: those that run, and those that failed because nobody checked in time, since a device
 * without a connection may have done so after all.
 */
const CANDIDATES = `
  SELECT process.* FROM WorkflowInstance process
  LEFT JOIN ListInstance latest ON latest.rowid =
    (SELECT max(rowid) FROM ListInstance WHERE workflowInstanceId = process.id AND active = 1)
  WHERE process.active = 1 AND (process.endTime IS NULL OR (process.status = '${WorkflowInstanceStatus.Fail}'
    AND process.endTime = latest.expireTime AND latest.completionTime < process.endTime))`;

const numberOrNull = (value: Row[string] | undefined): number | null =>
  value == null ? null : Number(value);

/** The steps of a process, in their order. */
export const stepsOf = (database: LocationDatabase, workflowId: Row[string] | undefined): readonly Row[] =>
  database.query(
    `SELECT * FROM WorkflowState WHERE active = 1
       AND workflowParentId = (SELECT parentId FROM Workflow WHERE id = ?) ORDER BY createTime, rowid`,
    workflowId ?? null,
  );

/**
 * Brings the location's processes to where they stand at a time, in unix seconds. What happened meanwhile counts from
 * when it happened, so it doesn't matter how often this is called. Gives the rows that devices have to hear of.
 */
export function runProcesses(database: LocationDatabase, now: number): readonly TableRows[] {
  const moves = database.query(CANDIDATES).flatMap((process) => {
    const move = process.endTime == null ? findMove(database, process, now) : goOn;
    return move ? [{ process, move }] : [];
  });
  if (moves.length === 0) return [];
  const changes = new RowChanges(database);
  database.transaction(() => {
    for (const { process, move: first } of moves) {
      let current = process;
      for (let move: Move | null = first; move; move = findMove(database, current, now)) {
        const changed = move(changes);
        changes.update(tableOf(WorkflowInstance), current, changed);
        current = { ...current, ...changed, syncedTime: changes.time };
      }
    }
  });
  return changes.changed();
}

/** Takes the process one step on, and gives the changes of its row. */
type Move = (changes: RowChanges) => Row;

const goOn: Move = () => ({ status: null, endTime: null, endedByPersonId: null });

const end = (status: string, time: number, personId: Row[string] | undefined = null): Row => ({
  status,
  endTime: time,
  endedByPersonId: personId,
  nextCheckTime: null,
  updateTime: time,
});

function findMove(database: LocationDatabase, process: Row, now: number): Move | null {
  if (process.endTime != null) return null;
  const [check] = database.query(
    "SELECT * FROM ListInstance WHERE workflowInstanceId = ? AND active = 1 ORDER BY rowid DESC LIMIT 1",
    process.id ?? null,
  );
  const steps = stepsOf(database, process.workflowId);
  const number = Number(process.currentStateNumber);
  const step = steps[number - 1];
  if (!check || !step) return null;

  const conditions = conditionsOf({ database }, step);
  const [answer] = database.query(
    `SELECT result.* FROM ItemResult result JOIN ItemTemplate item ON item.id = result.itemTemplateId
     WHERE result.listInstanceId = ? AND result.active = 1 AND result.resultDouble IS NOT NULL AND item.parentId = ?`,
    check.id ?? null,
    conditions[0]?.itemTemplateParentId ?? null,
  );
  const value = numberOrNull(answer?.resultDouble);
  const meets = (resolution: string) =>
    value !== null &&
    conditions.some(
      ({ resolutionType, operator, expectedResult }) =>
        resolutionType === resolution && compare(value, String(operator), Number(expectedResult)),
    );

  const deadline = Number(check.deadline);
  const latest = deadline + Number(step.lateTimeMinutes) * MINUTE;
  const finished = numberOrNull(check.completionTime);
  const isFinished = finished !== null && finished <= latest;

  if (value !== null && process.lastValue !== String(value))
    return () => ({ lastValue: String(value), updateTime: Number(answer?.completionTime ?? now) });
  if (meets(WorkflowStateResolutionType.Fail)) {
    const time = Number(answer?.completionTime ?? finished ?? now);
    return () => end(WorkflowInstanceStatus.Fail, time, answer?.personId);
  }
  if (!isFinished) return now > latest ? () => end(WorkflowInstanceStatus.Fail, latest) : null;

  const stepInstanceId = String(process.currentWorkflowStateInstanceId);
  const checkAgain =
    (due: number): Move =>
    (changes) => {
      addCheck(changes, { process, step, stepInstanceId }, { shows: finished, due });
      return { nextCheckTime: due, updateTime: finished };
    };
  const isHeld = step.type === WorkflowStateType.Hold;
  if (!meets(WorkflowStateResolutionType.Success))
    return isHeld && value !== null
      ? () => end(WorkflowInstanceStatus.Fail, finished, check.submitPersonId)
      : checkAgain(deadline);
  if (isHeld && countChecks(database, stepInstanceId) <= Number(step.allowedRepeats))
    return checkAgain(finished + Number(step.targetTimeMinutes) * MINUTE);
  if (number < steps.length) return (changes) => beginStep(changes, process, steps, number + 1, finished);
  return () => end(WorkflowInstanceStatus.Success, finished, check.submitPersonId);
}

/**
 * Counts the checks of a step that are done. A check without a value is repeated with the same deadline, and both count
 * as one.
 */
const countChecks = (database: LocationDatabase, stepInstanceId: string): number =>
  Number(
    database.query(
      `SELECT count(DISTINCT deadline) AS count FROM ListInstance
       WHERE workflowStateInstanceId = ? AND active = 1 AND completionTime IS NOT NULL`,
      stepInstanceId,
    )[0]?.count,
  );
