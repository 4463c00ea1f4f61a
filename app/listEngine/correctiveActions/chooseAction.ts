import { isKept, isOpen } from "./raisedLists";
import type { RaisedListRow } from "./types";

/**
 * When a corrective action was submitted, or deleted by somebody: never before it was opened, though the device's clock
 * may have been set right in between.
 */
function settledTimeOf(list: RaisedListRow): number | null {
  const isDeleted = list.isActive === 0 && list.isLinked === 1;
  const time = list.completionTime ?? (isDeleted ? (list.updateTime ?? 0) : null);
  return time === null ? null : Math.max(time, list.createTime ?? 0);
}

/** Of several lists, the one that somebody has begun counts, then the newest. */
export const findBest = (lists: readonly RaisedListRow[]): RaisedListRow | undefined =>
  lists.find(({ isBegun }) => isBegun === 1) ?? lists[0];

/**
 * Lists that were withdrawn. Where something was settled since, nobody misses them. The order of the lists says so,
 * whatever clocks say. The link decides: the server may have kept the list itself, which several devices create.
 */
function findWithdrawn(raised: readonly RaisedListRow[]): readonly RaisedListRow[] {
  const settled = raised.findIndex((list) => settledTimeOf(list) !== null);
  return raised.slice(0, settled < 0 ? undefined : settled).filter(({ isLinked }) => isLinked === 0);
}

interface Situation {
  /** The lists of the present rule. */
  readonly own: readonly RaisedListRow[];
  /** Whether the answer calls for a corrective action. */
  readonly isCalledFor: boolean;
  /** Whether the same answer brings back what it had called for. Each measured value calls for something new. */
  readonly isYesNo: boolean;
  /** When the answer was given, if another device has sent it. */
  readonly receivedTime: number | undefined;
}

interface Choice {
  /** The corrective action that stays, or comes back. */
  readonly kept: RaisedListRow | undefined;
  readonly withdrawn: readonly RaisedListRow[];
  /** Whether a new one opens. */
  readonly opens: boolean;
}

/** Decides on the corrective actions of an item. `raised` are all lists that rules have opened there, newest first. */
export function chooseAction(
  raised: readonly RaisedListRow[],
  { own, isCalledFor, isYesNo, receivedTime }: Situation,
): Choice {
  const open = raised.filter(isOpen);
  // After a submission only an answer that was given since has an action again.
  const isSettled =
    receivedTime !== undefined && own.some((list) => (settledTimeOf(list) ?? -Infinity) >= receivedTime);
  // Of a measured value, only what a device has withdrawn before it heard that somebody had begun it.
  const isLost = ({ isBegun }: RaisedListRow) => isYesNo || (receivedTime !== undefined && isBegun === 1);
  const lost = isSettled ? [] : findWithdrawn(raised).filter(isLost);
  const candidates = [...open, ...lost.filter((list) => isKept(list) || !own.some(isOpen))];
  const kept = findBest(candidates.filter((list) => (isCalledFor ? own.includes(list) : isKept(list))));
  const stays = (list: RaisedListRow) => list === kept || (isCalledFor ? list.isBegun === 1 : isKept(list));
  return { kept, withdrawn: open.filter((list) => !stays(list)), opens: isCalledFor && !kept && !isSettled };
}
