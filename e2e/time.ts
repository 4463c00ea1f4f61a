const HOUR = 3_600_000;
const DAY = 24 * HOUR;
const WEEK = 7 * DAY;

/** Hours by which the local time is behind the universal one, so that nobody takes one for the other. */
const BEHIND = 5;

/**
 * The environment of all tests and servers of one run. In it a run always begins on a Thursday at six in the morning: the
 * weekday decides who works and what people have asked for, the hour which lists are there.
 */
export function findMorning() {
  const now = Date.now();
  // 1970 began on a Thursday.
  const six = (6 + BEHIND) * HOUR;
  // Servers are always far more than a day ahead. Only then does a tablet, which knows from its preparation how far it is
  // behind, see that a test has set its clock right. It would add the distance twice otherwise.
  const weeks = Math.ceil((now + 2 * DAY - six) / WEEK);
  // Names of such zones count westwards.
  return { TZ: `Etc/GMT+${BEHIND}`, MILLISECONDS_AHEAD: String(weeks * WEEK + six - now) };
}

/** Milliseconds. What the clock of a server says that has let no time pass, also while it is stopped. */
export const getTime = (): number => Date.now() + Number(process.env.MILLISECONDS_AHEAD);

/**
 * Unix seconds before all that is entered from now on. Devices take over the server's time from its answers, and are behind
 * it for as long as those are on their way.
 */
export const getBegin = (): number => Math.floor(getTime() / 1000) - 60;

/** Milliseconds until the clock on the wall says so. Hours from 24 on are those of the next day. */
export const timeUntil = (now: number, hour: number, minute = 0): number =>
  Math.max(0, new Date(now).setHours(hour, minute, 0, 0) - now);
