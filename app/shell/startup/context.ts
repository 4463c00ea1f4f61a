/*
 * Fills gaps in a location's stored credentials from the location's own database. If an id or name
 * is missing, the device row leads to the company and location rows, and the merged result goes to
 * the store and the shared context before it is returned. If nothing is missing, neither the
 * database nor the store is touched.
 */
import { setContextInfo } from "../../core/context";
import { dispatchAction } from "../../core/store/bridge";
import type { dbManager } from "../../database";
import { deviceAuthResponse } from "../../state/auth/deviceAuth";
import type { LocationCredentials } from "../../state/auth/storedLocations";

type Database = typeof dbManager;

/**
 * An empty string counts as missing, just like null or undefined.
 */
const hasMissingContext = (info: Partial<LocationCredentials>): boolean =>
  !info.deviceId || !info.locationId || !info.companyId || !info.companyName || !info.locationName;

/**
 * Completes the stored connection from the location's database: one of an older version can lack names and ids. Never
 * fails; an empty database adds nothing.
 */
export const getAuthInfo = async (
  db: Database,
  authInfo: LocationCredentials,
): Promise<LocationCredentials> => {
  if (!hasMissingContext(authInfo)) return authInfo;
  try {
    const { read } = db.connections;
    const devices = await read.getRepository("Device").find({ select: ["id", "companyId", "locationId"] });
    // The table also has the location's other devices.
    const device = devices.find(({ id }) => id === authInfo.deviceId) ?? devices[0];
    // Ids from the device row win over the stored ones. The lookups below use the result, so a
    // name that is found belongs to the id returned with it.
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
