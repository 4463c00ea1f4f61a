import { createListeners } from "../../platform/listeners";
import type { ManagedDevice } from "./devices";
import type { DeviceMessage, MessageResult } from "./messages";

const maxLength = 100;

/** One exchange with a device. */
export interface Exchange {
  readonly device: ManagedDevice;
  readonly error?: unknown;
  readonly messages: readonly DeviceMessage[];
  /** Unix seconds. */
  readonly timestamp: number;
  readonly response?: readonly (MessageResult | undefined)[];
}

const logs = new Map<string, readonly Exchange[]>();
let isPaused = true;
const changes = createListeners<void>();

/**
 * The latest exchanges with each device, the newest first. It records them only after a developer has switched that on.
 */
export const PrinterLogQueue = {
  addLog(deviceId: string, exchange: Exchange): void {
    if (isPaused) return;
    logs.set(deviceId, [exchange, ...PrinterLogQueue.getLogs(deviceId)].slice(0, maxLength));
    changes.tell();
  },
  getLogs: (deviceId: string, count?: number): readonly Exchange[] =>
    (logs.get(deviceId) ?? []).slice(0, count),
  clear: (deviceId: string): void => void logs.delete(deviceId),
  clearAll: (): void => logs.clear(),
  pause: (): void => void (isPaused = true),
  resume: (): void => void (isPaused = false),
  getIsPaused: (): boolean => isPaused,
  /** Reports each recorded exchange. */
  subscribe: changes.add,
};
