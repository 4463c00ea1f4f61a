import { APP_TYPE, APP_VERSION } from "../core/constants";
import { DeviceHttpClient } from "../http/deviceHttpClient";
import { device } from "../platform/device";
import type { DeviceAuthFields } from "../state/auth/deviceAuth";

/** Begins the body of every device-status request. */
const basePayload = { type: APP_TYPE, version: APP_VERSION };

export const getDefaultDeviceName = (): string => {
  const { name, manufacturer, model } = device.info;
  return name === "Unknown" ? `${manufacturer} ${model}` : name;
};

/** One step of connecting the device. Fields without a value take those of the connection out of the request. */
export const askServer = async (
  connection: DeviceAuthFields,
  fields: DeviceAuthFields,
): Promise<DeviceAuthFields> => {
  const { data } = await DeviceHttpClient.status({ ...basePayload, ...connection, ...fields });
  // Every field of an answer belongs to the connection.
  return data as DeviceAuthFields;
};
