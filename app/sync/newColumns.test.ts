/*
 * Checks that a column added by an update gets its values from the server without harm to unsent
 * changes. Each test starts from a database put back to the version without `language`, then runs
 * `update`, which gives the tables to fetch again, and `renew`, which fetches them. What happens
 * between these two steps is what most needs care. The device's rows are read with `here` and the
 * server's with `there`, by the same query, so that they can be compared directly.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { dbManager, migrateUp } from "../database";
import { Person } from "../database/entities";
import { connectDevice } from "../testing/connectDevice.node";
import { startLocation, type RunningLocation } from "../testing/runningLocation.node";
import { initialSync } from "./initialSync";
import { writeLiveUpdates } from "./live/SyncConnection";
import { syncUpWorker } from "./tasks/syncUpWorker";

const IDS = ["waiting", "quiet"];
const NAME = "Lucía";
const LANGUAGE = "es";

let location: RunningLocation;
let other: Awaited<ReturnType<typeof connectDevice>>;

/**
 * Looks up the connection at each call, since the last test closes the databases and opens
 * another.
 */
const change = async (id: string, changes: Partial<ReturnType<typeof Person.create>>) => {
  const people = dbManager.connections.write.getRepository("Person");
  people.update({ id, ...changes });
  await people.save();
};
const READ = "SELECT firstName, language, timeout FROM Person WHERE id = ?";
const here = async (id: string) => (await dbManager.runReadQuery(READ, [id]))[0];
const there = (id: string) => location.server.database().query(READ, id)[0];

/** Makes the tables those of the version before people had a `language`. */
const returnToOldVersion = () =>
  dbManager.runWriteQuery([
    ["ALTER TABLE Person DROP COLUMN language"],
    ["DELETE FROM Migration WHERE name = 'migration1585176400078'"],
  ]);

const update = () => migrateUp(dbManager.connections.write);
const renew = ({ resyncTables, resyncMigrations }: Awaited<ReturnType<typeof update>>) =>
  location.run(() => initialSync(dbManager.connections.write, resyncTables, resyncMigrations));

/** Two people have a language that was chosen on another device. This one changes the first of them before the update. */
beforeEach(async () => {
  location = await startLocation();
  other = await connectDevice(location.server.address);
  for (const id of IDS)
    await other.syncUp("Person", { id, firstName: NAME, language: LANGUAGE, timeout: 0, active: 1 });
  await location.download();
  await returnToOldVersion();
  // Changes the row while its table has no `language`, so the mark of unsent data is older than
  // the column.
  await change("waiting", { timeout: 1 });
});
afterEach(() => location.stop());

test("what goes up between an update and the renewed download leaves new columns as they are", async () => {
  const migrations = await update();
  // Both people now have an empty `language` here and es on the server. Sending them must not put
  // the empty value over es, so only `timeout` may change there.
  await change("quiet", { timeout: 1 });
  await location.run(syncUpWorker);
  for (const id of IDS) expect(there(id)).toEqual({ firstName: NAME, language: LANGUAGE, timeout: 1 });
  await renew(migrations);
  for (const id of IDS) expect(await here(id)).toEqual(there(id));
  // After the download, an empty language is somebody's choice and goes up like any other change.
  await change("quiet", { language: null });
  await location.run(syncUpWorker);
  expect(there("quiet")).toMatchObject({ language: null });
});

test("the renewed download fills the new columns of waiting rows, and nothing else of them", async () => {
  await other.syncUp("Person", {
    id: "waiting",
    syncedTime: 2e9,
    firstName: "Lu",
    language: "pt",
    timeout: 0,
  });
  const [before] = await dbManager.runReadQuery("SELECT * FROM Person WHERE id = 'waiting'");
  const marks = await dbManager.runReadQuery("SELECT * FROM DirtyEvent");
  const migrations = await update();
  const row = { table: "Person", keys: ["id", "firstName", "language", "syncedTime"] };
  // A live row for a person with unsent changes. Neither L nor fr may remain: the name stays Lucía
  // here, and the language comes as pt from the download.
  await writeLiveUpdates(dbManager.connections.write, [{ ...row, rows: [["waiting", "L", "fr", 2e9]] }], 0);
  await renew(migrations);
  expect(await dbManager.runReadQuery("SELECT * FROM Person WHERE id = 'waiting'")).toEqual([
    { ...before, language: "pt" },
  ]);
  expect(await dbManager.runReadQuery("SELECT * FROM DirtyEvent")).toEqual(marks);
  await location.run(syncUpWorker);
  // Only `timeout` was changed here, so its 1 goes up, while the other device's Lu stays instead
  // of being replaced by Lucía.
  expect(there("waiting")).toEqual({ firstName: "Lu", language: "pt", timeout: 1 });
});

test("what somebody has made of a new column stays, however often the download is tried", async () => {
  const migrations = await update();
  await change("waiting", { language: "de" });
  // The pages are written, and the download ends before it is complete.
  await dbManager.runWriteQuery(
    "CREATE TRIGGER no BEFORE UPDATE ON Migration BEGIN SELECT RAISE(ABORT, 'The battery is empty'); END",
  );
  await change("quiet", { timeout: 1 });
  await expect(renew(migrations)).rejects.toThrow("The battery is empty");
  await dbManager.runWriteQuery("DROP TRIGGER no");
  // The pages of the broken download are kept, so quiet has its es although the migration isn't
  // recorded as complete.
  expect(await here("quiet")).toMatchObject({ language: LANGUAGE });

  await renew(await update());
  expect(await here("waiting")).toMatchObject({ language: "de" });
  await location.run(syncUpWorker);
  for (const id of IDS) expect(there(id)).toEqual(await here(id));
});

test.each([
  ["the old version", async () => {}],
  ["an update that has no values yet", update],
])("a location that is downloaded again takes unsent rows over from %s", async (_, prepare) => {
  await prepare();
  // As after a restart, where the location isn't open yet.
  await dbManager.closeAllConnections();
  await dbManager.moveDBToBackup(location.locationId);
  await dbManager.useDB(`${location.locationId}.db`);
  await renew(await update());
  // The `timeout` of 1 comes from the backup and es from the server; the missing or empty language
  // of the backup must not win.
  expect(await here("waiting")).toEqual({ firstName: NAME, language: LANGUAGE, timeout: 1 });
  await location.run(syncUpWorker);
  expect(there("waiting")).toEqual({ firstName: NAME, language: LANGUAGE, timeout: 1 });
});
