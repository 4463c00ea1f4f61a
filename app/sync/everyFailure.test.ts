/*
 * Makes a single call to storage or network throw, then checks that an undisturbed sync or
 * download afterwards puts everything right. Each loop moves the failure one call further,
 * starting at the first, until the work ends with fewer calls than that. Each test has its own
 * running location, whose list of errors must be empty at the end.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { syncedTables } from "../../server/data/tables";
import { quoteName, quoteNames } from "../database/sql";
import { testFaults } from "../platform/faults.node";
import { connectDevice } from "../testing/connectDevice.node";
import { startLocation, type RunningLocation } from "../testing/runningLocation.node";
import { readLastSync } from "./engine/lastSync";
import { syncDown } from "./tasks/syncDownTask";
import { syncUpWorker } from "./tasks/syncUpWorker";

let location: RunningLocation;
beforeEach(async () => {
  location = await startLocation();
});
afterEach(async () => {
  testFaults.release();
  await location.stop();
  expect(location.errors).toEqual([]);
});

/** Lets the `at`-th call to storage or network fail. Gives false when there were fewer calls. */
const failAt = async (at: number, work: () => Promise<unknown>): Promise<boolean> => {
  let left = at;
  const count = () => {
    left -= 1;
    // Only the call that brings the count to exactly 0 throws; later ones make it negative and
    // pass. With `at` 3 and two calls, `left` ends at 1 and the result is false.
    if (left === 0) throw new TypeError("Fails on purpose");
  };
  const { fetch } = globalThis;
  testFaults.watch(count);
  globalThis.fetch = async (...request) => {
    count();
    return fetch(...request);
  };
  try {
    // Nothing is caught here, so `work` has to deal with the failure itself, or the test ends with
    // it.
    await work();
  } finally {
    testFaults.release();
    globalThis.fetch = fetch;
  }
  return left <= 0;
};

test("whichever step of a sync fails, the next one makes up for it", async () => {
  await location.download();
  const other = await connectDevice(location.server.address);
  const results = location.write.getRepository("ItemResult");
  const [mine = "", theirs = ""] = await location.openItems();
  const sync = async () => {
    await location.run(syncUpWorker);
    await location.run(syncDown);
  };
  await sync();
  for (let at = 1, hasFailed = true; hasFailed; at += 1) {
    const resultText = `answer ${at}`;
    // One item changes on this device and one on the other, so a round covers both directions. The
    // text is new in each round, so that rows left from the last one can't pass.
    results.update({ id: mine, resultText });
    await results.save();
    const syncedTime = await readLastSync(location.write);
    await other.syncUp("ItemResult", { id: theirs, syncedTime, resultText });
    hasFailed = await failAt(at, sync);
    await sync();

    const ids = JSON.stringify([mine, theirs]);
    const sql = "SELECT resultText FROM ItemResult WHERE id IN (SELECT value FROM json_each(?))";
    expect(await location.write.runQuery(sql, [ids]), `${at}`).toEqual([{ resultText }, { resultText }]);
    expect(location.server.database().query(sql, ids), `${at}`).toEqual([{ resultText }, { resultText }]);
    expect(await location.write.runQuery("SELECT * FROM DirtyEvent")).toEqual([]);
    expect(location.state.syncInfo).toMatchObject({ syncUpError: null, syncDownError: null });
    expect(at).toBeLessThan(200);
  }
});

test("whichever step of a first download fails, the next try ends with the server's rows", async () => {
  const tables = [...syncedTables.values()].filter(
    ({ syncDown: comesDown, name }) => comesDown && name !== "PhysicalDevice",
  );
  const readAll = tables.map(
    ({ name, sent, entity }) =>
      `SELECT ${quoteNames(sent)} FROM ${quoteName(name)} ORDER BY ${quoteNames(entity.primaryKeys)}`,
  );
  for (let at = 1, hasFailed = true; hasFailed; at += 1) {
    hasFailed = await failAt(at, () => location.download().catch(() => {}));
    // The failed try may have left errors, which `afterEach` would count against the test.
    location.errors.length = 0;
    await location.download();
    const here = await location.write.executeSql(
      readAll.map((sql) => [sql]),
      { verbose: true },
    );
    // Read again each time, since the location's data change during the day.
    const there = readAll.map((sql) => location.server.database().query(sql));
    expect(here.map(({ rows }) => rows)).toEqual(there);
    // Without the rows and the stored sync times, the next round starts as a first download again.
    const empty = [...tables.map(({ name }) => name), "LastSyncedTimes"];
    await location.write.executeSql(empty.map((name) => [`DELETE FROM ${quoteName(name)}`]));
    expect(at).toBeLessThan(1000);
  }
});
