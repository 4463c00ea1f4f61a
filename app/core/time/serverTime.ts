import { clock } from "../../platform/clock";

/** Milliseconds by which this device's clock is behind the servers'. */
let behind = 0;

/**
 * Compares the device's clock with the time in a server's answer. A tablet whose clock is wrong would otherwise hide the
 * lists of the day, and write a wrong time beside each answer.
 */
export const compareClock = (date: string | undefined, asked: number): void => {
  // It names whole seconds.
  const earliest = Date.parse(date ?? "");
  const latest = earliest + 999;
  const answered = clock.now();
  // Nobody knows when in between the server looked at its clock.
  if (earliest > answered) behind = earliest - answered;
  else if (latest < asked) behind = latest - asked;
  else if (earliest) behind = 0;
};

/** Milliseconds since 1970, also where the device's clock is wrong. How long something takes is for `clock` to say. */
export const getTime = (): number => clock.now() + behind;
