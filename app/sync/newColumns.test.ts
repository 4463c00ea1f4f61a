import { afterEach, beforeEach, expect, test } from "vitest";
import { dbManager, migrateUp } from "../database";
import { Phone } from "../database/entities";
import { connectDevice } from "../testing/connectDevice.node";
import { startLocation, type RunningLocation } from "../testing/runningLocation.node";
import { initialSync } from "./initialSync";
import { writeLiveUpdates } from "./live/SyncConnection";
import { syncUpWorker } from "./tasks/syncUpWorker";

const IDS = ["waiting", "quiet"];
const NUMBER = 7_700_900_123;
const TYPED = "07700 900123";

let location: RunningLocation;
let other: Awaited<ReturnType<typeof connectDevice>>;

const change = async (id: string, changes: Partial<ReturnType<typeof Phone.create>>) => {
  const phones = dbManager.connections.write.getRepository("Phone");
  phones.update({ id, ...changes });
  await phones.save();
};
const READ = 'SELECT number, typedNumber, "primary" FROM Phone WHERE id = ?';
const here = async (id: string) => (await dbManager.runReadQuery(READ, [id]))[0];
const there = (id: string) => location.server.database().query(READ, id)[0];

/** Makes the tables those of the version before phones had `typedNumber`. */
const returnToOldVersion = () =>
  dbManager.runWriteQuery([
    ["ALTER TABLE Phone DROP COLUMN typedNumber"],
    ["DELETE FROM Migration WHERE name = 'migration1798232400000'"],
  ]);

const update = () => migrateUp(dbManager.connections.write);
const renew = ({ resyncTables, resyncMigrations }: Awaited<ReturnType<typeof update>>) =>
  location.run(() => initialSync(dbManager.connections.write, resyncTables, resyncMigrations));

/** The device has two phones, whose numbers were typed on another one, and changes the first number before the update. */
beforeEach(async () => {
  location = await startLocation();
  other = await connectDevice(location.server.address);
  for (const id of IDS)
    await other.syncUp("Phone", { id, number: NUMBER, typedNumber: TYPED, primary: 0, active: 1 });
  await location.download();
  await returnToOldVersion();
  await change("waiting", { primary: 1 });
});
afterEach(() => location.stop());

test("what goes up between an update and the renewed download leaves new columns as they are", async () => {
  const migrations = await update();
  await change("quiet", { primary: 1 });
  await location.run(syncUpWorker);
  for (const id of IDS) expect(there(id)).toEqual({ number: NUMBER, typedNumber: TYPED, primary: 1 });
  await renew(migrations);
  for (const id of IDS) expect(await here(id)).toEqual(there(id));
  await change("quiet", { typedNumber: null });
  await location.run(syncUpWorker);
  expect(there("quiet")).toMatchObject({ typedNumber: null });
});

test("the renewed download fills the new columns of waiting rows, and nothing else of them", async () => {
  await other.syncUp("Phone", { id: "waiting", syncedTime: 2e9, number: 1, typedNumber: "1", primary: 0 });
  const [before] = await dbManager.runReadQuery("SELECT * FROM Phone WHERE id = 'waiting'");
  const marks = await dbManager.runReadQuery("SELECT * FROM DirtyEvent");
  const migrations = await update();
  const row = { table: "Phone", keys: ["id", "number", "typedNumber", "syncedTime"] };
  await writeLiveUpdates(dbManager.connections.write, [{ ...row, rows: [["waiting", 2, "2", 2e9]] }], 0);
  await renew(migrations);
  expect(await dbManager.runReadQuery("SELECT * FROM Phone WHERE id = 'waiting'")).toEqual([
    { ...before, typedNumber: "1" },
  ]);
  expect(await dbManager.runReadQuery("SELECT * FROM DirtyEvent")).toEqual(marks);
  await location.run(syncUpWorker);
  expect(there("waiting")).toEqual({ number: 1, typedNumber: "1", primary: 1 });
});

test("what somebody has made of a new column stays, however often the download is tried", async () => {
  const migrations = await update();
  await change("waiting", { typedNumber: "+44 7700 900123" });
  // The pages are written, and the download ends before it is complete.
  await dbManager.runWriteQuery(
    "CREATE TRIGGER no BEFORE UPDATE ON Migration BEGIN SELECT RAISE(ABORT, 'The battery is empty'); END",
  );
  await change("quiet", { primary: 1 });
  await expect(renew(migrations)).rejects.toThrow("The battery is empty");
  await dbManager.runWriteQuery("DROP TRIGGER no");
  expect(await here("quiet")).toMatchObject({ typedNumber: TYPED });

  await renew(await update());
  expect(await here("waiting")).toMatchObject({ typedNumber: "+44 7700 900123" });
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
  expect(await here("waiting")).toEqual({ number: NUMBER, typedNumber: TYPED, primary: 1 });
  await location.run(syncUpWorker);
  expect(there("waiting")).toEqual({ number: NUMBER, typedNumber: TYPED, primary: 1 });
});
