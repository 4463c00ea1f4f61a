/*
 * Tests that writes to chosen tables lead to a call once they calm down, both with a plain
 * callback and with a saga step in a background task. Writes go to a real location database, while
 * `driveClock` moves the time, so no test waits.
 */
import { call, type SagaGenerator } from "typed-redux-saga";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { recentEntries } from "../core/logging";
import { driveClock } from "../testing/clock";
import { deferred } from "../testing/deferred";
import { insert, leaveLocation, openLocation } from "../testing/location.node";
import { idOf } from "../testing/people";
import { openStore } from "../testing/store";
import { followTables, followTablesInTask } from "./followTables";

const time = driveClock();
beforeEach(openLocation);
afterEach(leaveLocation);

let count = 0;
const write = async (table: "Note" | "Printer") => {
  count += 1;
  await insert(table, [{ id: idOf(`row ${count}`) }]);
};
/**
 * Tests compare this with an earlier count, since the log may hold older entries.
 */
const failures = () => recentEntries().filter(({ signature }) => signature === "CHANGE_NOT_FOLLOWED").length;

test("a burst of writes is followed once, an endless one from time to time, and other tables not at all", async () => {
  const follow = vi.fn();
  const stop = followTables(["Note"], follow);
  const writeFor = async (seconds: number) => {
    for (let second = 0; second < seconds; second++) {
      await write("Note");
      await time.advance(1000);
    }
  };
  await writeFor(5);
  // Writes one second apart keep putting the call off.
  expect(follow).not.toHaveBeenCalled();
  await write("Printer");
  // The last note is now two seconds old but the printer only one, so the call shows that the
  // printer did not start the wait anew.
  await time.advance(1000);
  expect(follow).toHaveBeenCalledOnce();
  await time.advance(60_000);
  await writeFor(35);
  // These 35 writes leave no pause, so the second call comes from a limit on how long a burst can
  // put it off.
  expect(follow).toHaveBeenCalledTimes(2);
  stop();
  await write("Note");
  // No timer may be left once the following has stopped.
  expect(time.pending).toBe(0);
});

test("a failure is noted, and the next change is followed all the same", async () => {
  const before = failures();
  const follow = vi.fn(() => Promise.reject(new Error("disk error")));
  // With null in place of a list, writes to both tables count.
  const stop = followTables(null, follow);
  for (const table of ["Note", "Printer"] as const) {
    await write(table);
    await time.advance(2000);
  }
  expect([follow.mock.calls.length, failures() - before]).toEqual([2, 2]);
  stop();
});

test("a background task takes one step after the other, and with it ends the following", async () => {
  const before = failures();
  const steps = [deferred<void>(), deferred<void>()];
  const begun = vi.fn();
  function* step(): SagaGenerator<void> {
    begun();
    // The first step waits for the first promise, the second for the other.
    yield* call(() => steps[begun.mock.calls.length - 1]?.promise);
  }
  const task = openStore({}).runTask(() => followTablesInTask(["Note"], step));
  for (let change = 0; change < 3; change++) {
    await write("Note");
    await time.advance(2000);
  }
  // The first step still hangs, so the later two changes have to wait.
  expect(begun).toHaveBeenCalledTimes(1);
  steps[0]?.reject(new Error("disk error"));
  await time.advance(0);
  // Both waiting changes share one second step, and the failed one is logged.
  expect([begun.mock.calls.length, failures() - before]).toEqual([2, 1]);
  // The second step is still unfinished here, so cancelling has to end it too.
  task.cancel();
  await write("Note");
  expect(time.pending).toBe(0);
});
