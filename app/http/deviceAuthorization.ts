import { getState } from "../core/store/bridge";
import { base64 } from "../platform/base64";
import { getCompanyLocationDeviceIds } from "../state/auth/deviceAuth";

/** The header of calls that the device makes, whoever is signed in. */
export const getDeviceAuthorization = async (): Promise<{ readonly Authorization: string }> => {
  const { deviceId, deviceKey } = await getState(getCompanyLocationDeviceIds);
  return { Authorization: `Device ${base64.encode(`${deviceId}:${deviceKey}`)}` };
};
