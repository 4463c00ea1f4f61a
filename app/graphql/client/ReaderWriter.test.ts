/*
 * Checks when ReaderWriter starts, repeats and holds back reads around writes. Each test ends its
 * operations by hand, which fixes the order of events, and counts the runs to see whether a read
 * was started again.
 */
import { expect, test } from "vitest";
import { driveClock } from "../../testing/clock";
import { deferred } from "../../testing/deferred";
import { ReaderWriter } from "./ReaderWriter";

/**
 * Repeated and held-back reads start from a timer of 0 ms, so a test has to advance the clock
 * before it can see them.
 */
const time = driveClock();

/** An operation that ends when the test says so, and counts how often it was started. */
const operation = () => {
  const runs: ReturnType<typeof deferred<string>>[] = [];
  return {
    run: () => {
      const run = deferred<string>();
      runs.push(run);
      return run.promise;
    },
    runs,
  };
};

test("a read that met no write keeps its first result", async () => {
  const queue = new ReaderWriter();
  const read = operation();
  const result = queue.enqueueReadOp(read.run);
  read.runs[0]?.resolve("first");
  await expect(result).resolves.toBe("first");
  expect(read.runs).toHaveLength(1);
});

test.each([
  ["ends before the write does", ["read", "write"]],
  ["ends after the write", ["write", "read"]],
])("a read that was in flight when a write began and %s is run again", async (_, order) => {
  const queue = new ReaderWriter();
  const [read, write] = [operation(), operation()];
  const result = queue.enqueueReadOp(read.run);
  const written = queue.enqueueWriteOp(write.run);
  // In both orders the read takes number 2 and the write takes 3 at its start and 4 at its end.
  // The read's 2 is below the last write's number either way, so "old" is dropped. The second run
  // takes 5 and holds.
  for (const next of order) {
    expect(read.runs).toHaveLength(1);
    (next === "read" ? read : write).runs[0]?.resolve("old");
    await time.advance(0);
  }
  await written;
  expect(read.runs).toHaveLength(2);
  read.runs[1]?.resolve("new");
  await expect(result).resolves.toBe("new");
});

test("reads wait until the last of several writes has ended, also one that failed", async () => {
  const queue = new ReaderWriter();
  const [read, first, second] = [operation(), operation(), operation()];
  const writes = [queue.enqueueWriteOp(first.run), queue.enqueueWriteOp(second.run)];
  const result = queue.enqueueReadOp(read.run);
  expect([first.runs.length, second.runs.length, read.runs.length]).toEqual([1, 1, 0]);

  // One write is still running, so the end of this one must not release the read.
  first.runs[0]?.resolve("");
  await time.advance(0);
  expect(read.runs).toHaveLength(0);

  // A failed write counts as ended too; otherwise the read would wait forever.
  second.runs[0]?.reject(new Error("disk full"));
  await expect(writes[1]).rejects.toThrow("disk full");
  await time.advance(0);
  read.runs[0]?.resolve("read");
  await expect(result).resolves.toBe("read");
});

test("a read that fails is not run again", async () => {
  const queue = new ReaderWriter();
  const read = operation();
  const result = queue.enqueueReadOp(read.run);
  // This write starts and ends while the read is in flight, so a successful result would have been
  // thrown away. An error skips that comparison and goes straight to the caller.
  await queue.enqueueWriteOp(async () => {});
  read.runs[0]?.reject(new Error("no such table"));
  await expect(result).rejects.toThrow("no such table");
  // Gives the timer set by the write's end its chance, so that a wrong second run would be
  // counted.
  await time.advance(0);
  expect(read.runs).toHaveLength(1);
});
