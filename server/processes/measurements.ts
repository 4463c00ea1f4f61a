import { WorkflowStateResolutionType, WorkflowStateType } from "../../app/listEngine/constants";
import { compare } from "../../app/listEngine/operators";
import type { LocationDatabase } from "../data/locationDatabase";
import type { Row, Value } from "../data/tables";
import { conditionsOf } from "./checks";

/** A temperature that somebody has measured in a check. Times are unix seconds. */
export interface Measurement {
  readonly value: number;
  readonly time: number;
  readonly personId: Value;
  /** When its check was due, and when it was submitted. */
  readonly deadline: number;
  readonly submitTime: number | null;
  /** When somebody has corrected it. What only gave way to another tablet's answer has no such time. */
  readonly correctedTime: number | null;
  /** It ends the step well. */
  readonly isGood: boolean;
  /** It ends the process. */
  readonly isBad: boolean;
}

/** An answer may have given way to another tablet's, or been submitted, before the correction came. */
const CORRECTED = `(SELECT min(createTime) FROM ItemAudit correction
  WHERE correction.listInstanceId = answer.listInstanceId AND correction.itemTemplateId = answer.itemTemplateId
    AND correction.auditPersonId IS NOT NULL AND correction.resultDouble = answer.resultDouble
    AND correction.completionTime IS answer.completionTime AND correction.personId IS answer.personId)`;

const measuredIn = (answers: string) => `
  SELECT answer.resultDouble AS value, coalesce(answer.completionTime, answer.updateTime) AS time,
    coalesce(answer.personId, list.submitPersonId) AS personId, ${CORRECTED} AS correctedTime,
    list.displayTime, list.deadline, list.completionTime AS submitTime, list.rowid AS position
  FROM ListInstance list JOIN ${answers} answer ON answer.listInstanceId = list.id
  JOIN ItemTemplate item ON item.id = answer.itemTemplateId AND item.parentId = ?3
  WHERE list.workflowInstanceId = ?1 AND list.workflowStateInstanceId = ?2 AND list.active = 1
    AND answer.active = 1 AND answer.resultDouble IS NOT NULL`;

const MEASUREMENTS = `${measuredIn("ItemResult")} UNION ALL ${measuredIn("ItemAudit")} ORDER BY position, time`;

/**
 * All that was measured in the current step of a process, in its order: what stands in the checks, and what stood there
 * before. So it doesn't matter whose tablet was the first to reach the server.
 */
export function readMeasurements(
  database: LocationDatabase,
  process: Row,
  step: Row,
  now: number,
): readonly Measurement[] {
  const conditions = conditionsOf({ database }, step);
  const rows = database.query(
    MEASUREMENTS,
    process.id ?? null,
    process.currentWorkflowStateInstanceId ?? null,
    conditions[0]?.itemTemplateParentId ?? null,
  );
  /** Nothing was done later than now, whatever a device says. */
  const timeOf = (time: Value | undefined) => Math.min(Number(time), now);
  return rows.map((row) => {
    const value = Number(row.value);
    const meets = (resolution: string) =>
      conditions.some(
        ({ resolutionType, operator, expectedResult }) =>
          resolutionType === resolution && compare(value, String(operator), Number(expectedResult)),
      );
    const time = timeOf(row.time);
    const isReached = meets(WorkflowStateResolutionType.Success);
    const isBad =
      meets(WorkflowStateResolutionType.Fail) || (step.type === WorkflowStateType.Hold && !isReached);
    return {
      value,
      time,
      personId: row.personId ?? null,
      deadline: Number(row.deadline),
      submitTime: row.submitTime == null ? null : timeOf(row.submitTime),
      correctedTime: row.correctedTime == null ? null : timeOf(row.correctedTime),
      // What was measured before its time has to be measured again when it comes.
      isGood: isReached && !isBad && time >= Number(row.displayTime),
      isBad,
    };
  });
}

interface Round {
  readonly isHeld: boolean;
  readonly deadline: number;
  /** After this, its check can't even be made late. */
  readonly latest: number;
  readonly now: number;
}

/** Whoever changes a temperature this soon has only mistyped it. Later they have measured again. */
const SLIP = 5 * 60;

/** What is entered this soon after a change belongs to it: the old temperature was cleared first, or the new one mistyped. */
const TIME_TO_ENTER = 60;

/**
 * Whether held food was too cold or too warm, though another temperature stands there now: somebody has measured it again.
 * What was cleared was a slip, however late, if nothing is entered within a minute.
 */
const wasBad = ({ isBad, time, correctedTime }: Measurement, measurements: readonly Measurement[]): boolean =>
  isBad &&
  Number(correctedTime) - time > SLIP &&
  measurements.some((one) => time < one.time && one.time <= Number(correctedTime) + TIME_TO_ENTER);

/**
 * Leaves out what was only mistyped: food at 86 degrees for which somebody has typed 68 never was at 68. But if it
 * was at 68 in time, and hours later somebody finds it at 50, that is no correction. The 68 stand.
 */
function leaveOutSlips(
  measurements: readonly Measurement[],
  { isHeld, latest }: Round,
): readonly Measurement[] {
  const last = measurements.findLast(({ correctedTime }) => correctedTime === null);
  const isStillGood = last?.isGood === true;
  return measurements.filter((one) => {
    if (one.correctedTime === null) return true;
    return isHeld ? wasBad(one, measurements) : isStillGood && one.correctedTime > latest;
  });
}

/**
 * What the measurements of a step come to. For held food one that is too cold or too warm decides, whatever else was
 * measured. For food that cools or heats a good one in time does: chowder that was at 72 degrees and then at 68 has got
 * below 70.
 */
export function judge(measurements: readonly Measurement[], round: Round) {
  const { isHeld, deadline, latest, now } = round;
  const valid = leaveOutSlips(measurements, round);
  const inTime = valid.filter(({ time }) => time <= latest);
  const good = inTime.filter((one) => one.isGood && one.deadline === deadline);
  const bad = inTime.filter(({ isBad }) => isBad);
  // Held food waits until somebody submits its check. For other food there is no time for that.
  const counts = ({ submitTime }: Measurement) => submitTime !== null || (!isHeld && now > latest);
  return {
    last: valid.at(-1),
    decisive: (isHeld ? [...bad, ...good] : [...good, ...bad]).find(counts),
    /** Only a submission is missing. */
    isAwaited: good.length > 0,
  };
}
