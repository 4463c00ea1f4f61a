import { locationAccessReducer } from "../../auth/state/locationAccess";
import { toasterReducer } from "../../core/toaster";
import { announcementsReducer } from "../../logbook/state/announcements";
import { logbookReducer } from "../../logbook/state/logbook";
import { printerSettingsReducer } from "../../peripherals/state/printerSettings";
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
import { fileDownloadReducer } from "../../sync/state/fileDownload";
import { fileUploadReducer } from "../../sync/state/fileUpload";
import { weatherReducer } from "../../tools/state/weather";

/** The slices that are always there, one line each. */
export const rootReducers = {
  announcements: announcementsReducer,
  deviceAuth: deviceAuthReducer,
  deviceSettings: deviceSettingsReducer,
  featureToggles: featureTogglesReducer,
  fileDownload: fileDownloadReducer,
  fileUpload: fileUploadReducer,
  i18n: i18nReducer,
  locationAccess: locationAccessReducer,
  logbook: logbookReducer,
  notifications: notificationsReducer,
  persistNavigation: navigationErrorsReducer,
  personAuth: personAuthReducer,
  printerSettings: printerSettingsReducer,
  router: routerReducer,
  settings: settingsReducer,
  startup: startupReducer,
  storedLocations: storedLocationsReducer,
  syncInfo: syncInfoReducer,
  system: systemReducer,
  toaster: toasterReducer,
  visuals: visualsReducer,
  weather: weatherReducer,
};
