import { bleModule } from "../bluetooth/modules";
import type { StoreModule } from "../core/store/dynamicStore";
import { alertSettingsReducer } from "./state/alertSettings";
import { gatewaySetupReducer } from "./state/gatewaySetup";
import { sensorTemplateReducer } from "./state/sensorTemplate";
import { hubManagerSaga } from "./tasks/hubManager";

/** The store's modules that the screens of sensors need. Bluetooth is for setting up gateways. */
export const sensorsModules: readonly StoreModule[] = [
  bleModule,
  {
    id: "hub-manager-module",
    reducerMap: {
      alertSettings: alertSettingsReducer,
      gatewaySetup: gatewaySetupReducer,
      sensorTemplate: sensorTemplateReducer,
    },
    tasks: { hubManagerSaga },
  },
];
