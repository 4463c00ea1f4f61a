import { bleModule } from "../bluetooth/modules";
import type { StoreModule } from "../core/store/dynamicStore";
import { alertSettingsReducer } from "./state/alertSettings";
import { gatewaySetupReducer } from "./state/gatewaySetup";
import { sensorTemplateReducer } from "./state/sensorTemplate";
import { hubManagerSaga } from "./tasks/hubManager";

/** What the screens of sensors share while one of them is open. Bluetooth is for gateways that are set up. */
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
