import { afterAll, afterEach, beforeAll, beforeEach } from "vitest";
import { effectResult, type Step } from "../core/async/effectResult";
import type { Tasks } from "../core/store/moduleTasks";
import { dbManager, type EntityName, type RowOf } from "../database";
import type { entities } from "../database/entities";
import type { DeviceInterfaces } from "../peripherals/deviceManager/interfaces";
import { wifi } from "../peripherals/interfaces/wifi/wifi";
import { deviceManagerSaga } from "../peripherals/tasks/deviceManager";
import { keyValue } from "../platform/keyValue";
import { rootReducers } from "../shell/store/rootReducers";
import { deviceAuthResponse } from "../state/auth/deviceAuth";
import { updateSyncItem } from "../state/syncInfo";
import { driveClock } from "./clock";
import { insert, leaveLocation, LOCATION_ID, openLocation } from "./location.node";
import { idOf } from "./people";
import { openStore, type TestStore, together } from "./store";

export type PrinterValues = Partial<RowOf<(typeof entities)["Printer"]>>;

/** A printer that all devices of the location share, over Wi-Fi. */
export const sharedPrinter = (values: PrinterValues): PrinterValues => ({
  locationId: LOCATION_ID,
  labelSize: "2x1",
  isShared: 1,
  connectionType: '["WiFi"]',
  dpi: 203,
  ...values,
});

/**
 * A device at a location for the tests of a file, with database, store and device manager. It reaches the tests'
 * printers over real sockets. Each test begins with the same rows, and ends what it has started.
 */
export function printingLocation() {
  const time = driveClock();
  let store: TestStore;
  beforeAll(openLocation);
  afterAll(leaveLocation);
  beforeEach(async () => {
    await keyValue.clear();
    store = openStore(rootReducers);
    store.dispatch(deviceAuthResponse({ deviceId: idOf("dev"), locationId: LOCATION_ID }));
    store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  });
  const tasks: { cancel(): void }[] = [];
  const start = (saga: Step | Tasks) => {
    const task = store.runTask(typeof saga === "function" ? saga : together(saga));
    tasks.push(task);
    return task;
  };
  afterEach(async () => {
    for (const task of tasks.splice(0)) task.cancel();
    await time.advance(60_000);
  });
  return {
    time,
    get store() {
      return store;
    },
    /** Gives a table these rows and no others. */
    fill: async <N extends EntityName>(name: N, rows: readonly Partial<RowOf<(typeof entities)[N]>>[]) => {
      await dbManager.runWriteQuery(`DELETE FROM ${name}`);
      await insert(name, rows);
    },
    start,
    startDeviceManager: (interfaces: DeviceInterfaces = { WiFi: wifi }) =>
      start(() => deviceManagerSaga(interfaces)),
    /** The payloads of all such actions so far, in their order. */
    heard: <Payload>(action: {
      readonly match: (action: unknown) => action is { readonly payload: Payload };
    }) => store.actions.flatMap((done: unknown) => (action.match(done) ? [done.payload] : [])),
    /** Runs a step and moves the clock until it has ended. Gives its result or throws its error. */
    async run<Result>(step: Step<Result>): Promise<Result> {
      const { err, res } = await time.until(store.runTask(() => effectResult(step)).toPromise());
      if (err) throw err;
      return res as Result;
    },
  };
}
