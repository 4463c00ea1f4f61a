import { createAction } from "@reduxjs/toolkit";
import type { FieldOf } from "../../core/records/fieldOf";
import { createReducer } from "../../core/store/createReducer";
import type { DeviceAccessLists } from "../../database/entities/company";
import { type Preferences, defaultPreferences, setIn, withDefaults } from "./preferences";

/**
 * How this device shows lists and alerts to them. A sound is stored as its place in the list of notification sounds.
 */
export interface DeviceListsSettings {
  /** Unix seconds. Lists with a display time before this are shown early. */
  readonly displayBeforeTimestamp: number | null;
  readonly shouldShowTasksListsEarly: boolean;
  readonly tasksDisplayAlert: boolean;
  readonly tasksDisplaySoundIndex: number;
  readonly tasksDisplaySpokenText: string | null;
  readonly tasksDisplaySpokenTextEnabled: boolean;
  /** Full name of who changed the text last, and when, in unix seconds. */
  readonly tasksDisplayTextChangedBy: string | null;
  readonly tasksDisplayTextChangedDate: number | null;
  readonly tasksDueAlert: boolean;
  /** Minutes before a deadline at which the device alerts. */
  readonly tasksDueAlertWindow: number;
  readonly tasksDueSoundIndex: number;
  readonly tasksDueSpokenText: string | null;
  readonly tasksDueSpokenTextEnabled: boolean;
  readonly tasksDueTextChangedBy: string | null;
  readonly tasksDueTextChangedDate: number | null;
  /** A value of SoundRepeatConfig. */
  readonly tasksDueRepeatConfig: number;
  readonly shouldShowWorkflowsWithinList: boolean;
  /** The company's rule, a value of DeviceAccessLists. */
  readonly deviceAccessLists: (typeof DeviceAccessLists)[keyof typeof DeviceAccessLists] | null;
  /** Lists for which the device has alerted in this run: their database ids in single quotes. */
  readonly tasksDisplayAlertListInstances: readonly string[];
  readonly tasksDueAlertListInstances: readonly string[];
}

export const updateListsSetting = createAction(
  "UPDATE_LISTS_SETTING",
  (...[key, value]: FieldOf<DeviceListsSettings>) => ({ payload: { key, value } }),
);

export const updateListsSettings = createAction<Partial<DeviceListsSettings>>("UPDATE_LISTS_SETTINGS");

type EarlyLists = Pick<DeviceListsSettings, "displayBeforeTimestamp" | "shouldShowTasksListsEarly">;

export const updateListsEarly = createAction<EarlyLists>("UPDATE_LISTS_EARLY");

/** Only stores them with the location. The store has them from the action above. */
export const updateListsEarlySaga = createAction<EarlyLists>("UPDATE_LISTS_EARLY_SAGA");

/** The list settings that are stored in the device's row. */
type StoredListsSettings = Omit<
  DeviceListsSettings,
  | "displayBeforeTimestamp"
  | "shouldShowTasksListsEarly"
  | "deviceAccessLists"
  | "tasksDisplayAlertListInstances"
  | "tasksDueAlertListInstances"
> & { readonly parallelTranslationsEnabled: boolean };

/** These only store a change with the device. The store has it from other actions. */
export const updateListsSettingSaga = createAction(
  "UPDATE_LISTS_SETTING_SAGA",
  (...[key, value]: FieldOf<StoredListsSettings>) => ({ payload: { key, value } }),
);
export const updateListsSettingsSaga = createAction<Partial<StoredListsSettings>>(
  "UPDATE_LISTS_SETTINGS_SAGA",
);

export const hydratePreferences = createAction<object>("HYDRATE_PREFERENCES");

export const updatePreferences = createAction<object>("UPDATE_PREFERENCES");

export const updatePreference = createAction("UPDATE_PREFERENCE", (key: string, value: unknown) => ({
  payload: { key, value },
}));

/** `keyPath` names the groups from the outermost to the preference. */
export const updatePreferenceIn = createAction(
  "UPDATE_PREFERENCES_IN",
  (keyPath: readonly string[], value: unknown) => ({ payload: { keyPath, value } }),
);

export const updateClockPictureSettings = createAction<boolean>("UPDATE_CLOCK_PICTURES_SETTING");

/** Has the device look which cameras it has. */
export const checkAvailableCameras = createAction("CHECK_AVAILABLE_CAMERAS");

/** A circle around the location. The radius is in metres. */
export interface Geofence {
  readonly longitude: number;
  readonly latitude: number;
  readonly radius: number;
}

interface DeviceSettingsState {
  readonly preferences: Preferences;
  readonly lists: DeviceListsSettings;
  /** Shows content in two languages side by side. */
  readonly parallelTranslationsEnabled: boolean;
  readonly geoLocations: readonly Geofence[];
  // Set by the company.
  readonly deviceAccessInformationLibrary: number | null;
  readonly daysBeforeTimeOff: number | null;
  readonly showPersonContactInfo: number | null;
  /** "C" or "F". */
  readonly temperatureUnit: string | null;
}

export const updateSetting = createAction(
  "UPDATE_SETTING",
  (...[key, value]: FieldOf<DeviceSettingsState>) => ({ payload: { key, value } }),
);

/** Sets what the location's database has for this device. */
export const hydrateDeviceSettings = createAction<Partial<DeviceSettingsState>>("HYDRATE_DEVICE_SETTINGS");

export const defaultListsSettings: DeviceListsSettings = {
  displayBeforeTimestamp: null,
  shouldShowTasksListsEarly: false,
  tasksDisplayAlert: false,
  tasksDisplaySoundIndex: 0,
  tasksDisplaySpokenText: null,
  tasksDisplaySpokenTextEnabled: false,
  tasksDisplayTextChangedBy: null,
  tasksDisplayTextChangedDate: null,
  tasksDueAlert: false,
  tasksDueAlertWindow: 15,
  tasksDueSoundIndex: 0,
  tasksDueSpokenText: null,
  tasksDueSpokenTextEnabled: false,
  tasksDueTextChangedBy: null,
  tasksDueTextChangedDate: null,
  tasksDueRepeatConfig: 0,
  shouldShowWorkflowsWithinList: false,
  deviceAccessLists: null,
  tasksDisplayAlertListInstances: [],
  tasksDueAlertListInstances: [],
};

const initialState: DeviceSettingsState = {
  preferences: defaultPreferences,
  parallelTranslationsEnabled: false,
  geoLocations: [],
  deviceAccessInformationLibrary: null,
  daysBeforeTimeOff: null,
  showPersonContactInfo: null,
  temperatureUnit: null,
  lists: defaultListsSettings,
};

const changeLists = (
  state: DeviceSettingsState,
  changes: Partial<DeviceListsSettings>,
): DeviceSettingsState => ({ ...state, lists: { ...state.lists, ...changes } });

const changePreferences = (state: DeviceSettingsState, preferences: object): DeviceSettingsState => ({
  ...state,
  preferences: withDefaults(preferences),
});

export const deviceSettingsReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(updateListsSetting, (state, { payload: { key, value } }) => changeLists(state, { [key]: value }))
    .addCase(updateListsSettings, (state, { payload }) => changeLists(state, payload))
    .addCase(updateListsEarly, (state, { payload }) => changeLists(state, payload))
    .addCase(updateSetting, (state, { payload: { key, value } }) => ({ ...state, [key]: value }))
    .addCase(hydrateDeviceSettings, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(hydratePreferences, (state, { payload }) => changePreferences(state, payload))
    .addCase(updatePreferences, (state, { payload }) => changePreferences(state, payload))
    .addCase(updatePreference, (state, { payload: { key, value } }) =>
      changePreferences(state, { ...state.preferences, [key]: value }),
    )
    .addCase(updatePreferenceIn, (state, { payload: { keyPath, value } }) =>
      changePreferences(state, setIn(state.preferences, keyPath, value)),
    )
    .addCase(updateClockPictureSettings, (state, { payload }) =>
      changePreferences(state, setIn(state.preferences, ["advanced", "clockPicturesOn"], payload)),
    ),
);

declare module "../../core/store/state" {
  interface State {
    readonly deviceSettings: DeviceSettingsState;
  }
}
