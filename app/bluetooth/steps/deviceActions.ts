import { type SagaGenerator, take } from "typed-redux-saga";
import type { BleEventType } from "../../platform/bluetoothLowEnergy";
import type { BleAction } from "../state/ble";

interface OfDevice {
  readonly deviceUuid: string;
}

export const doesDeviceUuidMatch = ({ payload }: BleAction, { deviceUuid }: OfDevice): boolean =>
  payload.deviceUuid === deviceUuid;

/** Waits for the next event of these types from the device. The caller has to set a time limit. */
export function* waitForDeviceAction(
  types: BleEventType | readonly BleEventType[],
  device: OfDevice,
): SagaGenerator<BleAction> {
  for (;;) {
    const action = yield* take<BleAction>([types].flat());
    if (doesDeviceUuidMatch(action, device)) return action;
  }
}
