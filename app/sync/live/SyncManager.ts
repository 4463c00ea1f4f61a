import { type LiveSyncAddress, SyncConnection } from "./SyncConnection";

const connections = new Map<string, SyncConnection>();

/** The live-sync connections of this run, by location. */
export const SyncManager = {
  /** The connection that stands, or a new one, whether or not that could be made at once. */
  async establishConnection(address: LiveSyncAddress): Promise<SyncConnection> {
    const known = connections.get(address.locationId);
    if (known?.checkIsConnected()) return known;
    known?.disconnect();
    const connection = new SyncConnection(address);
    connections.set(address.locationId, connection);
    await connection.connect();
    return connection;
  },

  async closeConnection(locationId: string): Promise<void> {
    connections.get(locationId)?.disconnect();
    connections.delete(locationId);
  },

  getConnection: async (locationId: string): Promise<SyncConnection | undefined> =>
    connections.get(locationId),

  /** Also while it is not connected. */
  checkHasConnection: (locationId: string): boolean => connections.has(locationId),
};
