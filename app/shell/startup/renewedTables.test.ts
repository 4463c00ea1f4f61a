/*
 * Plays a start after an update in which three tables have to be downloaded again while the server
 * is failing. The location is first downloaded in full, then damaged on purpose, and the real
 * startup sequence runs on it. The start has to complete without the tables, and a later sync has
 * to bring them back.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { recentEntries } from "../../core/logging";
import { newId } from "../../core/uuid";
import { LocationDataService } from "../../credentials/locationData";
import { setCurrentLocation } from "../../credentials/storedLocations";
import { dbManager } from "../../database";
import { selectStartupStep, startup } from "../../state/startup";
import { syncDown } from "../../sync/tasks/syncDownTask";
import { startLocation } from "../../testing/runningLocation.node";
import { startupRoot } from "./sequence";

const LOST = ["ItemOptionSet", "ItemOption", "ItemScore"];

test("a tablet whose questions have lost their answers works on after an update, and has them once the server is back", async () => {
  const location = await startLocation();
  onTestFinished(async () => {
    await location.stop();
    // Code that is loaded beside the start can arrive after the test.
    await vi.dynamicImportSettled();
  });
  await location.download();
  const countRows = () =>
    Promise.all(LOST.map((table) => dbManager.runReadQuery(`SELECT count(*) AS rows FROM ${table}`)));
  // Counted after the full download, as the measure for the end of the test.
  const before = await countRows();
  // Without its row, the migration counts as not yet applied, so the start runs it again and
  // learns which tables to renew.
  await location.write.executeSql([
    ...LOST.map((table) => [`DELETE FROM ${table}`] as const),
    ["DELETE FROM Migration WHERE name = 'migration1798761600000'"],
  ]);
  // The startup sequence opens the database itself.
  await dbManager.closeAllConnections();

  const { connection, locationId, server } = location;
  const { deviceId, deviceKey } = connection.credentials;
  const names = { locationName: "Harbour Kitchen", companyId: newId(), companyName: "Harbour" };
  await LocationDataService.setLocationData(locationId, {
    ...names,
    deviceId,
    deviceKey,
    locationId,
    customDomain: server.address,
    accessTimestamp: 1000,
  });
  await setCurrentLocation(locationId);
  // Requests fail from here on, so the first try to renew the tables can't succeed.
  server.faults.add({ kind: "fail", status: 503 });
  location.start(startupRoot);
  location.dispatch(startup());
  // The renewal runs beside the start, so its failure doesn't hold up the first screen.
  await vi.waitFor(() => expect(selectStartupStep(location.state)).toBe("STARTUP_COMPLETE"));
  const failure = expect.objectContaining({ signature: "RESYNC_FAILED" });
  await vi.waitFor(() => expect(recentEntries()).toContainEqual(failure));
  server.faults.clear();
  // After a failure, the renewal waits for a completed sync before it tries again. The first such
  // wait has no added pause, so one sync is enough here.
  await location.run(syncDown);
  await vi.waitFor(async () => expect(await countRows()).toEqual(before));
});
