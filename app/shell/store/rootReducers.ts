import type { ReducerMap } from "../../core/store/dynamicStore";
import { toasterReducer } from "../../core/toaster";
import { navigationErrorsReducer } from "../../router/navigationErrors";
import { routerReducer } from "../../router/state";
import { deviceAuthReducer } from "../../state/auth/deviceAuth";
import { personAuthReducer } from "../../state/auth/personAuth";
import { storedLocationsReducer } from "../../state/auth/storedLocations";
import { featureTogglesReducer } from "../../state/featureToggles";
import { i18nReducer } from "../../state/i18n";
import { notificationsReducer } from "../../state/notifications";
import { settingsReducer } from "../../state/settings/companySettings";
import { deviceSettingsReducer } from "../../state/settings/deviceSettings";
import { startupReducer } from "../../state/startup";
import { syncInfoReducer } from "../../state/syncInfo";
import { systemReducer } from "../../state/system";
import { visualsReducer } from "../../state/visuals";
import { areas } from "../areas";

/** The slices that all areas use. */
const shared = {
  deviceAuth: deviceAuthReducer,
  deviceSettings: deviceSettingsReducer,
  featureToggles: featureTogglesReducer,
  i18n: i18nReducer,
  notifications: notificationsReducer,
  persistNavigation: navigationErrorsReducer,
  personAuth: personAuthReducer,
  router: routerReducer,
  settings: settingsReducer,
  startup: startupReducer,
  storedLocations: storedLocationsReducer,
  syncInfo: syncInfoReducer,
  system: systemReducer,
  toaster: toasterReducer,
  visuals: visualsReducer,
};

/** The slices that exist from the start. */
export const rootReducers: typeof shared & ReducerMap = Object.assign(
  {},
  ...areas.map(({ slices }) => slices),
  shared,
);
