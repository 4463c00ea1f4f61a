/*
 * Builds a Redux store for the gallery from the same reducers that the application uses, then sets
 * one device setting before anything can read it.
 */
import { configureStore } from "@reduxjs/toolkit";
import { toasterReducer } from "../../../core/toaster";
import { PersonContactInfoVisibility } from "../../../database/entities/company";
import { personAuthReducer } from "../../../state/auth/personAuth";
import { settingsReducer } from "../../../state/settings/companySettings";
import { deviceSettingsReducer, updateSetting } from "../../../state/settings/deviceSettings";
import { syncInfoReducer } from "../../../state/syncInfo";

/** A store with the parts of the application's state that controls read. */
export const store = configureStore({
  reducer: {
    deviceSettings: deviceSettingsReducer,
    personAuth: personAuthReducer,
    settings: settingsReducer,
    syncInfo: syncInfoReducer,
    toaster: toasterReducer,
  },
  devTools: false,
});
// Runs once, when this module is first imported, so the setting is in place for whatever imports
// the store.
store.dispatch(updateSetting("showPersonContactInfo", PersonContactInfoVisibility.LOCATION_INFO));
