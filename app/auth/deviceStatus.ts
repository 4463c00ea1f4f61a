import { APP_TYPE, APP_VERSION } from "../core/constants";
import { DeviceHttpClient } from "../http/deviceHttpClient";
import { device } from "../platform/device";
import type { DeviceAuthFields } from "../state/auth/deviceAuth";

/** Sent with every request for the device's status. */
const basePayload = { type: APP_TYPE, version: APP_VERSION };

export const getDefaultDeviceName = (): string => {
  const { name, manufacturer, model } = device.info;
  return name === "Unknown" ? `${manufacturer} ${model}` : name;
};

/** Sends one request to connect the device. An undefined field leaves out that of the connection. */
export const askServer = async (
  connection: DeviceAuthFields,
  fields: DeviceAuthFields,
): Promise<DeviceAuthFields> => {
  const { data } = await DeviceHttpClient.status({ ...basePayload, ...connection, ...fields });
  // All fields of the answer are fields of the connection.
  return data as DeviceAuthFields;
};
