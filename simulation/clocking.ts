import { toGlobalId } from "../app/core/globalId";
import { nowInSeconds } from "../app/core/time";
import { createIntention } from "../app/graphql/client/intention";
import type { Chance } from "../app/platform/random/chance";
import { getClockActions, record } from "../app/timeClock/clock/actions";
import { readLatestPunch } from "../app/timeClock/records/readLatestPunch";
import { defaultFlags } from "../app/timeClock/rules/flags";
import type { ClockAction } from "../app/timeClock/rules/types";

/** Presses one of the buttons that the time clock offers a person. Gives its action and the time in unix seconds. */
export const pressClock = async (
  chance: Chance,
  databaseId: string,
): Promise<{ readonly action: ClockAction; readonly at: number }> => {
  const personId = toGlobalId("Person", databaseId);
  const latestPunch = await readLatestPunch(personId);
  const action = chance.pick(getClockActions({ latestClockPunch: latestPunch }, true));
  const at = nowInSeconds();
  const punch = { personId, latestPunch, at, flags: defaultFlags, photo: null };
  await record(createIntention().begin().commit, action, punch);
  return { action, at };
};
