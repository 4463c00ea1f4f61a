/*
 * Runs the first download of a location against a test server that breaks off, answers with
 * rubbish or is slow, and then compares the tables on both sides. The recorded requests show which
 * pages were asked for, so a test can tell a resumed download from one that began again. Before
 * the comparison the tests run the upload and then one more receive, so that changes from either
 * side have crossed. Each test has a location of its own, which is stopped at its end.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { syncedTables } from "../../server/data/tables";
import { quoteName, quoteNames } from "../database/sql";
import { clock, testClock } from "../platform/clock/index.node";
import { connectDevice } from "../testing/connectDevice.node";
import { startLocation, type RunningLocation } from "../testing/runningLocation.node";
import { readLastSync } from "./engine/lastSync";
import { receiveData } from "./engine/receive";
import { initialSync } from "./initialSync";
import { syncUpWorker } from "./tasks/syncUpWorker";

const PAGE = "/api/syncDownInitial";
/**
 * More than two pages of 4096 rows, as 2 × 4096 = 8192, so that a download can be cut off in the
 * middle of this one table.
 */
const PLACES = 9000;

let location: RunningLocation;
beforeEach(async () => {
  location = await startLocation();
});
afterEach(() => location.stop());

/**
 * All rows get one change time and go in as one transaction. The city is part of the id, so a
 * second call needs another city.
 */
const addPlaces = (city: string) => {
  const database = location.server.database();
  const table = syncedTables.get("GeoLocation");
  if (!table) throw new Error("The table is gone");
  const time = database.clock.change();
  database.transaction(() => {
    for (let at = 0; at < PLACES; at += 1) database.insert(table, { id: `${city} ${at}`, city }, time);
  });
};

/** Every downloaded table has the same rows here and on the server. */
const expectSameRows = async () => {
  for (const { name, sent, entity, syncDown } of syncedTables.values()) {
    if (!syncDown || name === "PhysicalDevice") continue;
    // Sorted by primary key, because the two results are compared as lists and the order of rows
    // is not fixed otherwise.
    const sql = `SELECT ${quoteNames(sent)} FROM ${quoteName(name)} ORDER BY ${quoteNames(entity.primaryKeys)}`;
    expect(await location.write.runQuery(sql), name).toEqual(location.server.database().query(sql));
  }
};

const pages = () =>
  location.requests.sent
    .filter(({ path }) => path === PAGE)
    .map(({ body: { pageNumber, pageSize, timestamp } }) => ({ pageNumber, pageSize, timestamp }));

test("a first download that is cut off goes on where it was, and ends with the server's rows", async () => {
  addPlaces("Oslo");
  // The versions of the server's rows are ahead since its clock was.
  location.serverClock.ahead = 86_400_000;
  location.server.database().clock.read();
  location.serverClock.ahead = 0;
  // The outer hook only sets the inner one. So the fault starts at the second request for a page,
  // when the first page has already been asked for.
  location.requests.beforeAnswer(PAGE, () => {
    location.requests.beforeAnswer(PAGE, () => location.server.faults.add({ kind: "fail", status: 503 }));
  });
  await expect(location.download()).rejects.toThrow("503");
  const { initialSyncCompleted } = location.state.syncInfo;
  expect(initialSyncCompleted).toBeGreaterThan(4000);
  // The time that the broken run has sent with its pages. The resumed run has to send the same
  // one, or its pages would belong to another state of the server.
  const timestamp = pages()[1]?.timestamp;

  location.server.faults.clear();
  location.requests.sent.length = 0;
  // Changes made during the download come with the next sync.
  const other = await connectDevice(location.server.address);
  await other.syncUp("GeoLocation", { id: "Oslo 0", syncedTime: timestamp, city: "Bergen" });
  await location.download();
  // The list of requests was emptied, so this is the first page of the second run. Page 3 shows
  // that the stored rows are not fetched again.
  expect(pages()[0]).toEqual({ pageNumber: 3, pageSize: 4096, timestamp });
  const { initialSyncTotal, lastSynced } = location.state.syncInfo;
  expect(location.state.syncInfo.initialSyncCompleted).toBe(initialSyncTotal);
  // `lastSynced` is in seconds and the clock in milliseconds. The server's row versions are a day
  // ahead here, but the time of the last sync must not lie in the future.
  expect(lastSynced).toBeLessThanOrEqual(clock.now() / 1000);
  await location.run(syncUpWorker);
  await receiveData(location.write);
  await expectSameRows();
});

// `{}` and the answer with an empty list are valid JSON, so it is not enough that an answer can be
// parsed. Taken as a last page, they would end the download without any rows.
test.each([
  undefined,
  "{}",
  '{"statusCode":200,"hasMore":false,"data":[]}',
  '{"statusCode":200,"data":[{"ta',
])(
  "a first download that is answered with %j fails, and the next try brings the whole location",
  async (text) => {
    const end = location.server.faults.add({ kind: "rubbish", text, path: "/api/sync" });
    await expect(location.download()).rejects.toThrow("The server's answer could not be read");
    // Still zero, so the next try starts as a first download and not as a sync of later changes.
    expect(await readLastSync(location.write)).toBe(0);
    end();
    await location.download();
    await location.run(syncUpWorker);
    await receiveData(location.write);
    await expectSameRows();
  },
);

test("on a slow network the pages get smaller, and none is left out", async () => {
  addPlaces("Oslo");
  const time = testClock.takeOver(clock.now());
  // Half a minute passes while the second page is being answered, which makes just that page look
  // slow.
  location.requests.beforeAnswer(PAGE, () =>
    location.requests.beforeAnswer(PAGE, () => time.advance(30_000)),
  );
  await location.download();
  testClock.release();
  // The number counts pages of the size beside it. When the size falls the number has to be worked
  // out anew, or rows would be skipped or fetched twice.
  expect(pages()[2]).toMatchObject({ pageNumber: 5, pageSize: 1024 });
  await location.run(syncUpWorker);
  await receiveData(location.write);
  await expectSameRows();
});

test("tables that a migration wants anew come without touching unsent answers or the time of the last sync", async () => {
  await location.download();
  const lastSync = await readLastSync(location.write);
  const results = location.write.getRepository("ItemResult");
  const [first, second] = await results.find({ limit: 2 });
  // Saved through the repository, this counts as an answer still to be sent. The plain SQL for the
  // second row leaves no such mark, so that row may be overwritten.
  results.update({ id: first?.id, resultText: "not sent yet" });
  await results.save();
  await location.write.runQuery("UPDATE ItemResult SET resultText = 'outdated' WHERE id = ?", [
    second?.id ?? "",
  ]);
  // Without a sync time the migration still waits for its tables. The last check of this test sees
  // that `initialSync` has filled it in.
  await location.write.runQuery("UPDATE Migration SET syncTime = NULL WHERE name = 'migration1571870800078'");

  await location.run(() => initialSync(location.write, ["ItemResult"], ["migration1571870800078"]));
  expect(await results.findOne({ where: { id: first?.id ?? "" } })).toMatchObject({
    resultText: "not sent yet",
  });
  expect(await results.findOne({ where: { id: second?.id ?? "" } })).toMatchObject({
    resultText: second?.resultText,
  });
  // Only one table was fetched. A later time here would make the next sync pass over changes in
  // the other tables.
  expect(await readLastSync(location.write)).toBe(lastSync);
  expect(await location.write.runQuery("SELECT name FROM Migration WHERE syncTime IS NULL")).toEqual([]);
});
