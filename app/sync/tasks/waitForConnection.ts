import { type SagaGenerator, select, take } from "typed-redux-saga";
import { selectIsDeviceOnline, updateSyncItem, updateSyncItems } from "../../state/syncInfo";

/** Waits until the device is connected. */
export function* waitForConnection(): SagaGenerator<void> {
  while (!(yield* select(selectIsDeviceOnline))) yield* take([updateSyncItem, updateSyncItems]);
}
