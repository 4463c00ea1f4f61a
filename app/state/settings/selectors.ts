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

// Preferences of this device.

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

// Settings of the company.

export const selectPreferredTemperatureScale = (state: State): "CELSIUS" | "FAHRENHEIT" =>
  state.deviceSettings.temperatureUnit === "C" ? "CELSIUS" : "FAHRENHEIT";
/** How many days before it time off has to be requested. Null when it can be at any time. */
export const selectDaysBeforeTimeOff = (state: State): number | null =>
  state.deviceSettings.daysBeforeTimeOff;

/** Whose contact details people may see, beside their own. */
export const selectShowPersonContactInfo = (state: State): number =>
  state.deviceSettings.showPersonContactInfo ?? PersonContactInfoVisibility.OWN_INFO;

// The company can restrict lists and library to the surroundings of the location.

export const selectIsGeofenceEnabled = (state: State): boolean =>
  state.deviceSettings.lists.deviceAccessLists === DeviceAccessLists.AccessWithGeofence;
export const selectIsLibraryGeofenceEnabled = (state: State): boolean =>
  state.deviceSettings.deviceAccessInformationLibrary === DeviceAccessInformationLibrary.AccessWithGeofence;
/** Whether the device's position is needed for that. */
export const selectIsPositionNeeded = (state: State): boolean =>
  selectIsGeofenceEnabled(state) || selectIsLibraryGeofenceEnabled(state);

export const selectIsDeviceInGeofenceRange = (state: State): boolean => {
  const position = selectSystemGeolocationInfo(state);
  return (
    position !== null &&
    state.deviceSettings.geoLocations.some((fence) => getDistance(position, fence) <= fence.radius)
  );
};

/** Whether this device has to come nearer before lists take its answers. Without a position nobody knows, so it does. */
export const selectIsTooFarForLists = (state: State): boolean =>
  selectIsGeofenceEnabled(state) &&
  selectIsPersonalOrEmployeeDevice(state) &&
  !selectIsDeviceInGeofenceRange(state);

// Which areas this device has. Employees' own devices are for their work, and not for the location's equipment.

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

// Features that every device has unless the server switches them off.

const isOfferedUnless = (toggle: string) => isFeatureEnabled(toggle, `${toggle}_OVERRIDE`);

export const selectShouldShowAvailabilityExceptions = isOfferedUnless("MOBILE_HIDE_AVAILABILITY_EXCEPTIONS");
export const selectShouldShowSensorUnitTemplates = isOfferedUnless("MOBILE_HIDE_SENSOR_UNIT_TEMPLATES");
export const selectShouldShowSensorGatewayOptions = isOfferedUnless("MOBILE_HIDE_SENSOR_GATEWAY_OPTIONS");
/** Whether the device may update itself without the store. */
export const selectShouldUseCodePush = isOfferedUnless("MOBILE_DISABLE_OVER_THE_AIR_UPDATES");
