import { connectStore } from "../app/core/store/bridge";
import { type Connection, dbManager, migrateUp } from "../app/database";
import { sqlite } from "../app/platform/sqlite";

// What the application would draw from an action is no part of what is measured here.
connectStore({ getState: () => ({}), dispatch: () => {}, onAction: () => () => {} });

export interface Location {
  readonly connection: Connection;
  readonly close: () => Promise<void>;
}

/** A location's database, new and with all tables. */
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
