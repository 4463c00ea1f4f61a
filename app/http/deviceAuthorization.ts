import { getState } from "../core/store/bridge";
import { base64 } from "../platform/base64";
import { getCompanyLocationDeviceIds } from "../state/auth/deviceAuth";

/** The header for requests that come from the device itself, and not from the signed-in person. */
export const getDeviceAuthorization = async (): Promise<{ readonly Authorization: string }> => {
  const { deviceId, deviceKey } = await getState(getCompanyLocationDeviceIds);
  return { Authorization: `Device ${base64.encode(`${deviceId}:${deviceKey}`)}` };
};
