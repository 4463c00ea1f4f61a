import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, onTestFinished } from "vitest";
import { type RunningServer, startServer } from "../../server";
import { type Row, tablesSentDown } from "../../server/data/tables";
import { setContextInfo } from "../core/context";
import { dbManager } from "../database";
import { readLastSync } from "../sync/engine/lastSync";
import { noteSentRows } from "../sync/engine/overtakenRows";
import { syncDown } from "../sync/tasks/syncDownTask";
import { syncUpWorker } from "../sync/tasks/syncUpWorker";
import { connectDevice } from "./connectDevice.node";
import { openDevice } from "./device.node";

type Device = Awaited<ReturnType<typeof openDevice>>;

/** Gives the server what a test has written without marks on the open tablet, as if the company had set it up. */
async function publish(server: RunningServer): Promise<void> {
  const database = server.database();
  const time = database.clock.change();
  for (const table of tablesSentDown) {
    const unmarked = `SELECT * FROM "${table.name}" WHERE syncedTime IS NULL
      AND NOT EXISTS (SELECT 1 FROM DirtyEvent WHERE tableName = ?)`;
    for (const row of await dbManager.runReadQuery(unmarked, [table.name]))
      if (!database.find(table, row as Row)) database.insert(table, row as Row, time);
  }
}

/** Connects several tablets to a location with a server of its own. One of them is used at a time. */
export async function connectTablets(...names: readonly string[]) {
  const folder = mkdtempSync(join(tmpdir(), "kevra-tablets-"));
  const server = await startServer({ dataDir: join(folder, "server") });
  onTestFinished(async () => {
    await server.close();
    rmSync(folder, { recursive: true, force: true });
  });
  const connections = new Map<string, Awaited<ReturnType<typeof connectDevice>>>();
  for (const name of names) connections.set(name, await connectDevice(server.address, "HARBOR", name));
  const takeUp = async <T>(
    name: string,
    work: (device: Device) => Promise<T>,
    { isOnline = true } = {},
  ): Promise<T> => {
    const connection = connections.get(name);
    if (!connection) throw new Error(`No tablet ${name}`);
    const device = await openDevice({ server, folder: join(folder, name), connection });
    // All tablets share this memory here, so each begins without it: by this time, everything in it is too old.
    noteSentRows(new Map(), Infinity);
    setContextInfo({ locationId: connection.locationId });
    if ((await readLastSync(device.write)) === 0) await device.download();
    try {
      const result = await work(device);
      if (isOnline) await device.run(syncUpWorker);
      if (isOnline) await device.run(syncDown);
      // The download may have changed rows, for example counts, which are sent as well.
      if (isOnline) await device.run(syncUpWorker);
      expect([...device.errors, device.state.syncInfo.syncDownError ?? null]).toEqual([null]);
      return result;
    } finally {
      await device.close();
    }
  };
  return Object.assign(takeUp, { server, publish: () => publish(server) });
}
