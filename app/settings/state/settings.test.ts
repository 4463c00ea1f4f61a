import { afterEach, beforeEach, expect, test } from "vitest";
import { deviceAuthResponse } from "../../auth/state/actions";
import { deviceAuthReducer } from "../../auth/state/deviceAuth";
import { DeviceMode } from "../../auth/state/types";
import { connectStore } from "../../core/store/bridge";
import { DeviceAccessLists, GeoLocationType } from "../../database/entities/company";
import { systemReducer, updateGeolocationInfo } from "../../device/state/system";
import { idOf, insert, leaveLocation, openLocation } from "../../lists/engine/testLocation.node";
import { createDynamicStore, type DynamicStore } from "../../shell/store/dynamicStore";
import { deviceSettingsReducer, updateListsSetting, updatePreferenceIn } from "./deviceSettings";
import { hydrateGeoLocations, hydrateSettings } from "./hydrateSettings";
import {
  selectDeviceListsSettings,
  selectDevicePreferences,
  selectHasAccessToLists,
  selectIsDeviceInGeofenceRange,
  selectIsGeofenceEnabled,
  selectPreferredTemperatureScale,
} from "./selectors";

let store: DynamicStore;
const state = () => store.getState() as never;

beforeEach(async () => {
  await openLocation();
  const reducers = {
    deviceAuth: deviceAuthReducer,
    deviceSettings: deviceSettingsReducer,
    system: systemReducer,
  };
  store = createDynamicStore({ reducers, middleware: [], onUncaughtError: () => {} });
  connectStore({ ...store, onAction: () => () => {} });
  store.dispatch(deviceAuthResponse({ deviceId: idOf("dev") }));
});
afterEach(leaveLocation);

test("what is stored lies over the defaults, and what cannot be read leaves them", async () => {
  const stored = { probe: { recording: { minChange: 3 } }, later: { version: 2 } };
  await insert("Device", [
    { id: idOf("other"), companyId: idOf("co"), tasksDueAlertWindow: 90 },
    { id: idOf("dev"), companyId: idOf("co"), tasksDueAlert: 1, preferences: JSON.stringify(stored) },
    { id: idOf("broken"), companyId: idOf("co"), preferences: "{" },
  ]);
  await hydrateSettings();
  expect(selectDeviceListsSettings(state())).toMatchObject({ tasksDueAlert: true, tasksDueAlertWindow: 15 });
  const preferences = selectDevicePreferences(state());
  expect(preferences).toMatchObject({
    later: { version: 2 },
    probe: { recording: { minChange: 3, minChangeEnabled: false }, notifications: { displayTime: 5 } },
  });
  store.dispatch(updatePreferenceIn(["printers", "priority", "2x1"], ["serial"]));
  expect(selectDevicePreferences(state())).toEqual({
    ...preferences,
    printers: { ...preferences.printers, priority: { "2x1": ["serial"] } },
  });
  store.dispatch(deviceAuthResponse({ deviceId: idOf("broken") }));
  await hydrateSettings();
  expect(selectDevicePreferences(state()).later).toBeUndefined();
});

test("the company decides who sees lists, and where", async () => {
  await insert("Device", [{ id: idOf("dev"), companyId: idOf("co") }]);
  const { AccessWithGeofence: deviceAccessLists, NoAccess } = DeviceAccessLists;
  await insert("CompanyGlobalSettings", [{ id: idOf("rules"), deviceAccessLists, temperatureUnit: "C" }]);
  const places = [
    { type: GeoLocationType.GEOFENCE, latitude: 52.52, longitude: 13.405, radius: 100 },
    { type: GeoLocationType.CLOCK_PUNCH, latitude: 48, longitude: 11, radius: 1e9 },
  ];
  await insert(
    "GeoLocation",
    places.map((place, index) => ({ id: idOf(`place${index}`), ...place })),
  );
  await hydrateSettings();
  await hydrateGeoLocations();
  expect([selectIsGeofenceEnabled(state()), selectPreferredTemperatureScale(state())]).toEqual([
    true,
    "CELSIUS",
  ]);
  const isInside = (latitude: number) => {
    store.dispatch(updateGeolocationInfo({ latitude, longitude: 13.405, accuracy: 10 }));
    return selectIsDeviceInGeofenceRange(state());
  };
  expect([selectIsDeviceInGeofenceRange(state()), isInside(52.5208), isInside(52.521)]).toEqual([
    false,
    true,
    false,
  ]);
  store.dispatch(updateListsSetting("deviceAccessLists", NoAccess));
  expect(selectHasAccessToLists(state())).toBe(true);
  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Personal }));
  expect(selectHasAccessToLists(state())).toBe(false);
});
