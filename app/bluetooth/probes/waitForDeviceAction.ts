import { type SagaGenerator, take } from "typed-redux-saga";
import { within } from "../../core/async/within";
import type { BleEventType } from "../../platform/bluetoothLowEnergy";
import { type BleAction, END_EVENTS, isConnectionOver } from "../state/ble";
import { doesDeviceUuidMatch } from "../steps/deviceActions";
import type { Probe } from "./Probe";

const PROBE_CONFIGURE_STEP_TIMEOUT = 5000;

type Wait =
  | { readonly result: BleAction; readonly timeout?: undefined }
  | { readonly timeout: true; readonly result?: undefined };

/**
 * Waits for an answer of the probe. The time limit begins anew with each answer of any device, since the probe may
 * still answer.
 */
export function* waitForDeviceAction(types: readonly BleEventType[], probe: Probe): SagaGenerator<Wait> {
  for (;;) {
    const action = yield* within(PROBE_CONFIGURE_STEP_TIMEOUT, () => take<BleAction>([...types]));
    if (!action) return { timeout: true };
    if (doesDeviceUuidMatch(action, probe)) return { result: action };
  }
}

const doesActionHaveCharacteristic = ({ payload }: BleAction, characteristicUuid: string): boolean =>
  payload.characteristicUuid?.toLowerCase() === characteristicUuid;

/** Has no time limit: it waits for the answer or the end of the connection. */
export function* waitForDeviceActionWithCharacteristic(
  types: readonly BleEventType[],
  device: Pick<Probe, "deviceUuid">,
  characteristicUuid: string,
): SagaGenerator<BleAction> {
  for (;;) {
    const action = yield* take<BleAction>([...types, ...END_EVENTS]);
    const isAnswer =
      isConnectionOver(action.type) || doesActionHaveCharacteristic(action, characteristicUuid);
    if (isAnswer && doesDeviceUuidMatch(action, device)) return action;
  }
}
