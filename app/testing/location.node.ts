import { setContextInfo } from "../core/context";
import { dbManager, type EntityName, insertRows, migrateUp, type RowOf, type SqlRow } from "../database";
import { entities } from "../database/entities";
import type { ChangeContext } from "../listEngine/answers/types";
import { sqlite } from "../platform/sqlite";
import { ana, idOf } from "./people";

// A location with a real database and no server. Benchmarks use it too, so nothing here needs the test runner.

export const PERSON = idOf("ana");
export const LOCATION_ID = idOf("loc");
export const context: ChangeContext = {
  personId: PERSON,
  locationId: LOCATION_ID,
  companyId: idOf("co"),
  deviceId: idOf("dev"),
};

/** Opens the location, in which Ana works. */
export async function openLocation(): Promise<void> {
  await dbManager.useDB(`${LOCATION_ID}.db`);
  await migrateUp(dbManager.connections.write);
  await insert("Person", [{ id: PERSON, firstName: ana.firstName, lastName: ana.lastName }]);
  await forgetMarks();
  setContextInfo({ locationId: LOCATION_ID, companyId: idOf("co"), personId: ana.id });
}

/** Leaves the location and deletes its database. */
export async function leaveLocation(): Promise<void> {
  const file = dbManager.currentDB;
  await dbManager.closeAllConnections();
  if (file) await sqlite.remove(file);
}

export async function insert<N extends EntityName>(
  name: N,
  rows: readonly Partial<RowOf<(typeof entities)[N]>>[],
): Promise<void> {
  await dbManager.runWriteQuery(insertRows(entities[name], rows));
}

export const query = (
  sql: string,
  ...params: readonly (string | number | null)[]
): Promise<readonly SqlRow[]> => dbManager.runReadQuery(sql, params);

/** The tables that have unsent rows. */
export const marks = async (): Promise<readonly string[]> =>
  (await query("SELECT DISTINCT tableName FROM DirtyEvent ORDER BY tableName")).map(({ tableName }) =>
    String(tableName),
  );
export const forgetMarks = () => dbManager.runWriteQuery("DELETE FROM DirtyEvent");
