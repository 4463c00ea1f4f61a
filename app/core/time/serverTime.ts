import { clock } from "../../platform/clock";

/** Milliseconds by which this device's clock is behind the servers'. */
let behind = 0;

/**
 * Compares the device's clock with the time in a server's answer. A tablet whose clock is wrong would otherwise hide the
 * lists of the day, and write a wrong time beside each answer.
 */
export const compareClock = (date: string | undefined, asked: number): void => {
  // It names whole seconds, and nobody knows when between request and answer the server looked at its clock.
  const earliest = Date.parse(date ?? "");
  const latest = earliest + 999;
  const answered = clock.now();
  const isRight = (difference: number) => asked + difference <= latest && answered + difference >= earliest;
  // What is right already stays: the time must not go back and forth with every answer, since rows are ordered by it.
  if (isRight(behind)) return;
  if (isRight(0)) behind = 0;
  else if (earliest) behind = earliest > answered ? earliest - answered : latest - asked;
};

/** Milliseconds since 1970, also where the device's clock is wrong. How long something takes is for `clock` to say. */
export const getTime = (): number => clock.now() + behind;
