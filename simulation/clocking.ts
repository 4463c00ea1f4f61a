import { toGlobalId } from "../app/core/globalId";
import { nowInSeconds } from "../app/core/time";
import { createIntention } from "../app/graphql/client/intention";
import { type Chance, createChance } from "../app/platform/random/chance";
import { getClockActions, record } from "../app/timeClock/clock/actions";
import { readLatestPunch } from "../app/timeClock/records/readLatestPunch";
import { defaultFlags } from "../app/timeClock/rules/flags";
import { describeMissed } from "../app/timeClock/rules/missedTimes";
import type { ClockAction } from "../app/timeClock/rules/types";

/** The chance that somebody enters an action only later. */
const FORGOTTEN = 0.3;
/** In seconds. Nobody enters anything from before. */
const LONG_AGO = 6 * 3600;

/**
 * Presses one of the buttons that the time clock offers a person, or enters by hand what they forgot after `since`, which
 * they did last at any clock. Gives the action and its time in unix seconds.
 */
export const pressClock = async (
  chance: Chance,
  databaseId: string,
  since: number,
): Promise<{ readonly action: ClockAction; readonly at: number; readonly now: number }> => {
  const personId = toGlobalId("Person", databaseId);
  const latestPunch = await readLatestPunch(personId);
  const action = chance.pick(getClockActions({ latestClockPunch: latestPunch }, true));
  const now = nowInSeconds();
  const { limits } = describeMissed(action, latestPunch);
  const from = Math.max(now - LONG_AGO, since + 1, ...limits.map((limit) => limit.from));
  // Of its own, so that each seed goes on telling the same story of everything else.
  const memory = createChance(now);
  const isForgotten = from < now && memory.happens(FORGOTTEN);
  const at = isForgotten ? from + memory.below(now - from) : now;
  const note = isForgotten ? "Forgot it" : undefined;
  const punch = { personId, latestPunch, at, flags: defaultFlags, photo: null, note };
  await record(createIntention().begin().commit, action, punch);
  return { action, at, now };
};
