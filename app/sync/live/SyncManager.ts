import { getSocketSyncUrl } from "../../http";
import type { DeviceAuthState } from "../../state/auth/deviceAuth";
import { type LiveConnection, liveConnections as connections } from "./connections";
import { type LiveSyncAddress, SyncConnection } from "./SyncConnection";

/** Address and token for the live connection of a location. */
export const getLineAddress = ({
  locationId,
  companyId,
  graphQLToken,
  customDomain,
}: DeviceAuthState): LiveSyncAddress => ({
  locationId: locationId ?? "",
  companyId: companyId ?? "",
  token: graphQLToken ?? "",
  domain: getSocketSyncUrl(customDomain || null),
});

/** Opens and closes the live connection of each location. */
export const SyncManager = {
  /** Gives the open connection, or a new one, which may still be trying to connect. */
  establishConnection: async (address: LiveSyncAddress): Promise<LiveConnection> => {
    const known = connections.get(address.locationId);
    if (known?.checkIsConnected()) return known;
    known?.disconnect();
    const connection = new SyncConnection(address);
    connections.set(address.locationId, connection);
    await connection.connect();
    return connection;
  },

  closeConnection: async (locationId: string): Promise<void> => {
    connections.get(locationId)?.disconnect();
    connections.delete(locationId);
  },

  getConnection: async (locationId: string): Promise<LiveConnection | undefined> =>
    connections.get(locationId),

  /** Also true while the connection is interrupted. */
  checkHasConnection: (locationId: string): boolean => connections.has(locationId),
};
