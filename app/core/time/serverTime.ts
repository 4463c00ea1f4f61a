import { clock } from "../../platform/clock";
import { keyValue } from "../../platform/keyValue";
import { attempt } from "../async/attempt";
import { STORAGE_KEY } from "../storageKeys";

interface Correction {
  /** Milliseconds by which this device's clock is behind the servers'. */
  readonly behind: number;
  /** What it showed when that was known. */
  readonly knownAt: number;
}

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

let correction: Correction = { behind: 0, knownAt: 0 };

/**
 * Whether somebody has set the clock right since: it went back by more than a small adjustment, or made up the days that it
 * was behind. A few hours forward prove nothing, since it may have run for as long.
 */
const isSetRight = ({ behind, knownAt }: Correction, now: number): boolean => {
  const passed = now - knownAt;
  return behind < 0 ? passed < Math.max(behind / 2, -HOUR) : behind >= DAY && passed >= behind;
};

const behindAt = (now: number): number => (isSetRight(correction, now) ? 0 : correction.behind);

/** For the next start, which may have no network. A clock that was always right leaves nothing to keep. */
const keep = (behind: number, knownAt: number): void => {
  if (behind === correction.behind && (behind === 0 || Math.abs(knownAt - correction.knownAt) < HOUR)) return;
  correction = { behind, knownAt };
  const text = JSON.stringify(correction);
  void attempt("CLOCK_CORRECTION_NOT_KEPT", () => keyValue.set(STORAGE_KEY.CLOCK_CORRECTION, text));
};

/** To be called at the start, before anything asks for the time of day. */
export const recallCorrection = async (): Promise<void> => {
  const text = await keyValue.get(STORAGE_KEY.CLOCK_CORRECTION);
  // A server may have answered already.
  if (text !== null && correction.knownAt === 0) correction = JSON.parse(text) as Correction;
};

/**
 * Compares the device's clock with the time in a server's answer. A tablet whose clock is wrong would otherwise hide the
 * lists of the day, and write a wrong time beside each answer.
 */
export const compareClock = (date: string | undefined, asked: number): void => {
  // It names whole seconds, and nobody knows when between request and answer the server looked at its clock.
  const earliest = Date.parse(date ?? "");
  if (!earliest) return;
  const latest = earliest + 999;
  const answered = clock.now();
  const isRight = (difference: number) => asked + difference <= latest && answered + difference >= earliest;
  // What is right already stays: the time must not go back and forth with every answer, since rows are ordered by it.
  const right = [behindAt(answered), 0].find(isRight);
  keep(right ?? (earliest > answered ? earliest - answered : latest - asked), answered);
};

/** Milliseconds since 1970, also where the device's clock is wrong. How long something takes is for `clock` to say. */
export const getTime = (): number => {
  const now = clock.now();
  return now + behindAt(now);
};
