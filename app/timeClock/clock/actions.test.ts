import { expect, test } from "vitest";
import type { Commit } from "../../graphql/client/intention";
import { defaultFlags } from "../rules/flags";
import type { ClockAction } from "../rules/types";
import { record } from "./actions";

const CLOCK_IN = 36_000;
const BREAK = { id: "break", startTimestamp: 40_000, endTimestamp: null };
const latestPunch = {
  id: "punch",
  clockInTimestamp: CLOCK_IN,
  clockOutTimestamp: null,
  shiftActivities: [BREAK],
};

test.each<readonly [ClockAction, number, object]>([
  ["CLOCK_OUT", CLOCK_IN - 3600, { clockOutTimestamp: CLOCK_IN }],
  ["BREAK_IN", CLOCK_IN - 3600, { startTimestamp: CLOCK_IN }],
  ["BREAK_OUT", CLOCK_IN, { endTimestamp: BREAK.startTimestamp }],
  ["BREAK_OUT", 41_000, { endTimestamp: 41_000 }],
])("%s at %i ends nothing before it began, although the clock was set back", async (action, at, expected) => {
  const written: unknown[] = [];
  const commit = async ({ variables }: { readonly variables: unknown }) => {
    written.push(variables);
    return { payload: { clockPunch: { id: "punch" }, shiftActivity: { id: "break" } }, errors: [] };
  };
  const punch = { personId: "ana", latestPunch, at, flags: defaultFlags, photo: null };
  await record(commit as unknown as Commit, action, punch);
  expect(written).toMatchObject([expected]);
});
