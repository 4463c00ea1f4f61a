/*
 * Runs the real benchmark on a database that is opened for each test, with a clock that moves only
 * when it is read. The long insert tests therefore end after a fixed number of steps instead of
 * seconds of real time. The tests cover a full run, leaving at different moments and a failure,
 * and after each of them the benchmark's table must be gone.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { dbManager } from "../../../database";
import { clock } from "../../../platform/clock";
import { leaveLocation, marks, openLocation, query } from "../../../testing/location.node";
import { type BenchmarkResults, startBenchmark } from "./startBenchmark";

const findTable = () => query("SELECT name FROM sqlite_master WHERE name = 'BenchTest'");

beforeEach(async () => {
  await openLocation();
  // Time passes only when somebody asks for it: a second each time.
  let now = clock.now();
  vi.spyOn(clock, "now").mockImplementation(() => (now += 1000));
});
afterEach(async () => {
  vi.restoreAllMocks();
  await leaveLocation();
});

const run = async () => {
  let results: BenchmarkResults = {};
  await startBenchmark((result) => (results = { ...results, ...result }), new AbortController().signal);
  return results;
};

test("measures both ways to write, and leaves nothing behind", async () => {
  const changes = vi.fn();
  const stop = dbManager.onChange(changes);
  const results = await run();
  stop();
  expect(Object.keys(results)).toEqual([
    "state",
    "simpleSqliteDefault",
    "simpleSqliteQuick",
    "readWriteDefault",
    "readWriteQuick",
  ]);
  expect(results.state).toEqual({ journalMode: "wal", sqliteVersion: dbManager.sqliteVersion });
  const { count = 0, duration = 0, iops, error } = results.simpleSqliteQuick ?? {};
  // The same rate computed from the reported figures: 5 rows in 12_000 ms would be 0.42 per
  // second. If there were no result, the duration would default to 0 and the comparison would
  // fail.
  expect([error, duration >= 10_000, iops]).toEqual([
    undefined,
    true,
    Math.round((count / duration) * 100_000) / 100,
  ]);
  // A rate of 1 means that the clock moved about a second for each of the 1000 rows.
  expect(results.readWriteDefault).toMatchObject({ count: 1000, writeIops: 1 });
  expect([await findTable(), await marks()]).toEqual([[], []]);
  // A change that is reported would make screens wait for the test before they show changes of people.
  expect(changes).not.toHaveBeenCalled();
});

// The number says at which call of `executeSql` somebody leaves. The third call falls into the
// first insert test; 500 and 1500 fall into the first wide test, which writes its 1000 rows before
// it reads them. The interrupted test must not be reported.
test.each([
  ["the first rows are written", 3, ["state"]],
  ["many rows are written", 500, ["state", "simpleSqliteDefault", "simpleSqliteQuick"]],
  ["rows are read", 1500, ["state", "simpleSqliteDefault", "simpleSqliteQuick"]],
])("whoever leaves while %s ends it, and the table goes", async (_, step, reported) => {
  const { write } = dbManager.connections;
  // Taken before the spy replaces the method, or the replacement would call itself without end.
  const executeSql = write.executeSql.bind(write) as typeof write.runQuery;
  const leaving = new AbortController();
  let steps = 0;
  vi.spyOn(write, "executeSql").mockImplementation((async (...batch: Parameters<typeof executeSql>) => {
    steps += 1;
    // The call that aborts is still carried out. Just one more may follow, the one that drops the
    // table, hence `step + 1` below.
    if (steps === step) leaving.abort();
    return executeSql(...batch);
  }) as typeof write.executeSql);
  const report = vi.fn<(results: BenchmarkResults) => void>();
  await startBenchmark(report, leaving.signal);
  expect(report.mock.calls.flatMap(([results]) => Object.keys(results))).toEqual(reported);
  expect([steps, await findTable()]).toEqual([step + 1, []]);
});

test("a test that fails says why, and the others run", async () => {
  // The insert tests keep a table that already exists, so their rows don't fit its columns and
  // they fail. The wide tests drop it first and succeed.
  await dbManager.runWriteQuery("CREATE TABLE BenchTest (other)");
  const { simpleSqliteDefault, readWriteDefault } = await run();
  expect(simpleSqliteDefault).toMatchObject({ error: expect.stringMatching(/column/), count: 0, iops: 0 });
  expect(readWriteDefault).toMatchObject({ count: 1000 });
  expect(await findTable()).toEqual([]);
});
