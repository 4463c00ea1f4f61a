import { all, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { clock } from "../../platform/clock";
import { CoreErrors } from "../errors/groups";
import type { InterfaceKey } from "../interfaceTypes";
import { deviceById, interfaceStatus } from "../state/devices";
import { DEFAULT_PING_TIMEOUT, PING_CALLS, STATUS } from "./constants";
import type { InterfaceHooks } from "./interfaces";
import type { DeviceMessage } from "./messages";
import { getTargetInterfaces } from "./targets";

interface PingResult {
  readonly success: boolean;
  /** Milliseconds. */
  readonly time: number;
  readonly err?: { readonly code: string; readonly data?: unknown };
}

const notAsked = (code: string): PingResult => ({ success: false, time: 0, err: { code } });

function* pingInterface(
  key: InterfaceKey,
  { ping: ask }: InterfaceHooks,
  deviceId: string,
  messages: readonly DeviceMessage[],
  timeout: number,
): SagaGenerator<PingResult> {
  const device = yield* select(deviceById, deviceId);
  if (!device) return notAsked(CoreErrors.CODES.DEVICE_NOT_FOUND);
  const isUnavailable = (yield* select(interfaceStatus, key)) === STATUS.UNAVAILABLE;
  if (isUnavailable) return notAsked(CoreErrors.CODES.NOT_AVAILABLE);
  if (!device.interfaces.includes(key)) return notAsked(CoreErrors.CODES.CONNECT_FAILED);

  const start = clock.now();
  for (let calls = 1; ; calls += 1) {
    // The device may have been found at another address since the last call.
    const latest = (yield* select(deviceById, deviceId)) ?? device;
    const { err: data } = yield* effectResult(() => ask(latest, messages, timeout));
    const time = clock.now() - start;
    if (!data) return { success: true, time };
    if (time >= timeout || calls === PING_CALLS)
      return { success: false, time, err: { code: CoreErrors.CODES.REQUEST_FAILED, data } };
  }
}

/**
 * Finds out on which interfaces a device answers. It doesn't go through the queue, so it doesn't even wait for a send.
 */
export function* ping(
  deviceId: string,
  desired?: readonly InterfaceKey[],
  messages: readonly DeviceMessage[] = [],
  timeout: number = DEFAULT_PING_TIMEOUT,
): SagaGenerator<Readonly<Partial<Record<InterfaceKey, PingResult>>>> {
  const targets = yield* getTargetInterfaces(desired);
  return yield* all(
    Object.fromEntries(
      targets.map(([key, { hooks }]) => [key, pingInterface(key, hooks, deviceId, messages, timeout)]),
    ),
  );
}
