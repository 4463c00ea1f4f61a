import { createAction, createReducer } from "@reduxjs/toolkit";

/** How this device shows lists and tells of them. Sounds go by their place in the list of notification sounds. */
export interface DeviceListsSettings {
  /** Lists due to be displayed before this time, in unix seconds, are shown already. */
  readonly displayBeforeTimestamp: number | null;
  readonly shouldShowTasksListsEarly: boolean;
  /** Processes stand among the lists too. */
  readonly shouldShowWorkflowsWithinList: boolean;
  /** The company's rule, a value of DeviceAccessLists. */
  readonly deviceAccessLists: number | null;
  readonly tasksDisplayAlert: boolean;
  readonly tasksDisplaySoundIndex: number;
  readonly tasksDisplaySpokenText: string | null;
  readonly tasksDisplaySpokenTextEnabled: boolean;
  readonly tasksDueAlert: boolean;
  /** Minutes before its deadline at which a list is told of. */
  readonly tasksDueAlertWindow: number;
  readonly tasksDueSoundIndex: number;
  readonly tasksDueSpokenText: string | null;
  readonly tasksDueSpokenTextEnabled: boolean;
  /** A value of SoundRepeatConfig. */
  readonly tasksDueRepeatConfig: number;
  /** The lists that were told of in this run: their database ids in single quotes. */
  readonly tasksDisplayAlertListInstances: readonly string[];
  readonly tasksDueAlertListInstances: readonly string[];
}

export const UPDATE_LISTS_SETTING = "UPDATE_LISTS_SETTING";
export const updateListsSetting = createAction(
  UPDATE_LISTS_SETTING,
  <Key extends keyof DeviceListsSettings>(key: Key, value: DeviceListsSettings[Key]) => ({
    payload: { key, value },
  }),
);

export const UPDATE_LISTS_SETTINGS = "UPDATE_LISTS_SETTINGS";
export const updateListsSettings = createAction<Partial<DeviceListsSettings>>(UPDATE_LISTS_SETTINGS);

type EarlyLists = Pick<DeviceListsSettings, "displayBeforeTimestamp" | "shouldShowTasksListsEarly">;

export const UPDATE_LISTS_EARLY = "UPDATE_LISTS_EARLY";
export const updateListsEarly = createAction<EarlyLists>(UPDATE_LISTS_EARLY);

/** Asks for the same to be kept with the location. */
export const UPDATE_LISTS_EARLY_SAGA = "UPDATE_LISTS_EARLY_SAGA";
export const updateListsEarlySaga = createAction<EarlyLists>(UPDATE_LISTS_EARLY_SAGA);

/** Those that belong to no group. */
interface SingleSettings {
  /** What people wrote for their lists is shown in two languages. */
  readonly parallelTranslationsEnabled: boolean;
}

export const UPDATE_SETTING = "UPDATE_SETTING";
export const updateSetting = createAction(
  UPDATE_SETTING,
  <Key extends keyof SingleSettings>(key: Key, value: SingleSettings[Key]) => ({ payload: { key, value } }),
);

export interface DeviceSettingsState extends SingleSettings {
  readonly lists: DeviceListsSettings;
}

const initialState: DeviceSettingsState = {
  parallelTranslationsEnabled: false,
  lists: {
    displayBeforeTimestamp: null,
    shouldShowTasksListsEarly: false,
    shouldShowWorkflowsWithinList: false,
    deviceAccessLists: null,
    tasksDisplayAlert: false,
    tasksDisplaySoundIndex: 0,
    tasksDisplaySpokenText: null,
    tasksDisplaySpokenTextEnabled: false,
    tasksDueAlert: false,
    tasksDueAlertWindow: 15,
    tasksDueSoundIndex: 0,
    tasksDueSpokenText: null,
    tasksDueSpokenTextEnabled: false,
    tasksDueRepeatConfig: 0,
    tasksDisplayAlertListInstances: [],
    tasksDueAlertListInstances: [],
  },
};

const changeLists = (
  state: DeviceSettingsState,
  changes: Partial<DeviceListsSettings>,
): DeviceSettingsState => ({ ...state, lists: { ...state.lists, ...changes } });

/** What this device's settings are, for the life of the process. */
export const deviceSettingsReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(updateSetting, (state, { payload: { key, value } }) => ({ ...state, [key]: value }))
    .addCase(updateListsSetting, (state, { payload: { key, value } }) => changeLists(state, { [key]: value }))
    .addCase(updateListsSettings, (state, { payload }) => changeLists(state, payload))
    .addCase(updateListsEarly, (state, { payload }) => changeLists(state, payload)),
);

interface State {
  readonly deviceSettings: DeviceSettingsState;
}

export const selectDeviceListsSettings = (state: State): DeviceListsSettings => state.deviceSettings.lists;
export const selectParallelTranslationsEnabled = (state: State): boolean =>
  state.deviceSettings.parallelTranslationsEnabled;
