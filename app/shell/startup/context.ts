import { setContextInfo } from "../../core/context";
import { dispatchAction } from "../../core/store/bridge";
import type { dbManager } from "../../database";
import { deviceAuthResponse } from "../../state/auth/deviceAuth";
import type { LocationCredentials } from "../../state/auth/storedLocations";

type Database = typeof dbManager;

const hasMissingContext = (info: Partial<LocationCredentials>): boolean =>
  !info.deviceId || !info.locationId || !info.companyId || !info.companyName || !info.locationName;

/**
 * A record from an older version can lack names and ids that the location's database knows. Never fails: an empty
 * database has nothing to add.
 */
export const getAuthInfo = async (
  db: Database,
  authInfo: LocationCredentials,
): Promise<LocationCredentials> => {
  if (!hasMissingContext(authInfo)) return authInfo;
  try {
    const { read } = db.connections;
    const devices = await read.getRepository("Device").find({ select: ["id", "companyId", "locationId"] });
    // The table holds the location's other devices too.
    const device = devices.find(({ id }) => id === authInfo.deviceId) ?? devices[0];
    const companyId = device?.companyId ?? authInfo.companyId;
    const locationId = device?.locationId ?? authInfo.locationId;
    const company = await read.getRepository("Company").findOne({ where: { id: companyId } });
    const location = await read.getRepository("Location").findOne({ where: { id: locationId } });
    const context: LocationCredentials = {
      ...authInfo,
      deviceId: device?.id ?? authInfo.deviceId,
      companyId,
      locationId,
      companyName: company?.name ?? authInfo.companyName,
      locationName: location?.name ?? authInfo.locationName,
    };
    await dispatchAction(deviceAuthResponse({ ...context }));
    setContextInfo(context);
    return context;
  } catch {
    return authInfo;
  }
};
