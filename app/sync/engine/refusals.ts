import { DEVICE_DELETED } from "../../core/constants";
import { hasStatus } from "../../http/hasStatus";
import type { SyncAnswer } from "../../http/syncHttpClient";

/** An administrator has removed this device from its location. */
export class DeviceDeletedError extends Error {
  override readonly name = "DeviceDeletedError";

  constructor() {
    super(String(DEVICE_DELETED));
  }
}

export const createUnreadableError = (): Error => new Error("The server's answer could not be read");

/** The server's error, or undefined if there was none. */
export const findRefusal = (answer: SyncAnswer): Error | undefined => {
  if (hasStatus(answer, DEVICE_DELETED)) return new DeviceDeletedError();
  return answer.error ? new Error(`Sync Error: ${answer.statusCode}`) : undefined;
};
