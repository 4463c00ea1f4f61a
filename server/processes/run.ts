import { WorkflowInstance } from "../../app/database/entities";
import type { TableRows } from "../../app/http/syncHttpClient";
import {
  WorkflowInstanceStatus,
  WorkflowStateResolutionType,
  WorkflowStateType,
} from "../../app/listEngine/constants";
import { compare } from "../../app/listEngine/operators";
import { attempt } from "../data/attempt";
import type { LocationDatabase } from "../data/locationDatabase";
import { RowChanges } from "../data/rowChanges";
import { type Row, tableOf } from "../data/tables";
import { addCheck, beginStep, conditionsOf, nextDue } from "./checks";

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
    AND process.endTime = latest.expireTime AND EXISTS (SELECT 1 FROM ItemResult
      WHERE listInstanceId = latest.id AND active = 1 AND completionTime < process.endTime)))`;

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
export const runProcesses = (database: LocationDatabase, now: number): readonly TableRows[] =>
  database
    .query(CANDIDATES)
    .flatMap((process) => attempt(database, () => goOn(database, process, now)) ?? []);

function goOn(database: LocationDatabase, process: Row, now: number): readonly TableRows[] {
  let move = findMove(database, process, now);
  if (!move) return [];
  const changes = new RowChanges(database);
  database.transaction(() => {
    let current = process;
    while (move) {
      const changed = move(changes);
      changes.update(tableOf(WorkflowInstance), current, changed);
      current = { ...current, ...changed, syncedTime: changes.time };
      move = current.endTime == null ? findMove(database, current, now) : null;
    }
  });
  return changes.changed();
}

/** Takes the process one step on, and gives the changes of its row. */
type Move = (changes: RowChanges) => Row;

const end = (status: string, time: number, personId: Row[string] | undefined = null): Row => ({
  status,
  endTime: time,
  endedByPersonId: personId,
  nextCheckTime: null,
  updateTime: time,
});

/** The temperature that was measured in a check, and which of the step's conditions it meets. */
function readAnswer(database: LocationDatabase, check: Row, step: Row) {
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
  return { value, answer, meets };
}

function findMove(database: LocationDatabase, process: Row, now: number): Move | null {
  const [check] = database.query(
    "SELECT * FROM ListInstance WHERE workflowInstanceId = ? AND active = 1 ORDER BY rowid DESC LIMIT 1",
    process.id ?? null,
  );
  const steps = stepsOf(database, process.workflowId);
  const number = Number(process.currentStateNumber);
  const step = steps[number - 1];
  if (!check || !step) return null;

  const { value, answer, meets } = readAnswer(database, check, step);
  const late = Number(step.lateTimeMinutes) * MINUTE;
  // The server's own times: those of the check also come back from devices.
  const latest = Number(process.endTime ?? Number(process.nextCheckTime) + late);
  const deadline = latest - late;
  /** Nothing was done later than now, whatever a device says. */
  const timeOf = (time: Row[string] | undefined) => (time == null ? null : Math.min(Number(time), now));
  const finished = timeOf(check.completionTime);
  const isGood = meets(WorkflowStateResolutionType.Success);
  /** A good measurement counts from when it was made, although nobody may submit it before much later. */
  const checked = isGood ? (timeOf(answer?.completionTime) ?? finished) : finished;
  if (process.endTime != null)
    return checked !== null && checked < latest
      ? () => ({ status: null, endTime: null, endedByPersonId: null, nextCheckTime: deadline })
      : null;

  if (value !== null && process.lastValue !== String(value))
    return () => ({ lastValue: String(value), updateTime: timeOf(answer?.completionTime) ?? now });
  if (meets(WorkflowStateResolutionType.Fail)) {
    const time = timeOf(answer?.completionTime) ?? finished ?? now;
    return () => end(WorkflowInstanceStatus.Fail, time, answer?.personId);
  }
  if (checked === null || !(checked <= latest))
    return now > latest ? () => end(WorkflowInstanceStatus.Fail, latest) : null;
  if (finished === null) return null;

  const stepInstanceId = String(process.currentWorkflowStateInstanceId);
  const checkAgain =
    (due: number, shows: number): Move =>
    (changes) => {
      addCheck(changes, { process, step, stepInstanceId }, { time: finished, shows, due });
      return { nextCheckTime: due, updateTime: finished };
    };
  const isHeld = step.type === WorkflowStateType.Hold;
  if (isHeld && value !== null && !isGood)
    return () => end(WorkflowInstanceStatus.Fail, finished, check.submitPersonId);
  const shows = Number(check.displayTime);
  // What was measured before its time has to be measured again when it comes.
  if (!isGood || checked < shows) return checkAgain(deadline, Math.max(finished, shows));
  if (isHeld && countChecks(database, stepInstanceId) <= Number(step.allowedRepeats)) {
    const due = nextDue(step, checked, finished);
    return checkAgain(due, due - Number(step.earlyTimeMinutes) * MINUTE);
  }
  if (number < steps.length)
    return (changes) => beginStep(changes, process, steps, number + 1, checked, finished);
  return () => end(WorkflowInstanceStatus.Success, checked, check.submitPersonId);
}

/**
 * Counts the checks of a step that are done. A check that was made too early, or without a value, is repeated with the
 * same deadline, and both count as one.
 */
const countChecks = (database: LocationDatabase, stepInstanceId: string): number =>
  Number(
    database.query(
      `SELECT count(DISTINCT deadline) AS count FROM ListInstance
       WHERE workflowStateInstanceId = ? AND active = 1 AND completionTime IS NOT NULL`,
      stepInstanceId,
    )[0]?.count,
  );
