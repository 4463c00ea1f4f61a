import { getSocketSyncUrl } from "../../http";
import type { DeviceAuthState } from "../../state/auth/deviceAuth";
import { type LiveConnection, liveConnections as connections } from "./connections";
import { type LiveSyncAddress, SyncConnection } from "./SyncConnection";

/** Where the device reaches the line of its location, and with what. */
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

/** Opens and closes the locations' lines to the server. */
export const SyncManager = {
  /** The connection that stands, or a new one, whether or not that could be made at once. */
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

  /** Also while it is not connected. */
  checkHasConnection: (locationId: string): boolean => connections.has(locationId),
};
