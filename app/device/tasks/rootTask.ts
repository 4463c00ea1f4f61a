import type { Tasks } from "../../core/store/moduleTasks";
import { logTasks } from "../logs";
import { permissionsSaga, requestWriteExternalStorageSaga } from "./permissions";
import { cameraWatcher, deviceTimezoneWatcher, listenForSystemEvents } from "./watchers";

/** Tasks about the device itself, which don't depend on a location. */
export const deviceTasks: Tasks = {
  permissionsSaga,
  requestWriteExternalStorageSaga,
  listenForSystemEvents,
  deviceTimezoneWatcher,
  cameraWatcher,
  logTasks,
};
