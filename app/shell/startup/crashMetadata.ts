/*
 * Copies the names and ids of the location, company and device from the store to the crash
 * reporter.
 */
import { getState } from "../../core/store/bridge";
import { crashReporter } from "../../platform/crashReporter";
import { device } from "../../platform/device";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";

const FIELDS = ["locationName", "locationId", "companyName", "companyId", "deviceName", "deviceId"] as const;

/** Adds the location to crash reports of Android. */
export const setCrashMetadata = async (): Promise<void> => {
  if (device.info.platform !== "android") return;
  const state = await getState(selectDeviceAuthState);
  // A missing value becomes an empty string, so all six attributes are passed on each call.
  crashReporter.setAttributes(Object.fromEntries(FIELDS.map((name) => [name, state[name] ?? ""])));
};
