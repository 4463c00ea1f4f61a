import { type SagaGenerator, select } from "typed-redux-saga";
import { ErrorCode } from "../errors/ErrorCode";
import { CoreErrors } from "../errors/groups";
import type { InterfaceKey } from "../interfaceTypes";
import { deviceById } from "../state/devices";
import { getTargetInterfaces } from "./targets";

/** Calls a hook that only some interfaces have. It fails if one of the named interfaces fails. */
export function* customHook(
  name: "pair",
  deviceId: string,
  desired: readonly InterfaceKey[],
): SagaGenerator<void> {
  const device = yield* select(deviceById, deviceId);
  const targets = yield* getTargetInterfaces(desired, deviceId);
  if (!device || targets.length === 0) throw new ErrorCode(CoreErrors.CODES.DEVICE_NOT_FOUND);
  for (const [, { hooks }] of targets) {
    const hook = hooks[name];
    if (!hook) throw new ErrorCode(CoreErrors.CODES.NOT_IMPLEMENTED, { name });
    yield* hook(device);
  }
}
