/*
 * Runs the function that writes punches with a fake commit, and checks that an end is moved up to
 * its start when the device shows an earlier time.
 */
import { expect, test } from "vitest";
import type { Commit } from "../../graphql/client/intention";
import { defaultFlags } from "../rules/flags";
import type { ClockAction } from "../rules/types";
import { record } from "./actions";

const CLOCK_IN = 36_000;
const BREAK = { id: "break", startTimestamp: 40_000, endTimestamp: null };
const atWork = { id: "punch", clockInTimestamp: CLOCK_IN, clockOutTimestamp: null, shiftActivities: [] };
const onBreak = { ...atWork, shiftActivities: [BREAK] };

// Each row holds the action, the time shown, the latest punch and the fields expected. A clock-out
// during a break is held to the break's start, 40,000, not to the clock-in at 36,000. In the last
// row 41,000 lies after the start and stays as it is.
test.each<readonly [ClockAction, number, typeof onBreak, object]>([
  ["CLOCK_OUT", CLOCK_IN - 3600, atWork, { clockOutTimestamp: CLOCK_IN }],
  ["CLOCK_OUT", CLOCK_IN, onBreak, { clockOutTimestamp: BREAK.startTimestamp, shiftActivityId: BREAK.id }],
  ["BREAK_IN", CLOCK_IN - 3600, atWork, { startTimestamp: CLOCK_IN }],
  ["BREAK_OUT", CLOCK_IN, onBreak, { endTimestamp: BREAK.startTimestamp }],
  ["BREAK_OUT", 41_000, onBreak, { endTimestamp: 41_000 }],
])(
  "%s at %i ends nothing before it began, although the clock was set back",
  async (action, at, latestPunch, expected) => {
    const written: unknown[] = [];
    // Keeps the variables and answers with both kinds of payload, so one fake serves punches and
    // breaks.
    const commit = async ({ variables }: { readonly variables: unknown }) => {
      written.push(variables);
      return { payload: { clockPunch: { id: "punch" }, shiftActivity: { id: "break" } }, errors: [] };
    };
    const punch = { personId: "ana", latestPunch, at, flags: defaultFlags, photo: null };
    await record(commit as unknown as Commit, action, punch);
    expect(written).toMatchObject([expected]);
  },
);
