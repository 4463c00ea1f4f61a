import { LocationDataService } from "../app/credentials/locationData";
import { dbManager } from "../app/database";

/** The migration that has added `ListInstance.isTopLevel`. */
const MIGRATION = "migration1595458000078";

export type StoredLocation = ReturnType<typeof findStored>;

/** What can happen to the location's data on a device while the application doesn't run. */
export const findStored = (locationId: string) => {
  const open = () => dbManager.useDB(`${locationId}.db`);
  return {
    /** Gives the database the form that it had in an older version, so that the next start is an update. */
    async makeOlder(): Promise<void> {
      await open();
      await dbManager.runWriteQuery([
        ["ALTER TABLE ListInstance DROP COLUMN isTopLevel"],
        ["DELETE FROM Migration WHERE name = ?", [MIGRATION]],
      ]);
      await dbManager.closeAllConnections();
    },
    /** Has the location downloaded again. On a full disk, the new database stays empty, and people try once more. */
    async setAside(isDiskFull: boolean): Promise<void> {
      await dbManager.moveDBToBackup(locationId);
      if (!isDiskFull) return;
      await open();
      await dbManager.closeAllConnections();
      await dbManager.moveDBToBackup(locationId);
    },
    remove: () => LocationDataService.removeLocationData(locationId),
  };
};
