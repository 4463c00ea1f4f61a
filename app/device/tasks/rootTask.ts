import type { Tasks } from "../../core/store/moduleTasks";
import { logTasks } from "../logs";
import { permissionsSaga, requestWriteExternalStorageSaga } from "./permissions";
import { cameraWatcher, deviceTimezoneWatcher, listenForSystemEvents } from "./watchers";

/** What looks after the device itself, whatever location it belongs to. */
export const deviceTasks: Tasks = {
  permissionsSaga,
  requestWriteExternalStorageSaga,
  listenForSystemEvents,
  deviceTimezoneWatcher,
  cameraWatcher,
  logTasks,
};
