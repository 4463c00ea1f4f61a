import { type SagaGenerator, select, take } from "typed-redux-saga";
import { selectIsDeviceOnline, updateSyncItem, updateSyncItems } from "../../state/syncInfo";

/** Returns once the device is connected; at once when it is. */
export function* waitForConnection(): SagaGenerator<void> {
  while (!(yield* select(selectIsDeviceOnline))) yield* take([updateSyncItem, updateSyncItems]);
}
