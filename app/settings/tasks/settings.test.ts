/*
 * Runs loading and saving of settings against a database that is opened for each test and a store
 * made of four reducers. A test inserts rows, dispatches actions and reads the outcome through
 * selectors, or through the DirtyEvent table, which marks the rows that were changed. Saving
 * happens only where a test has started settingsRoot, which has to come before the actions it
 * should pick up. Saves go on in the background, so a test waits for them with vi.waitFor or by
 * calling hydrateSettings, which reads after the queued saves.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { connectStore } from "../../core/store/bridge";
import { createDynamicStore, type DynamicStore } from "../../core/store/dynamicStore";
import { selectToasts, toasterReducer } from "../../core/toaster";
import { dbManager } from "../../database";
import { DeviceAccessLists, GeoLocationType } from "../../database/entities/company";
import { onNewDirtyRecord } from "../../database/localChanges";
import {
  deviceAuthReducer,
  deviceAuthResponse,
  DeviceMode,
  selectDeviceAuthState,
} from "../../state/auth/deviceAuth";
import {
  deviceSettingsReducer,
  updateClockPictureSettings,
  updateListsEarlySaga,
  updateListsSetting,
  updateListsSettingSaga,
  updateListsSettingsSaga,
  updatePreferenceIn,
} from "../../state/settings/deviceSettings";
import { defaultPreferences } from "../../state/settings/preferences";
import {
  selectDeviceListsSettings,
  selectDevicePreferences,
  selectHasAccessToLists,
  selectIsDeviceInGeofenceRange,
  selectIsGeofenceEnabled,
  selectIsParallelTranslationsEnabled,
  selectPreferredTemperatureScale,
} from "../../state/settings/selectors";
import { systemReducer, updateGeolocationInfo } from "../../state/system";
import { insert, leaveLocation, openLocation, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { hydrateGeoLocations, hydrateSettings } from "./hydrateSettings";
import { settingsRoot } from "./saveSettings";

/**
 * Replaced before each test. The helper below looks the variable up at every call, so it follows
 * the current store.
 */
let store: DynamicStore;
const state = () => store.getState();

beforeEach(async () => {
  await openLocation();
  const reducers = {
    deviceAuth: deviceAuthReducer,
    deviceSettings: deviceSettingsReducer,
    system: systemReducer,
    toaster: toasterReducer,
  };
  store = createDynamicStore({ reducers, middleware: [], onUncaughtError: () => {} });
  // hydrateSettings takes no store but reads and dispatches through the bridge, so this store has
  // to be connected to it. The onAction given here reports nothing and returns an unsubscribe
  // function that does nothing.
  connectStore({ ...store, onAction: () => () => {} });
  // Both ids are needed: a save picks the Device row by deviceId and the Location row by
  // locationId, and loading looks for the Device row only.
  store.dispatch(deviceAuthResponse({ deviceId: idOf("dev"), locationId: idOf("loc") }));
});
afterEach(async () => {
  // One test makes getRepository throw on the write connection. Spies go first, so that leaving
  // the location and the next test meet the real method.
  vi.restoreAllMocks();
  await leaveLocation();
});

test("what is stored lies over the defaults, and what cannot be read leaves them", async () => {
  // A missing timeclockOn is one of the two signs of the first version. The other is a recording
  // that equals its defaults exactly, so `stored` with minChange 3 keeps its recording, while
  // `first` with 1 and false loses it.
  const { timeclockOn: _, ...advanced } = defaultPreferences.advanced;
  const stored = { advanced, probe: { recording: { minChange: 3 } }, later: { version: 2 } };
  const first = { advanced, probe: { recording: { minChange: 1, minChangeEnabled: false } } };
  // The last three rows are ways for preferences to be unusable: text that does not parse, a JSON
  // null, and nulls in place of nested objects.
  await insert("Device", [
    { id: idOf("first"), companyId: idOf("co"), preferences: JSON.stringify(first) },
    { id: idOf("other"), companyId: idOf("co"), tasksDueAlertWindow: 90 },
    { id: idOf("dev"), companyId: idOf("co"), tasksDueAlert: 1, preferences: JSON.stringify(stored) },
    { id: idOf("broken"), companyId: idOf("co"), preferences: "{" },
    { id: idOf("empty"), companyId: idOf("co"), preferences: "null" },
    { id: idOf("gaps"), companyId: idOf("co"), preferences: '{"probe":{"recording":null},"general":null}' },
  ]);
  // The order matters: "other" puts a window of 90 into the store, and "dev" has none of its own.
  // Loading "dev" must bring back the default of 15 instead of leaving the 90 of the device before
  // it.
  for (const device of ["other", "dev"]) {
    store.dispatch(deviceAuthResponse({ deviceId: idOf(device) }));
    await hydrateSettings();
  }
  expect(selectDeviceListsSettings(state())).toMatchObject({ tasksDueAlert: true, tasksDueAlertWindow: 15 });
  // minChange 3 comes from the row, while minChangeEnabled and displayTime are missing there and
  // are filled in from the defaults. The `later` entry must survive loading too, since the whole
  // JSON column is written back at the next save.
  const preferences = selectDevicePreferences(state());
  expect(preferences).toMatchObject({
    later: { version: 2 },
    probe: { recording: { minChange: 3, minChangeEnabled: true }, notifications: { displayTime: 5 } },
  });
  // Changes one nested path and compares the whole object, so a neighbor that got lost or altered
  // on the way would show.
  store.dispatch(updatePreferenceIn(["printers", "priority", "2x1"], ["serial"]));
  expect(selectDevicePreferences(state())).toEqual({
    ...preferences,
    printers: { ...preferences.printers, priority: { "2x1": ["serial"] } },
  });
  // The store still holds the preferences of "dev" when this starts. Equality with the defaults
  // therefore also shows that loading replaces what was there and does not merge into it.
  for (const device of ["broken", "empty", "gaps", "first"]) {
    store.dispatch(deviceAuthResponse({ deviceId: idOf(device) }));
    await hydrateSettings();
    expect(selectDevicePreferences(state())).toEqual(defaultPreferences);
  }
});

test("a setting is kept in the device's own row, reaches the screens, and goes to the server", async () => {
  // The second device is there so that a write to the wrong row would show up as an extra mark
  // below.
  await insert("Device", [
    { id: idOf("other"), companyId: idOf("co") },
    { id: idOf("dev"), companyId: idOf("co") },
  ]);
  await insert("Location", [{ id: idOf("loc") }]);
  // Removes marks left from the preparation, so that those found later come from the actions of
  // this test.
  await dbManager.connections.write.executeSql([["DELETE FROM DirtyEvent"]]);
  const changed = new Set<string>();
  const stopListening = dbManager.onChange((tables) => tables.forEach((table) => changed.add(table)));
  const askForSync = vi.fn();
  const stopAsking = onNewDirtyRecord(askForSync);
  // takeEvery sees only actions that are dispatched after it has started.
  store.runTask(settingsRoot);
  // A boolean is stored as a number: true becomes 1, and loading turns it back by comparing with
  // 1.
  store.dispatch(updateListsSettingSaga("parallelTranslationsEnabled", true));
  store.dispatch(updateListsSettingsSaga({ tasksDueSpokenText: "Due", tasksDueSpokenTextEnabled: true }));
  store.dispatch(updatePreferenceIn(["probe", "recording", "minChange"], 2));
  // Two saves of the same column, first 5 and then null. If they were written in the wrong order,
  // 5 would remain and shouldShowTasksListsEarly would be loaded as true.
  store.dispatch(updateListsEarlySaga({ shouldShowTasksListsEarly: true, displayBeforeTimestamp: 5 }));
  store.dispatch(updateListsEarlySaga({ shouldShowTasksListsEarly: false, displayBeforeTimestamp: 5 }));
  // The whole callback is repeated until nothing in it throws, since the saves may still be
  // running at the first try.
  await vi.waitFor(async () => {
    // Three saves go to the Device row and two to the Location row, yet one mark for each row is
    // expected.
    const marks = await query("SELECT tableName, itemId FROM DirtyEvent ORDER BY tableName");
    expect(marks).toEqual([
      { tableName: "Device", itemId: idOf("dev") },
      { tableName: "Location", itemId: idOf("loc") },
    ]);
    // Loading overwrites the store with the database's values. What follows thus checks what was
    // saved, not what the actions had already put into the store.
    await hydrateSettings();
    expect(selectIsParallelTranslationsEnabled(state())).toBe(true);
    expect(selectDeviceListsSettings(state())).toMatchObject({
      tasksDueSpokenText: "Due",
      tasksDueSpokenTextEnabled: true,
      shouldShowTasksListsEarly: false,
    });
    expect(selectDevicePreferences(state()).probe.recording.minChange).toBe(2);
  });
  expect(changed).toEqual(new Set(["Device", "Location"]));
  expect(askForSync).toHaveBeenCalled();

  await dbManager.connections.write.executeSql([["DELETE FROM DirtyEvent"]]);
  // Each start of a device without a camera switches its pictures off.
  store.dispatch(updateClockPictureSettings(false));
  // Queued behind the save of the camera setting. Once the Location mark exists, that earlier save
  // is over, so a missing Device mark proves that unchanged preferences were not written.
  store.dispatch(updateListsEarlySaga({ shouldShowTasksListsEarly: true, displayBeforeTimestamp: 5 }));
  await vi.waitFor(async () =>
    expect(await query("SELECT tableName FROM DirtyEvent")).toEqual([{ tableName: "Location" }]),
  );
  stopListening();
  stopAsking();
});

test("the device and its location are called what the server calls them", async () => {
  // There is no name for the location yet, so "Harbor" has to stay: loading replaces the
  // location's name only when it finds one, but always takes the device's name from the row.
  await insert("Device", [{ id: idOf("dev"), companyId: idOf("co"), name: "Grill" }]);
  store.dispatch(deviceAuthResponse({ deviceName: "Tablet", locationName: "Harbor" }));
  await hydrateSettings();
  expect(selectDeviceAuthState(state())).toMatchObject({ deviceName: "Grill", locationName: "Harbor" });
  await insert("Location", [{ id: idOf("loc"), name: "Old Harbor" }]);
  await hydrateSettings();
  expect(selectDeviceAuthState(state())).toMatchObject({ deviceName: "Grill", locationName: "Old Harbor" });
});

test("what was read before a change was saved does not undo it", async () => {
  const stored = JSON.stringify({ probe: { recording: { minChange: 3 } } });
  await insert("Device", [{ id: idOf("dev"), companyId: idOf("co"), preferences: stored }]);
  store.runTask(settingsRoot);
  // Deliberately not awaited yet: the function stops at its first await, so both changes are
  // dispatched while loading is under way.
  const reading = hydrateSettings();
  store.dispatch(updatePreferenceIn(["general", "keepAwake"], true));
  store.dispatch(updatePreferenceIn(["general", "listsAreHome"], true));
  await reading;
  // Each save writes the full preferences, so the second must land last to keep both values.
  // Loading again below shows that the database has them as well.
  const wanted = { keepAwake: true, listsAreHome: true };
  expect(selectDevicePreferences(state()).general).toMatchObject(wanted);
  await hydrateSettings();
  expect(selectDevicePreferences(state())).toMatchObject({ general: wanted });
});

test("a setting that cannot be kept says so once", async () => {
  // The error rejects each save, but saveInOrder catches it for the queue, so the second save is
  // still tried and fails too.
  vi.spyOn(dbManager.connections.write, "getRepository").mockImplementation(() => {
    throw new Error("disk full");
  });
  store.runTask(settingsRoot);
  store.dispatch(updatePreferenceIn(["general", "keepAwake"], true));
  store.dispatch(updatePreferenceIn(["general", "listsAreHome"], true));
  // The array must match in length, so two failures with the same toastId have to end in a single
  // toast.
  await vi.waitFor(() => expect(selectToasts(state())).toMatchObject([{ toastId: "SETTINGS_NOT_SAVED" }]));
  // A failed save does not take the change back: the store keeps both values, as the toast's text
  // tells people.
  expect(selectDevicePreferences(state()).general).toMatchObject({ keepAwake: true, listsAreHome: true });
});

test("the company decides who sees lists, and where", async () => {
  await insert("Device", [{ id: idOf("dev"), companyId: idOf("co") }]);
  const { AccessWithGeofence: deviceAccessLists, NoAccess } = DeviceAccessLists;
  await insert("CompanyGlobalSettings", [{ id: idOf("rules"), deviceAccessLists, temperatureUnit: "C" }]);
  // The radius of the second place would cover every position. It must not count, because only
  // places of type GEOFENCE are read.
  const places = [
    { type: GeoLocationType.GEOFENCE, latitude: 52.52, longitude: 13.405, radius: 100 },
    { type: GeoLocationType.CLOCK_PUNCH, latitude: 48, longitude: 11, radius: 1e9 },
  ];
  await insert(
    "GeoLocation",
    places.map((place, index) => ({ id: idOf(`place${index}`), ...place })),
  );
  // Has to come before loading, which reads geofences only for personal or employee devices.
  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Personal }));
  await hydrateSettings();
  expect([selectIsGeofenceEnabled(state()), selectPreferredTemperatureScale(state())]).toEqual([
    true,
    "CELSIUS",
  ]);
  // Moves the device along the fence's own meridian, so that only the latitude decides the
  // distance.
  const isInside = (latitude: number) => {
    store.dispatch(updateGeolocationInfo({ latitude, longitude: 13.405, accuracy: 10 }));
    return selectIsDeviceInGeofenceRange(state());
  };
  // A degree of latitude is about 111 km. 52.5208 is 0.0008 degrees away, about 89 m and within
  // the radius of 100, while 52.521 is about 111 m away and outside. The first entry is taken
  // before any position is known and must be false.
  expect([selectIsDeviceInGeofenceRange(state()), isInside(52.5208), isInside(52.521)]).toEqual([
    false,
    true,
    false,
  ]);
  // With no active fence left, even the former center is outside: an empty list lets nobody in,
  // rather than everybody.
  await query("UPDATE GeoLocation SET active = 0");
  await hydrateGeoLocations();
  expect(isInside(52.52)).toBe(false);
  store.dispatch(updateListsSetting("deviceAccessLists", NoAccess));
  expect(selectHasAccessToLists(state())).toBe(false);
  // The same NoAccess rule bars the personal device but not a shared one.
  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Shared }));
  expect(selectHasAccessToLists(state())).toBe(true);
});
