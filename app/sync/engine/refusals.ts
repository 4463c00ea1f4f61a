import { DEVICE_DELETED } from "../../core/constants";
import { hasStatus } from "../../http/hasStatus";
import type { SyncAnswer } from "../../http/syncHttpClient";

/** An administrator has taken this device away from its location. */
export class DeviceDeletedError extends Error {
  override readonly name = "DeviceDeletedError";

  constructor() {
    super(String(DEVICE_DELETED));
  }
}

export const createUnreadableError = (): Error => new Error("The server's answer could not be read");

/** What went wrong on the server's side; nothing when it did what it was asked. */
export const findRefusal = (answer: SyncAnswer): Error | undefined => {
  if (hasStatus(answer, DEVICE_DELETED)) return new DeviceDeletedError();
  return answer.error ? new Error(`Sync Error: ${answer.statusCode}`) : undefined;
};
