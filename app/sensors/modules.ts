import { bleModule } from "../bluetooth/modules";
import type { StoreModule } from "../core/store/dynamicStore";
import { gatewaySetupReducer } from "./state/gatewaySetup";
import { sensorTemplateReducer } from "./state/sensorTemplate";
import { hubManagerSaga } from "./tasks/hubManager";

/** What the screens of sensors share while one of them is open. Bluetooth is for gateways that are set up. */
export const sensorsModules: readonly StoreModule[] = [
  bleModule,
  {
    id: "hub-manager-module",
    reducerMap: { sensorTemplate: sensorTemplateReducer, gatewaySetup: gatewaySetupReducer },
    tasks: { hubManagerSaga },
  },
];
