import type { StoreModule } from "../core/store/dynamicStore";
import { bleReducer } from "./state/ble";
import { lastRecordReducer } from "./state/lastRecord";
import { probeManagerReducer } from "./state/probeManager";
import { bleRootSaga } from "./tasks/ble";
import { probeManager, probeRelease } from "./tasks/probeManager";

/** For screens that use Bluetooth devices through the store. */
export const bleModule: StoreModule = {
  id: "ble-service-module",
  reducerMap: { ble: bleReducer },
  tasks: { bleRootSaga },
};

/** For screens that measure with a probe. */
export const probeManagerModules: readonly StoreModule[] = [
  bleModule,
  // What one list has recorded counts for the next one, too, and the probe is let go when no screen measures any more.
  {
    id: "last-record-module",
    reducerMap: { lastRecord: lastRecordReducer },
    tasks: { probeRelease },
    retained: true,
  },
  { id: "probe-manager-module", reducerMap: { probeManager: probeManagerReducer }, tasks: { probeManager } },
];
