import type { StoreModule } from "../core/store/dynamicStore";
import { bleReducer } from "./state/ble";
import { probeManagerReducer } from "./state/probeManager";
import { bleRootSaga } from "./tasks/ble";
import { probeManager } from "./tasks/probeManager";

/** For whoever drives Bluetooth devices through the store. */
export const bleModule: StoreModule = {
  id: "ble-service-module",
  reducerMap: { ble: bleReducer },
  tasks: { bleRootSaga },
};

/** What a screen loads that measures with a probe. */
export const probeManagerModules: readonly StoreModule[] = [
  bleModule,
  { id: "probe-manager-module", reducerMap: { probeManager: probeManagerReducer }, tasks: { probeManager } },
];
