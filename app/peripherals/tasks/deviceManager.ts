import { all, type SagaGenerator } from "typed-redux-saga";
import { blockUntilPermissionsGranted, REQUIRED_PERMISSIONS } from "../../device/tasks/permissions";
import { connectionStateSaga } from "../deviceManager/connections";
import { discoverSaga } from "../deviceManager/discovery";
import { initSaga } from "../deviceManager/initialisation";
import { type DeviceInterfaces, setInterfaces } from "../deviceManager/interfaces";
import { taskQueueSaga } from "../deviceManager/taskQueue";
import { interfaces } from "../interfaces/interfaces";

/** Runs all tasks of the device manager. Ends only when it is cancelled. */
export function* deviceManagerSaga(given: DeviceInterfaces = interfaces): SagaGenerator<void> {
  setInterfaces(given);
  yield* all([taskQueueSaga(), connectionStateSaga(), discoverSaga(), initSaga()]);
}

/**
 * Starts the device manager once people have granted the permissions for Bluetooth and the like, however long they
 * take.
 */
export function* startDeviceManager(): SagaGenerator<void> {
  yield* blockUntilPermissionsGranted(REQUIRED_PERMISSIONS);
  yield* deviceManagerSaga();
}
