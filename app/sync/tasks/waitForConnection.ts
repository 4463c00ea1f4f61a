import { type SagaGenerator, select, take } from "typed-redux-saga";
import { UPDATE_SYNC_ITEM, UPDATE_SYNC_ITEMS } from "../../state/sync/actions";
import { selectIsDeviceOnline } from "../../state/sync/syncInfo";

/** Returns once the device is connected; at once when it is. */
export function* waitForConnection(): SagaGenerator<void> {
  while (!(yield* select(selectIsDeviceOnline))) yield* take([UPDATE_SYNC_ITEM, UPDATE_SYNC_ITEMS]);
}
