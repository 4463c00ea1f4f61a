import type { StoreModule } from "../core/store/dynamicStore";
import { bleReducer } from "./state/ble";
import { probeManagerReducer } from "./state/probeManager";
import { bleRootSaga } from "./tasks/ble";
import { probeManager } from "./tasks/probeManager";

/** For screens that use Bluetooth devices through the store. */
export const bleModule: StoreModule = {
  id: "ble-service-module",
  reducerMap: { ble: bleReducer },
  tasks: { bleRootSaga },
};

/** For screens that measure with a probe. */
export const probeManagerModules: readonly StoreModule[] = [
  bleModule,
  { id: "probe-manager-module", reducerMap: { probeManager: probeManagerReducer }, tasks: { probeManager } },
];
