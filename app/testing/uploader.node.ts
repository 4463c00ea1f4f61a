import { take } from "typed-redux-saga";
import { initialSyncDone } from "../state/syncInfo";
import { fileQueueEmpty } from "../sync/state/fileUpload";
import { fileUploadSaga } from "../sync/tasks/fileUploadTask";
import { type DeviceOptions, openDevice } from "./device.node";

/** Runs in a process of its own, which tests kill. Sends a device's waiting files, and ends when all have arrived. */
const device = await openDevice(JSON.parse(process.argv.at(-1) ?? "") as DeviceOptions);
const allArrived = device.run(function* () {
  yield* take(fileQueueEmpty);
});
device.start(fileUploadSaga);
device.dispatch(initialSyncDone());
// The queue only begins after some seconds, unless new files are added.
const { addFilesToQueue } = await import("../sync/state/fileUpload");
device.dispatch(addFilesToQueue());
await allArrived;
await device.close();
process.exit(0);
