/*
 * Runs DBManager with actual SQL against the platform's database files and mocks only single
 * failures of opening or moving. Each test gets a new manager, and the files are removed after it,
 * so all tests can share the same two location ids. Promises that must stay open are raced against
 * a 20 ms timer.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { recentEntries } from "../core/logging";
import { sqlite } from "../platform/sqlite";
import { DBManager } from "./DBManager";

/**
 * Two location ids of 32 digits. A location's file is named after its id, with ".db" added.
 */
const [HERE, THERE] = ["1".repeat(32), "2".repeat(32)];
let manager: DBManager;

const addNote = (text: string) =>
  manager.runWriteQuery([
    ["CREATE TABLE IF NOT EXISTS Memo (text)"],
    ["INSERT INTO Memo VALUES (?)", [text]],
  ]);
const notes = async () => (await manager.runReadQuery("SELECT text FROM Memo")).map((row) => row.text);
/** "waiting" when the promise does not settle by itself. */
const outcome = (promise: Promise<unknown>) =>
  Promise.race([
    promise.then(
      () => "done",
      () => "failed",
    ),
    new Promise((resolve) => setTimeout(resolve, 20, "waiting")),
  ]);

beforeEach(() => {
  manager = new DBManager();
});
afterEach(async () => {
  vi.restoreAllMocks();
  // A manager that has set its open database aside gives no further turn, so closing it would wait
  // forever. The timer lets the cleanup go on.
  await Promise.race([manager.closeAllConnections(), new Promise((resolve) => setTimeout(resolve, 20))]);
  for (const name of await sqlite.list()) await sqlite.remove(name);
});

test("without an open database a query neither completes nor fails", async () => {
  // The query is not queued: opening a database later does not settle this promise, so the next
  // one is asked anew.
  expect(await outcome(manager.runReadQuery("SELECT 1"))).toBe("waiting");
  await manager.useDB(`${HERE}.db`);
  expect(await manager.runReadQuery("SELECT 1 AS one")).toEqual([{ one: 1 }]);
  await manager.closeAllConnections();
  expect(await outcome(manager.runWriteQuery("SELECT 1"))).toBe("waiting");
});

test("after a failed opening the next try opens the file", async () => {
  // Only the first call fails. The second `useDB` reaches the real `open`.
  vi.spyOn(sqlite, "open").mockRejectedValueOnce(new Error("disk full"));
  await expect(manager.useDB(`${HERE}.db`)).rejects.toThrow("disk full");
  expect(manager.currentDB).toBeNull();
  await manager.useDB(`${HERE}.db`);
  await addNote("kept");
  expect(await notes()).toEqual(["kept"]);
});

test("another location gets its own file, and what held the old one cannot write any more", async () => {
  // The calls take turns. The second finds the name already current and opens nothing.
  await Promise.all([manager.useDB(`${HERE}.db`), manager.useDB(`${HERE}.db`)]);
  await addNote("here");
  // Kept across the change of location: `useDB` closes this very object, so its later write must
  // be rejected.
  const old = manager.connections.write;
  await manager.useDB(`${THERE}.db`);
  await addNote("there");
  expect(await notes()).toEqual(["there"]);
  await expect(old.runQuery("INSERT INTO Memo VALUES ('late')")).rejects.toThrow("No database connection");

  const extra = await manager.getConnection(HERE);
  expect(await extra?.runQuery("SELECT text FROM Memo")).toEqual([{ text: "here" }]);
  await extra?.close();
  expect(await manager.getConnection(THERE)).toBe(manager.connections.write);
  // An id without a database gives null, not an error.
  expect(await manager.getConnection("3".repeat(32))).toBeNull();
  expect(await manager.getConnection("../secrets")).toBeNull();
});

test("closing one of two connections to a file leaves the other working", async () => {
  await manager.useDB(`${HERE}.db`);
  await addNote("here");
  await manager.useDB(`${THERE}.db`);
  const [first, second] = await Promise.all([manager.getConnection(HERE), manager.getConnection(HERE)]);
  await first?.close();
  // Closing again must do nothing. A second release could take the file away from `second`.
  await first?.close();
  expect(await second?.runQuery("SELECT text FROM Memo")).toHaveLength(1);
  await second?.close();
  await sqlite.remove(`${HERE}.db`);
});

test("a connection that was opened for one piece of work ends with it, the shared one does not", async () => {
  await manager.useDB(`${HERE}.db`);
  // There is no file for this id yet, so the work is not run.
  expect(await manager.withConnection(THERE, async () => "found")).toBeNull();
  await manager.useDB(`${THERE}.db`);
  // The other location is open, so this connection belongs to the call. Whether it is shared is
  // settled before the work starts, so it is still closed after the manager has closed its own.
  const own = await manager.withConnection(HERE, async (connection) => {
    // The person leaves the location while the query runs.
    await manager.closeAllConnections();
    return connection;
  });
  await manager.useDB(`${HERE}.db`);
  const shared = await manager.withConnection(HERE, async (connection) => connection);
  expect([own, shared].map((connection) => connection?.isDbConnected())).toEqual([false, true]);
});

test("tells of which tables rows have changed, in the open database only and not of marks", async () => {
  // Opened first only to create its file, which `getConnection` needs further down.
  await manager.useDB(`${THERE}.db`);
  await manager.useDB(`${HERE}.db`);
  const { write } = manager.connections;
  await write.executeSql([
    ['CREATE TABLE "Group" (id PRIMARY KEY, name)'],
    ["CREATE TABLE Note (id PRIMARY KEY)"],
    ["CREATE TABLE DirtyEvent (id)"],
  ]);
  let changed: readonly string[] = [];
  manager.onChange((tables) => (changed = tables));
  const tablesOf = async (change: () => Promise<unknown>) => {
    // Emptied before each change, so a list left from the previous one can't pass for a new
    // report.
    changed = [];
    await change();
    return changed.toSorted();
  };
  const run = (...statements: readonly string[]) =>
    tablesOf(() => write.executeSql(statements.map((sql) => [sql])));

  expect(await run("INSERT INTO Note VALUES (1)", "INSERT INTO \"Group\" VALUES (1, 'a')")).toEqual([
    "Group",
    "Note",
  ]);
  // Id 1 exists already, so the first statement changes no row. The second does add one, but marks
  // are not reported.
  expect(await run("INSERT OR IGNORE INTO Note VALUES (1)", "INSERT INTO DirtyEvent VALUES (1)")).toEqual([]);
  expect(await run('UPDATE "Group" SET name = 1 WHERE id = 2', "SELECT * FROM Note")).toEqual([]);
  // Only the table being updated counts, not the one read in the subquery.
  expect(await run('UPDATE OR REPLACE "Group" SET name = 1 WHERE id IN (SELECT id FROM Note)')).toEqual([
    "Group",
  ]);
  expect(await run("DELETE FROM Note RETURNING id")).toEqual(["Note"]);

  const rows = [[1, "cooks"]];
  const groups = 'INSERT INTO "Group" VALUES (?, ?) ON CONFLICT DO UPDATE SET name = excluded.name';
  // The first run changes the name from 1 to "cooks". On a repeat both names are equal, the WHERE
  // skips the update and the count is 0.
  const many = [
    { sql: `${groups} WHERE name <> excluded.name`, rows },
    { sql: "INSERT INTO Note VALUES (?)", rows: [[2]] },
  ];
  expect(await tablesOf(() => write.writeRows(many, "NORMAL"))).toEqual(["Group", "Note"]);
  // Leaves out the second statement, since inserting id 2 again would break the primary key.
  expect(await tablesOf(() => write.writeRows(many.slice(0, 1), "NORMAL"))).toEqual([]);

  const elsewhere = await manager.getConnection(THERE);
  await elsewhere?.runQuery("CREATE TABLE Note (id)");
  // This write does change a row, but in a file that is not the current one, so the manager's
  // listener is not called.
  expect(await tablesOf(async () => elsewhere?.runQuery("INSERT INTO Note VALUES (1)"))).toEqual([]);
  await elsewhere?.close();
});

test("a location's database moved aside leaves an empty place", async () => {
  await manager.useDB(`${HERE}.db`);
  await addNote("here");
  await expect(manager.moveDBToBackup(THERE)).rejects.toThrow(`db file does not exist, ${THERE}.db`);
  // The database is already closed when the move fails. The manager opens it again, which is why
  // the notes can still be read.
  vi.spyOn(sqlite, "move").mockRejectedValueOnce(new Error("disk full"));
  await expect(manager.moveDBToBackup(HERE)).rejects.toThrow("disk full");
  expect(await notes()).toEqual(["here"]);

  const moving = manager.moveDBToBackup(HERE);
  // Waits until the move has closed the database but not finished. `getConnection` then queues
  // behind it, and its turn never comes.
  while (manager.currentDB) await Promise.resolve();
  const second = manager.getConnection(HERE);
  expect(await moving).toBe(true);
  expect(await outcome(second)).toBe("waiting");
  expect(await sqlite.list()).toEqual([expect.stringMatching(/^backup_\d+_1+\.db$/)]);
  expect(await outcome(manager.useDB(`${HERE}.db`))).toBe("waiting");
  // Once the manager has ended, this returns the current connection, now null, without queueing.
  expect(await manager.getConnection(HERE)).toBeNull();
});

test("a failed batch is logged without what people entered", async () => {
  await manager.useDB(`${HERE}.db`);
  await expect(manager.runWriteQuery("INSERT INTO Nowhere VALUES (?, ?)", ["4711", 3])).rejects.toThrow(
    "Nowhere",
  );
  const entry = recentEntries().at(-1);
  // Each parameter appears only as the name of its type: "4711" becomes "string" and 3 becomes
  // "number".
  expect(entry).toMatchObject({
    signature: "QUICK_CONNECTION_SQL_FAILED",
    fields: { json: '[["INSERT INTO Nowhere VALUES (?, ?)",["string","number"]]]' },
  });
  expect(JSON.stringify(entry?.fields)).not.toContain("4711");
});
