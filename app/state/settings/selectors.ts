import type { State } from "../../core/store/state";
import {
  DeviceAccessInformationLibrary,
  DeviceAccessLists,
  PersonContactInfoVisibility,
} from "../../database/entities/company";
import { selectIsEmployeeDevice, selectIsPersonalOrEmployeeDevice } from "../auth/deviceAuth";
import { isFeatureEnabled } from "../featureToggles";
import { selectSystemGeolocationInfo } from "../system";
import type { DeviceListsSettings } from "./deviceSettings";
import { getDistance } from "./distance";
import type { Preferences } from "./preferences";

export const selectDevicePreferences = (state: State): Preferences => state.deviceSettings.preferences;
export const selectDeviceListsSettings = (state: State): DeviceListsSettings => state.deviceSettings.lists;
export const selectIsParallelTranslationsEnabled = (state: State): boolean =>
  state.deviceSettings.parallelTranslationsEnabled;

// What people prefer on this device.

export const selectShowInAppNotifications = (state: State): boolean =>
  selectDevicePreferences(state).general.showInAppNotifications;
export const selectIsKeepAwakeOn = (state: State): boolean =>
  selectDevicePreferences(state).general.keepAwake;
export const selectShouldMakeListsHomeTab = (state: State): boolean =>
  selectDevicePreferences(state).general.listsAreHome;
export const selectDeviceLanguage = (state: State): string | null =>
  selectDevicePreferences(state).general.language;
export const selectLabelCardSize = (state: State): Preferences["labels"]["cardSize"] =>
  selectDevicePreferences(state).labels.cardSize;
export const selectShowShouldFrequentlyPrinted = (state: State): boolean =>
  selectDevicePreferences(state).labels.showFrequentlyPrinted;
export const selectBlePrintingEnabled = (state: State): boolean =>
  selectDevicePreferences(state).printers.bluetoothLowEnergy;
export const selectIosWiFiConnectEnabled = (state: State): boolean =>
  selectDevicePreferences(state).printers.iosWifiConnect;
export const selectShouldAllowRetries = (state: State): boolean =>
  selectDevicePreferences(state).printers.retries;
export const selectDeviceManagerConcurrentFlag = (state: State): boolean =>
  selectDevicePreferences(state).printers.concurrent;

// What the company has settled.

export const selectPreferredTemperatureScale = (state: State): "CELSIUS" | "FAHRENHEIT" =>
  state.deviceSettings.temperatureUnit === "C" ? "CELSIUS" : "FAHRENHEIT";
/** Days of notice for time off; null where none are asked for. */
export const selectDaysBeforeTimeOff = (state: State): number | null =>
  state.deviceSettings.daysBeforeTimeOff;

/** Whose contact details people may see, beside their own. */
export const selectShowPersonContactInfo = (state: State): number =>
  state.deviceSettings.showPersonContactInfo ?? PersonContactInfoVisibility.OWN_INFO;

// Lists and library can be kept to the location itself.

export const selectIsGeofenceEnabled = (state: State): boolean =>
  state.deviceSettings.lists.deviceAccessLists === DeviceAccessLists.AccessWithGeofence;
export const selectIsLibraryGeofenceEnabled = (state: State): boolean =>
  state.deviceSettings.deviceAccessInformationLibrary === DeviceAccessInformationLibrary.AccessWithGeofence;
/** Whether anything asks where the device is. */
export const selectIsPositionNeeded = (state: State): boolean =>
  selectIsGeofenceEnabled(state) || selectIsLibraryGeofenceEnabled(state);

export const selectIsDeviceInGeofenceRange = (state: State): boolean => {
  const position = selectSystemGeolocationInfo(state);
  return (
    position !== null &&
    state.deviceSettings.geoLocations.some((fence) => getDistance(position, fence) <= fence.radius)
  );
};

// The areas of this device. Employees' own devices are for their work at the location, not for its equipment.

export const selectHasAccessToLists = (state: State): boolean =>
  !selectIsPersonalOrEmployeeDevice(state) ||
  state.deviceSettings.lists.deviceAccessLists !== DeviceAccessLists.NoAccess;
export const selectHasAccessToInfoLibrary = (state: State): boolean =>
  !selectIsPersonalOrEmployeeDevice(state) ||
  state.deviceSettings.deviceAccessInformationLibrary !== DeviceAccessInformationLibrary.NoAccess;
export const selectShouldShowLabels = (state: State): boolean => !selectIsEmployeeDevice(state);
export const selectShouldShowTools = (state: State): boolean => !selectIsEmployeeDevice(state);
export const selectTimeclockEnabled = (state: State): boolean =>
  selectDevicePreferences(state).advanced.timeclockOn ?? !selectIsPersonalOrEmployeeDevice(state);
export const selectShouldShowSchedulingTab = (state: State): boolean =>
  selectIsPersonalOrEmployeeDevice(state) || selectDevicePreferences(state).advanced.schedulingOn;

// What all have, unless the server switches it off.

const isOfferedUnless = (toggle: string) => isFeatureEnabled(toggle, `${toggle}_OVERRIDE`);

export const selectShouldShowAvailabilityExceptions = isOfferedUnless("MOBILE_HIDE_AVAILABILITY_EXCEPTIONS");
export const selectShouldShowSensorUnitTemplates = isOfferedUnless("MOBILE_HIDE_SENSOR_UNIT_TEMPLATES");
export const selectShouldShowSensorGatewayOptions = isOfferedUnless("MOBILE_HIDE_SENSOR_GATEWAY_OPTIONS");
/** Whether new versions may come without the store. */
export const selectShouldUseCodePush = isOfferedUnless("MOBILE_DISABLE_OVER_THE_AIR_UPDATES");
