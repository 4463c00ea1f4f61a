import { all, call, type SagaGenerator } from "typed-redux-saga";
import { logTasks } from "../logs";
import { permissionsSaga } from "./permissions";
import { cameraWatcher, deviceTimezoneWatcher, listenForSystemEvents } from "./watchers";

/** What looks after the device itself, whatever location it belongs to. */
export function* deviceRoot(): SagaGenerator<void> {
  yield* all([
    call(permissionsSaga),
    call(listenForSystemEvents),
    call(deviceTimezoneWatcher),
    call(cameraWatcher),
    call(logTasks),
  ]);
}
