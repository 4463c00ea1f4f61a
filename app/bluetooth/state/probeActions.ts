import { createAction } from "@reduxjs/toolkit";
import type { UnitType } from "../../listEngine/measurement";
import {
  type HistoryType,
  type JCurveType,
  NAVIGATION_TYPES,
  type NavigationType,
  type TipSize,
} from "../probes/constants";
import type { Probe, ProbeItem, ProbeValue } from "../probes/Probe";
import type { SoundAlert } from "../probes/soundAlerts";

/** The last recorded temperature. It counts only for the probe that measured it. */
export interface RecordedTemperature {
  readonly deviceUuid: string | undefined;
  readonly temperature: string;
}

export const startProbeManager = createAction("PROBE_MANAGER_START");
export const stopProbeManager = createAction("PROBE_MANAGER_STOP");

/** A probe that a person has chosen. It has priority over all that are found. */
export const chooseProbe = createAction<Probe>("PROBE_CHOSEN");
export const storeCurrentProbe = createAction<Probe>("PROBE_STORE_CURRENT");
export const removeCurrentProbe = createAction("PROBE_REMOVE_CURRENT");
/** The id of the probe that is being set up. Until that has ended, it may be connected and send nothing. */
export const updateSetUpPending = createAction<string | null>("PROBE_UPDATE_SET_UP_PENDING");

export const storeCharacteristicValue = createAction(
  "PROBE_STORE_CHARACTERISTIC_VALUE",
  (characteristicId: string, value: ProbeValue) => ({ payload: { characteristicId, value } }),
);
export const pushInteractionValueToHistory = createAction(
  "PROBE_STORE_INTERACTION_HISTORY",
  (interactionType: HistoryType, value: ProbeValue) => ({ payload: { interactionType, value } }),
);
export const storeStabilityComparison = createAction(
  "PROBE_STABILIZATION_STORE_STABILITY_COMPARISON",
  (delta: number, isStable: boolean) => ({ payload: { delta, isStable } }),
);
/** Keeps the values that were read during the set-up with the probe. */
export const updateInfo = createAction("PROBE_UPDATE_INFO");

export const updatePeriodicFlag = createAction<boolean>("PROBE_UPDATE_PERIODIC");
export const updateProbeManualSelect = createAction<boolean>("PROBE_UPDATE_MANUAL_SELECT");
export const updateConnectAttemptFlag = createAction<boolean>("PROBE_UPDATE_CONNECT_ATTEMPT");
export const updateConfigurationFlag = createAction<boolean>("PROBE_UPDATE_CONFIGURATION_FLAG");

export const updateTemperatureType = createAction<UnitType>("PROBE_UPDATE_TEMPERATURE_TYPE");
export const updateCurrentItem = createAction<ProbeItem | null | undefined>("PROBE_UPDATE_CURRENT_ITEM");
export const setNextItem = createAction("PROBE_SET_NEXT_ITEM", (nextItem: ProbeItem | null | undefined) => ({
  payload: { nextItem },
}));
export const setPreviousItem = createAction(
  "PROBE_SET_PREVIOUS_ITEM",
  (previousItem: ProbeItem | null | undefined) => ({ payload: { previousItem } }),
);

export const setTemperatureRecordInProgress = createAction(
  "SET_TEMPERATURE_RECORD_IN_PROGRESS",
  (isInProgress: boolean) => ({ payload: { isInProgress } }),
);
/** Unix seconds, or null while no oil is measured. */
export const setRecordingEndTime = createAction("SET_RECORDING_END_TIME", (timestamp: number | null) => ({
  payload: { timestamp },
}));
export const setLastRecordedTemperature = createAction<RecordedTemperature | null>(
  "PROBE_SET_LAST_RECORDED_TEMPERATURE",
);
export const setRequiredJCurveType = createAction<JCurveType | null>("PROBE_SET_REQUIRED_J_CURVE_TYPE");
/** Comes with each reading. */
export const followToFood = createAction(
  "PROBE_FOLLOW_TO_FOOD",
  /** The movement is that of some seconds, and the other seconds are those since the last reading. */
  (movement: number, seconds: number, isAsWarmAsKitchen: boolean) => ({
    payload: { movement, seconds, isAsWarmAsKitchen },
  }),
);
/** The probe has settled in the first food that it was seen to come into while the item was shown. */
export const settleInFirstFood = createAction("PROBE_SETTLE_IN_FIRST_FOOD");
export const setLastSoundAlert = createAction<Partial<SoundAlert>>("PROBE_SET_LAST_SOUND_ALERT");
export const storeMultipointCheck = createAction("STORE_MULTIPOINT_CHECK", (temperature: string) => ({
  payload: { temperature },
}));
/** The checks were recorded, and the next item begins without any. */
export const clearMultipointChecks = createAction("CLEAR_MULTIPOINT_CHECKS");

/** Asks people why the answer changes, since somebody else gave the present one. */
export const launchAudit = createAction("PROBE_LAUNCH_AUDIT");
export const completeAudit = createAction("PROBE_COMPLETE_AUDIT", (comment: string) => ({
  payload: { comment },
}));
export const cancelAudit = createAction("PROBE_CANCEL_AUDIT");

type ProbeActionName = "unlockTemperature" | "disconnect";
export const triggerProbeAction = createAction("TRIGGER_PROBE_ACTION", (name: ProbeActionName) => ({
  payload: { name },
}));
export const turnOnManualReading = createAction("TURN_ON_MANUAL_READING");
export const startProbeTimeBasedProgress = createAction("START_PROBE_TIME_BASED_PROGRESS");

interface ProbeRecord {
  /** The value as the probe has sent it. */
  readonly temperature: ProbeValue | null | undefined;
  readonly navigationType?: NavigationType;
  readonly isAutoRecord?: boolean;
  readonly isFivePointProbe?: boolean;
}
export const recordProbeTemperature = createAction(
  "PROBE_RECORD_TEMPERATURE",
  ({
    temperature,
    navigationType = NAVIGATION_TYPES.NEXT,
    isAutoRecord = false,
    isFivePointProbe = false,
  }: ProbeRecord) => ({ payload: { temperature, navigationType, isAutoRecord, isFivePointProbe } }),
);

// People's settings for probes. `probeSettings` keeps their values within the possible ones.

export const applyPreset = createAction<TipSize>("PROBE_APPLY_PRESET");
export const setNotificationDisplayTime = createAction<number>("PROBE_SET_NOTIFICATION_DISPLAY_TIME");
export const setStabilizationSensitivity = createAction<number>("PROBE_SET_STABILIZATION_SENSITIVITY");
export const setRecordingMinChange = createAction<number>("PROBE_SET_RECORDING_MIN_CHANGE");
export const setStabilizationNumberOfSeconds = createAction<number>(
  "PROBE_SET_STABILIZATION_NUMBER_OF_SECONDS",
);
/** Lets readings count without settling. */
export const setStabilizationDisabled = createAction<boolean>("PROBE_SET_STABILIZATION_DISABLED");
/** Requires the temperature to change before the next record. */
export const setRecordingMinChangeEnabled = createAction<boolean>("PROBE_SET_RECORDING_MIN_CHANGE_ENABLED");
