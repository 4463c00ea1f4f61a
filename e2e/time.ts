const HOUR = 3_600_000;
const DAY = 24 * HOUR;
const WEEK = 7 * DAY;

/** The same offset all year round. Names like this one count westwards. */
const HOURS_BEHIND = 5;
const TZ = `Etc/GMT+${HOURS_BEHIND}`;

/**
 * For the environment of all tests and servers of one run: there it is a Thursday at six in the morning, whenever the run
 * begins. The weekday decides who works and what they have asked for, the hour which lists are there.
 */
export function findTime(): { readonly TZ: string; readonly MILLISECONDS_AHEAD: string } {
  const now = Date.now();
  // 1970 began on a Thursday.
  const morning = (6 + HOURS_BEHIND) * HOUR;
  // Always more than a day ahead. Only then does a tablet, which knows from its preparation how far it is behind, see that a
  // test has set its clock right. It would add the distance twice otherwise.
  const weeks = Math.ceil((now + 2 * DAY - morning) / WEEK);
  return { TZ, MILLISECONDS_AHEAD: String(morning + weeks * WEEK - now) };
}

/** Milliseconds. What the clock of a server says that has let no time pass, also while it is stopped. */
export const now = (): number => Date.now() + Number(process.env.MILLISECONDS_AHEAD);

/**
 * Unix seconds. Earlier than whatever is entered from now on: devices take over the server's time from its answers, and are
 * behind it for as long as those are on their way.
 */
export const beforeNow = (): number => Math.floor(now() / 1000) - 60;

/** Milliseconds until the clock on the wall says so. Hours from 24 on are those of the next day. */
export const timeUntil = (now: number, hour: number, minute = 0): number =>
  Math.max(0, new Date(now).setHours(hour, minute, 0, 0) - now);
