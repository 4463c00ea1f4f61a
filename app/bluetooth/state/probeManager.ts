/*
 * Keeps the state of measuring with a probe, and answers each action with a new state or, where
 * nothing changes, with the same one. Readings arrive on two paths: raw values are stored by
 * characteristic, while a history takes them parsed and with a time. Values read during the set-up
 * go from the first path into the probe's `info`, so they have to be stored before `updateInfo`
 * comes. What was learnt from readings goes when measuring stops or the probe is removed, while
 * items, flags and settings stay.
 */
import { createReducer } from "../../core/store/createReducer";
import { type DateTime, now } from "../../core/time";
import {
  parseTemperatureString,
  type TemperatureReading,
  UNIT_TYPES,
  type UnitType,
} from "../../listEngine/measurement";
import { type HistoryType, PROBE_INTERACTION_HISTORY_TYPES, PROBE_STABILIZATION } from "../probes/constants";
import type { Probe, ProbeItem, ProbeValue } from "../probes/Probe";
import type { SoundAlert } from "../probes/soundAlerts";
import {
  cancelAudit,
  clearMultipointChecks,
  completeAudit,
  launchAudit,
  pushInteractionValueToHistory,
  removeCurrentProbe,
  setLastRecordedTemperature,
  setLastSoundAlert,
  setNextItem,
  setPreviousItem,
  setRecordingEndTime,
  setTemperatureRecordInProgress,
  startProbeManager,
  stopProbeManager,
  storeCharacteristicValue,
  storeCurrentProbe,
  storeMultipointCheck,
  storeStabilityComparison,
  updateConfigurationFlag,
  updateConnectAttemptFlag,
  updateCurrentItem,
  updateInfo,
  updatePeriodicFlag,
  updateProbeManualSelect,
  updateSetUpPending,
  updateTemperatureType,
} from "./probeActions";

/**
 * A parsed reading with the time at which the reducer stored it, which is not a time sent by the
 * probe.
 */
interface HistoryEntry extends TemperatureReading {
  readonly time: DateTime;
}

export interface StabilityComparison {
  /** The average difference between the newest reading and those before it. */
  readonly delta: number;
  readonly isStable: boolean;
}

/** State that comes from the readings of one probe. */
interface Learnt {
  /**
   * The newest comparison comes last, unlike in the history below.
   */
  readonly stabilization: { readonly comparisons: readonly StabilityComparison[] };
  /** The newest values come first. */
  readonly interactionHistory: { readonly [Type in HistoryType]?: readonly HistoryEntry[] };
}

export interface ProbeManagerState extends Learnt {
  /** A screen is measuring. */
  readonly isWanted: boolean;
  /** An empty object if there is no probe. */
  readonly currentProbe: Partial<Probe>;
  /** The last values by characteristic. */
  readonly readValues: Readonly<Record<string, ProbeValue>>;
  /** Its food may have been recorded since. */
  readonly lastSoundAlert: Partial<SoundAlert> & { readonly isRecorded?: true };
  /**
   * In the order in which they were taken. They last until an item with another id comes,
   * measuring stops or they are cleared.
   */
  readonly multipointChecks: readonly string[];
  readonly temperatureRecordInProgress: boolean;
  /**
   * Neither stopping nor losing the probe resets this. It changes only with `setRecordingEndTime`.
   */
  readonly recordingEndTimestamp: number | null;
  readonly isAuditing: boolean;
  readonly currentTemperatureType: UnitType;
  readonly currentItem: ProbeItem | null | undefined;
  readonly nextItem: ProbeItem | null | undefined;
  readonly previousItem: ProbeItem | null | undefined;
  /** Searches for probes without being asked. */
  readonly periodic: boolean;
  readonly connectAttempt: boolean;
  readonly configuration: boolean;
  /** People are choosing a probe. */
  readonly manualSelect: boolean;
  /** The id of the probe that is being set up. */
  readonly setUpPending: string | null;
}

/**
 * Spread over the state by both `clearReadTemperatures` and `disconnected`, so a field that is
 * added to `Learnt` is reset in both cases.
 */
const nothingLearnt: Learnt = {
  stabilization: { comparisons: [] },
  interactionHistory: {},
};

const initialState: ProbeManagerState = {
  ...nothingLearnt,
  isWanted: false,
  currentProbe: {},
  readValues: {},
  lastSoundAlert: {},
  multipointChecks: [],
  temperatureRecordInProgress: false,
  recordingEndTimestamp: null,
  isAuditing: false,
  currentTemperatureType: UNIT_TYPES.FAHRENHEIT,
  currentItem: null,
  nextItem: null,
  previousItem: null,
  periodic: false,
  connectAttempt: false,
  configuration: false,
  manualSelect: false,
  setUpPending: null,
};

/** Forgets the readings, but keeps the probe and what is known of it. */
function clearReadTemperatures(state: ProbeManagerState): ProbeManagerState {
  // Undefined if there is no probe, or if the probe has no interaction for temperature.
  const temperature = state.currentProbe.device?.interactions.TEMPERATURE?.characteristic;
  // Takes out the temperature alone. Values of other characteristics stay, so `updateProbeInfo`
  // can still use them.
  const { [temperature ?? ""]: _temperature, ...readValues } = state.readValues;
  // The alert and the checks belong to the food that was measured, so they go too. `disconnected`
  // keeps them, since a probe may drop out in the middle of an item.
  return { ...state, ...nothingLearnt, readValues, lastSoundAlert: {}, multipointChecks: [] };
}

/**
 * Without a current probe the same object comes back, so nothing counts as changed. Otherwise all
 * read values go, not just the temperature, because they are stored by characteristic and don't
 * tell which probe sent them.
 */
const disconnected = (state: ProbeManagerState): ProbeManagerState =>
  state.currentProbe.deviceUuid ? { ...state, ...nothingLearnt, currentProbe: {}, readValues: {} } : state;

function storeInteractionHistory(
  state: ProbeManagerState,
  { payload: { interactionType, value } }: ReturnType<typeof pushInteractionValueToHistory>,
): ProbeManagerState {
  // Each type of interaction has its own limit.
  const { length } = PROBE_INTERACTION_HISTORY_TYPES[interactionType];
  const entries = [
    { ...parseTemperatureString(value), time: now() },
    ...(state.interactionHistory[interactionType] ?? []),
  ];
  // The new entry is in front, so the cut drops the oldest. With a length of 3, a fourth reading d
  // turns c, b, a into d, c, b.
  const interactionHistory = { ...state.interactionHistory, [interactionType]: entries.slice(0, length) };
  return { ...state, interactionHistory };
}

/**
 * Translates from characteristics, under which values are stored, to the interaction types under
 * which `info` keeps them.
 */
function updateProbeInfo(state: ProbeManagerState): ProbeManagerState {
  const { currentProbe, readValues } = state;
  const { device } = currentProbe;
  // Before anything was read, the present `info` stays as it is.
  if (!device?.readings || Object.keys(readValues).length === 0) return state;
  const read = device.readings.flatMap((type) => {
    const characteristic = device.interactions[type]?.characteristic;
    // An empty list makes `flatMap` skip a type for which the device has no characteristic.
    return characteristic ? [[type, readValues[characteristic]]] : [];
  });
  if (read.length === 0) return state;
  // What was read now wins over earlier `info`, and types that aren't among the device's
  // `readings` keep their values.
  const info = { ...device.info, ...Object.fromEntries(read) };
  return { ...state, currentProbe: { ...currentProbe, device: { ...device, info } } };
}

/**
 * Storing a probe replaces `currentProbe` alone. Readings of an earlier probe go only with
 * `removeCurrentProbe`, which therefore has to come before another probe is stored.
 */
export const probeManagerReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(startProbeManager, (state) => ({ ...state, isWanted: true }))
    .addCase(stopProbeManager, (state) => ({ ...clearReadTemperatures(state), isWanted: false }))
    .addCase(removeCurrentProbe, disconnected)
    .addCase(storeCurrentProbe, (state, { payload: currentProbe }) => ({ ...state, currentProbe }))
    .addCase(updateInfo, updateProbeInfo)
    .addCase(storeCharacteristicValue, (state, { payload: { characteristicId, value } }) => ({
      ...state,
      readValues: { ...state.readValues, [characteristicId]: value },
    }))
    .addCase(pushInteractionValueToHistory, storeInteractionHistory)
    .addCase(storeStabilityComparison, (state, { payload }) => {
      // Appended at the end, so the negative slice below keeps the newest. With a count of 3, the
      // fourth comparison pushes out the first. The count has to be at least 1, because
      // `slice(-0)` would keep the whole list.
      const comparisons = [...state.stabilization.comparisons, payload];
      return {
        ...state,
        stabilization: { comparisons: comparisons.slice(-PROBE_STABILIZATION.MIN_COMPARISON_MATCH_COUNT) },
      };
    })
    .addCase(updatePeriodicFlag, (state, { payload: periodic }) => ({ ...state, periodic }))
    .addCase(updateProbeManualSelect, (state, { payload: manualSelect }) => ({ ...state, manualSelect }))
    .addCase(updateConnectAttemptFlag, (state, { payload: connectAttempt }) => ({ ...state, connectAttempt }))
    .addCase(updateConfigurationFlag, (state, { payload: configuration }) => ({ ...state, configuration }))
    .addCase(updateSetUpPending, (state, { payload: setUpPending }) => ({ ...state, setUpPending }))
    .addCase(updateTemperatureType, (state, { payload: currentTemperatureType }) => ({
      ...state,
      currentTemperatureType,
    }))
    .addCase(updateCurrentItem, (state, { payload: currentItem }) => ({
      ...state,
      currentItem,
      // Checks of one food don't count for the next.
      multipointChecks: currentItem?.id === state.currentItem?.id ? state.multipointChecks : [],
    }))
    .addCase(setNextItem, (state, { payload: { nextItem } }) => ({ ...state, nextItem }))
    .addCase(setPreviousItem, (state, { payload: { previousItem } }) => ({ ...state, previousItem }))
    .addCase(setTemperatureRecordInProgress, (state, { payload }) => ({
      ...state,
      temperatureRecordInProgress: payload.isInProgress,
    }))
    .addCase(setRecordingEndTime, (state, { payload }) => ({
      ...state,
      recordingEndTimestamp: payload.timestamp,
    }))
    .addCase(setLastSoundAlert, (state, { payload: lastSoundAlert }) => ({ ...state, lastSoundAlert }))
    .addCase(setLastRecordedTemperature, (state, { payload }) =>
      payload ? { ...state, lastSoundAlert: { ...state.lastSoundAlert, isRecorded: true } } : state,
    )
    .addCase(storeMultipointCheck, (state, { payload }) => ({
      ...state,
      multipointChecks: [...state.multipointChecks, payload.temperature],
    }))
    .addCase(clearMultipointChecks, (state) => ({ ...state, multipointChecks: [] }))
    .addCase(launchAudit, (state) => ({ ...state, isAuditing: true }))
    .addCase(completeAudit, (state) => ({ ...state, isAuditing: false }))
    .addCase(cancelAudit, (state) => ({ ...state, isAuditing: false })),
);

/**
 * Adds this part to the type of the whole state. It has no effect at run time, so the reducer has
 * to be registered under the same key.
 */
declare module "../../core/store/state" {
  interface State {
    readonly probeManager: ProbeManagerState;
  }
}
