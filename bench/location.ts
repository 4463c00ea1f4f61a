import { connectStore } from "../app/core/store/bridge";
import { type Connection, dbManager, migrateUp } from "../app/database";
import { sqlite } from "../app/platform/sqlite";

// Database functions dispatch actions. Nothing is drawn from them here, since that isn't to be measured.
connectStore({ getState: () => ({}), dispatch: () => {}, onAction: () => () => {} });

export interface Location {
  readonly connection: Connection;
  readonly close: () => Promise<void>;
}

/** Creates a location's database with all its tables, and replaces an earlier one. */
export async function openLocation(digit: string): Promise<Location> {
  const file = `${digit.repeat(32)}.db`;
  if (await sqlite.exists(file)) await sqlite.remove(file);
  await (await sqlite.open(file)).close();
  const connection = await dbManager.getConnection(digit.repeat(32));
  if (!connection) throw new Error(`${file} could not be opened`);
  await migrateUp(connection);
  return {
    connection,
    async close() {
      await connection.close();
      await sqlite.remove(file);
    },
  };
}
