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

/** The server has refused a request, and says so in its answer. */
export class SyncError extends Error {
  override readonly name = "SyncError";

  constructor(readonly statusCode: SyncAnswer["statusCode"]) {
    super(`Sync Error: ${statusCode}`);
  }
}

export const createUnreadableError = (): Error => new Error("The server's answer could not be read");

/** The server's error, or undefined if there was none. */
export const findRefusal = (answer: SyncAnswer): Error | undefined => {
  if (hasStatus(answer, DEVICE_DELETED)) return new DeviceDeletedError();
  return answer.error ? new SyncError(answer.statusCode) : undefined;
};
