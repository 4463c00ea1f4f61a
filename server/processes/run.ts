import { ListInstance, WorkflowInstance } from "../../app/database/entities";
import { raw } from "../../app/graphql/execution/sql";
import { stepOrder } from "../../app/graphql/fields/stepOrder";
import type { TableRows } from "../../app/http/syncHttpClient";
import { WorkflowInstanceStatus, WorkflowStateType } from "../../app/listEngine/constants";
import { attempt } from "../data/attempt";
import type { LocationDatabase } from "../data/locationDatabase";
import { removeRecord, writeRecord } from "../data/records";
import { RowChanges } from "../data/rowChanges";
import { type Row, tableOf, type Value } from "../data/tables";
import type { Intake, ReceivedRows } from "../sync/intake";
import { addCheck, beginStep, type CheckTimes, closeChecks, nextDue } from "./checks";
import { judge, type Measurement, readMeasurements } from "./measurements";

const MINUTE = 60;

/** Marks a process that has ended, of whose checks more has arrived since. */
const REVISED = "RevisedProcess";

/** Processes that may go on: those that run, and those that may have ended otherwise. */
const CANDIDATES = `SELECT * FROM WorkflowInstance WHERE endTime IS NULL AND active = 1
  UNION ALL SELECT process.* FROM ServerRecord revised JOIN WorkflowInstance process ON process.id = revised.id
  WHERE revised.type = '${REVISED}' AND process.endTime IS NOT NULL AND process.active = 1`;

/** Has the end of processes judged anew when more of their checks arrives. What a person has ended stays ended. */
export function reviseProcesses({ database }: Intake, received: readonly ReceivedRows[]): void {
  const listIds = received.flatMap(({ table, rows }) =>
    rows.map(({ id, listInstanceId }) => (table.name === ListInstance.tableName ? id : listInstanceId)),
  );
  const ended = database.query(
    `SELECT DISTINCT process.id FROM ListInstance list JOIN WorkflowInstance process ON process.id = list.workflowInstanceId
     WHERE list.id IN (SELECT value FROM json_each(?)) AND list.active = 1 AND process.status IN (?, ?)`,
    JSON.stringify(listIds),
    WorkflowInstanceStatus.Success,
    WorkflowInstanceStatus.Fail,
  );
  for (const { id } of ended) writeRecord(database, REVISED, { id: String(id) });
}

/** The steps of a process, in their order. */
export const stepsOf = (database: LocationDatabase, workflowId: Row[string] | undefined): readonly Row[] =>
  database.query(
    `SELECT * FROM WorkflowState AS step WHERE active = 1
       AND workflowParentId = (SELECT parentId FROM Workflow WHERE id = ?) ORDER BY ${stepOrder(raw("step")).text}`,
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
      current = { ...current, ...move(changes) };
      move = current.endTime == null ? findMove(database, current, now) : null;
    }
    const changed = Object.entries(current).filter(([name, value]) => value !== process[name]);
    if (changed.length > 0) changes.update(tableOf(WorkflowInstance), process, Object.fromEntries(changed));
    removeRecord(database, REVISED, String(process.id));
  });
  return changes.changed();
}

/** Takes the process one step on, and gives the changes of its row. */
type Move = (changes: RowChanges) => Row;

const end = (status: string, time: number, personId: Value = null): Row => ({
  status,
  endTime: time,
  endedByPersonId: personId,
  nextCheckTime: null,
  updateTime: time,
});

/** What the measurements of the current step come to. After `latest`, its check can't even be made late. */
function judgeStep(database: LocationDatabase, process: Row, step: Row, now: number) {
  // The server's own time: that of the check also comes back from devices.
  const deadline = Number(process.nextCheckTime);
  const latest = deadline + Number(step.lateTimeMinutes) * MINUTE;
  const isHeld = step.type === WorkflowStateType.Hold;
  const measurements = readMeasurements(database, process, step, now);
  return { latest, ...judge(measurements, { isHeld, deadline, latest, now }) };
}

/** The temperature that led to the current step. It is the last one again when those of this step were cleared. */
function readValueBefore(
  database: LocationDatabase,
  process: Row,
  steps: readonly Row[],
  now: number,
): string | null {
  const step = steps[Number(process.currentStateNumber) - 2];
  const [check] = database.query(
    `SELECT workflowStateInstanceId AS currentWorkflowStateInstanceId, deadline AS nextCheckTime FROM ListInstance
     WHERE workflowInstanceId = ? AND workflowStateInstanceId <> ? AND active = 1 ORDER BY rowid DESC LIMIT 1`,
    process.id ?? null,
    process.currentWorkflowStateInstanceId ?? null,
  );
  if (!step || !check) return null;
  const { decisive, last } = judgeStep(database, { ...process, ...check }, step, now);
  const measured = decisive ?? last;
  return measured ? String(measured.value) : null;
}

function findMove(database: LocationDatabase, process: Row, now: number): Move | null {
  const [check] = database.query(
    "SELECT * FROM ListInstance WHERE workflowInstanceId = ? AND active = 1 ORDER BY rowid DESC LIMIT 1",
    process.id ?? null,
  );
  const steps = stepsOf(database, process.workflowId);
  const step = steps[Number(process.currentStateNumber) - 1];
  if (!check || !step) return null;
  // It runs once more from its last check on, and mostly ends as it did.
  if (process.endTime != null)
    return () => ({
      status: null,
      endTime: null,
      endedByPersonId: null,
      nextCheckTime: check.deadline ?? null,
    });

  const { latest, last, decisive, isAwaited } = judgeStep(database, process, step, now);
  const lastValue = last ? String(last.value) : readValueBefore(database, process, steps, now);
  if ((process.lastValue ?? null) !== lastValue) return () => ({ lastValue, updateTime: last?.time ?? now });
  if (decisive) return decide(process, steps, decisive);

  const finished = check.completionTime == null ? Infinity : Math.min(Number(check.completionTime), now);
  if (finished <= latest) {
    const shows = Math.max(finished, Number(check.displayTime));
    const due = Number(process.nextCheckTime);
    return (changes) => checkAgain(changes, process, step, { time: finished, shows, due });
  }
  return now > latest && !isAwaited ? () => end(WorkflowInstanceStatus.Fail, latest) : null;
}

function checkAgain(changes: RowChanges, process: Row, step: Row, times: CheckTimes): Row {
  addCheck(changes, { process, step, stepInstanceId: String(process.currentWorkflowStateInstanceId) }, times);
  return { nextCheckTime: times.due, updateTime: times.time };
}

/** Has a measurement end the current step, or the process, or lead to the next check of held food. */
function decide(process: Row, steps: readonly Row[], decisive: Measurement): Move {
  const { time, personId, value, isBad } = decisive;
  const submitted = Math.max(time, decisive.submitTime ?? time);
  const number = Number(process.currentStateNumber);
  const step = steps[number - 1]!;
  const next = (changes: RowChanges): Row => {
    if (isBad) return end(WorkflowInstanceStatus.Fail, time, personId);
    const isHeld = step.type === WorkflowStateType.Hold;
    if (isHeld && countChecks(changes.database, process) <= Number(step.allowedRepeats)) {
      // Each round of checks has a deadline of its own, by which they are counted.
      const due = Math.max(nextDue(step, time, submitted), Number(process.nextCheckTime) + 1);
      const shows = due - Number(step.earlyTimeMinutes) * MINUTE;
      return checkAgain(changes, process, step, { time: submitted, shows, due });
    }
    if (number < steps.length) return beginStep(changes, process, steps, number + 1, time, submitted);
    return end(WorkflowInstanceStatus.Success, time, personId);
  };
  return (changes) => {
    closeChecks(changes, process, { time, personId });
    return { ...next(changes), lastValue: String(value) };
  };
}

/**
 * Counts the checks of the current step that are done. A check that was made too early, or without a value, is repeated
 * with the same deadline, and both count as one.
 */
const countChecks = (database: LocationDatabase, process: Row): number =>
  Number(
    database.query(
      `SELECT count(DISTINCT deadline) AS count FROM ListInstance
       WHERE workflowInstanceId = ? AND workflowStateInstanceId = ? AND active = 1 AND completionTime IS NOT NULL`,
      process.id ?? null,
      process.currentWorkflowStateInstanceId ?? null,
    )[0]?.count,
  );
