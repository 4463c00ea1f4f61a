/*
 * Reads the probe's state out of the store, mostly from the slices `probeManager` and
 * `lastRecord`, and adds what the current item, the preferences and a feature toggle permit. A
 * reading is found in two steps: the current probe's interaction names a characteristic, and that
 * is the key into `readValues`. Several selectors compare the probe in use with the one remembered
 * in `lastRecord`, so a change of probe alters their result without a new reading. Nothing here
 * writes to the store.
 */
import type { State } from "../../core/store/state";
import { isSettled } from "../../listEngine/items";
import { UNIT_TYPES, type UnitType } from "../../listEngine/measurement";
import { selectIsDeviceAdmin } from "../../state/auth/personAuth";
import { selectFeatureToggleEnabled } from "../../state/featureToggles";
import type { Preferences } from "../../state/settings/preferences";
import { selectDevicePreferences } from "../../state/settings/selectors";
import {
  type JCurveType,
  OIL_RECORDING_TIME,
  PROBE_MEASUREMENT_TYPE,
  type ProbeMeasurementType,
} from "../probes/constants";
import {
  getMeasurementType,
  type InteractionType,
  type Probe,
  type ProbeDeviceConfig,
  type ProbeItem,
  type ProbeValue,
} from "../probes/Probe";
import { isDeviceConnected } from "./ble";
import type { ProbeManagerState, StabilityComparison } from "./probeManager";

// Selectors for the state of the probe. Rules on recording are in `probeRules`.

export const selectIsProbeWanted = (state: State): boolean => state.probeManager.isWanted;
/**
 * Any field may be missing, so the selectors below read it through fallbacks.
 */
export const selectCurrentProbe = (state: State): Partial<Probe> => state.probeManager.currentProbe;
export const isCurrentProbeConnected = (state: State): boolean =>
  isDeviceConnected(state, selectCurrentProbe(state).deviceUuid ?? "");

export const probeManualSelect = (state: State): boolean => state.probeManager.manualSelect;
export const periodicFlagSelector = (state: State): boolean => state.probeManager.periodic;
export const connectAttemptFlagSelector = (state: State): boolean => state.probeManager.connectAttempt;
export const configurationFlagSelector = (state: State): boolean => state.probeManager.configuration;
export const selectSetUpPending = (state: State): string | null => state.probeManager.setUpPending;

/**
 * Takes the id first, so that the result is a plain selector which can be passed on. An id without
 * an entry gives undefined.
 */
export const getProbeValueForCharacteristic =
  (characteristicId: string) =>
  (state: State): ProbeValue | undefined =>
    state.probeManager.readValues[characteristicId];
export const getProbeValueForInteraction = (
  state: State,
  interactionType: InteractionType,
): ProbeValue | undefined => {
  // The fallbacks keep a probe without `device`, or a device that lacks this interaction, from
  // throwing. The lookup then goes on with an empty id.
  const { characteristic = "" } = selectCurrentProbe(state).device?.interactions[interactionType] ?? {};
  return getProbeValueForCharacteristic(characteristic)(state);
};
/**
 * Turns a missing value into null, because `selectIsTemperatureInRange` tests for null alone.
 * Undefined would pass that test and go on to the comparison with the ranges.
 */
export const currentTempSelector = (state: State): ProbeValue | null =>
  getProbeValueForInteraction(state, "TEMPERATURE") ?? null;
export const currentTPMSelector = (state: State): ProbeValue | undefined =>
  getProbeValueForInteraction(state, "TPM");

export const selectCurrentTemperatureType = (state: State): UnitType =>
  state.probeManager.currentTemperatureType;
/**
 * Without an item both switches for automatic records turn out false, and the wanted measurement
 * falls back to temperature.
 */
export const currentItemSelector = (state: State): ProbeItem | null | undefined =>
  state.probeManager.currentItem;
export const nextItemSelector = (state: State): ProbeItem | null | undefined => state.probeManager.nextItem;

/**
 * One shared list for the case without history. A new array at each call would look like a change
 * to whoever compares results by reference.
 */
const noHistory: NonNullable<ProbeManagerState["interactionHistory"]["TEMPERATURE"]> = [];
export const selectTemperatureHistory = (state: State): typeof noHistory =>
  state.probeManager.interactionHistory.TEMPERATURE ?? noHistory;
/**
 * May be empty. `every` is true for an empty list, so `selectProbeIsStable` also asks for a
 * minimum length.
 */
export const selectStabilizationComparisons = (state: State): readonly StabilityComparison[] =>
  state.probeManager.stabilization.comparisons;

/** Null once there is another probe than the one that measured it. */
export function selectLastRecordedTemp(state: State): string | null {
  const { lastRecorded } = state.lastRecord;
  const { deviceUuid } = selectCurrentProbe(state);
  // While no probe is chosen the last temperature still counts. After a record of "41" by probe A,
  // the result is "41" with A or with no probe at all, and null with B. Without any record the
  // result is null in each case.
  const isByOther = deviceUuid && deviceUuid !== lastRecorded?.deviceUuid;
  return isByOther ? null : (lastRecorded?.temperature ?? null);
}
/**
 * With null here `selectIsBeforeOtherFood` ignores the tip's place, and holds for as long as there
 * is a last recorded temperature.
 */
export const selectJCurve = (state: State): JCurveType | null => state.lastRecord.requiredJCurveType;
export const selectTipPlace = (state: State): State["lastRecord"]["tip"]["place"] =>
  state.lastRecord.tip.place;
/**
 * Keyed by measurement type, so a thermometer and a probe for oil are remembered side by side.
 * `selectAwaitsPress` asks for a press if the current probe is not the one kept under its own
 * type.
 */
export const selectLastProbes = (state: State): State["lastRecord"]["lastProbes"] =>
  state.lastRecord.lastProbes;
export const selectHeldProbe = (state: State): string | null => state.lastRecord.heldProbe;
export const selectLastSoundAlert = (state: State): ProbeManagerState["lastSoundAlert"] =>
  state.probeManager.lastSoundAlert;
export const selectMultipointCheckCount = (state: State): number =>
  state.probeManager.multipointChecks.length;
/**
 * Blocks `selectIsRecordingAllowed` while it is true, so that a second record can't start during
 * the first.
 */
export const selectIsTemperatureRecordInProgress = (state: State): boolean =>
  state.probeManager.temperatureRecordInProgress;
export const selectIsProbeAuditing = (state: State): boolean => state.probeManager.isAuditing;

/** Unix seconds, or null while no oil is measured. */
export const selectRecordingEndTimestamp = (state: State): number | null =>
  state.probeManager.recordingEndTimestamp;
/** Seconds that oil has to be measured. */
export const selectRecordingTime = (_state: State): number => OIL_RECORDING_TIME;

export const selectProbeFlagTypes = (state: State): Partial<NonNullable<ProbeDeviceConfig["flagTypes"]>> =>
  selectCurrentProbe(state).device?.flagTypes ?? {};
/**
 * Derived from the probe, while `selectWantedMeasurementType` goes by the item, so the two can
 * differ. `lastProbes` is looked up with this one and `foundProbes` with the other.
 */
export const selectProbeMeasurementType = (state: State): ProbeMeasurementType =>
  getMeasurementType(selectCurrentProbe(state));
/** What the item asks for. */
export const selectWantedMeasurementType = (state: State): ProbeMeasurementType =>
  currentItemSelector(state)?.itemTemplate?.unit === UNIT_TYPES.TPM
    ? PROBE_MEASUREMENT_TYPE.OIL
    : PROBE_MEASUREMENT_TYPE.TEMPERATURE;
/**
 * By itself a thermometer replaces no answer, and one that was found in place of the last one may be in other hands. For oil
 * there is no button to press.
 */
export const selectAwaitsPress = (state: State): boolean =>
  (selectWantedMeasurementType(state) === PROBE_MEASUREMENT_TYPE.TEMPERATURE &&
    isSettled(currentItemSelector(state) ?? {})) ||
  selectCurrentProbe(state).deviceUuid !== selectLastProbes(state)[selectProbeMeasurementType(state)];
/** Whether a search has found a probe that measures what the item asks for, be it gone by now. */
export const selectHasFoundProbe = (state: State): boolean =>
  state.lastRecord.foundProbes[selectWantedMeasurementType(state)] === true;

/**
 * Follows a path of keys through a type, one key at each step. For the path ["a", "b"] in { a: {
 * b: boolean } } it goes to { b: boolean }, then to boolean, and stops as no key is left. A key
 * that the type lacks ends the walk too, and gives the type reached so far.
 */
type ValueAt<Document, Path> = Path extends readonly [infer Key extends keyof Document, ...infer Rest]
  ? ValueAt<Document[Key], Rest>
  : Document;

/** `keyPath` is one of `PREFERENCES_KEY_PATH`. */
export const getPreferenceSelectorForKeypath =
  <const Path extends readonly string[]>(keyPath: Path) =>
  (state: State): ValueAt<Preferences, Path> =>
    keyPath.reduce<unknown>(
      (group, key) => (group as Readonly<Record<string, unknown>>)[key],
      selectDevicePreferences(state),
    ) as ValueAt<Preferences, Path>;

/** Several checks in one food make its record. */
export const selectFivePointProbeEnabled = selectFeatureToggleEnabled("MOBILE_FIVE_POINT_PROBE");

/** Records readings within the item's own ranges without a tap. */
export const selectAutoRecordEnabled = (state: State): boolean =>
  Boolean(currentItemSelector(state)?.itemTemplate?.autoRecordRanges);
/**
 * Works with the common `FOOD_SAFETY_RANGES` and not with the item's own. Both switches may be on,
 * and `getIsTemperatureInRange` then accepts a reading that fits either.
 */
export const selectAutoRecordInFoodSafetyRangeEnabled = (state: State): boolean =>
  Boolean(currentItemSelector(state)?.itemTemplate?.autoRecordFoodSafety);

/** Lets people type the value in place of measuring it. */
export const allowNumPadEntryOnProbe = (state: State): boolean =>
  Boolean(currentItemSelector(state)?.itemTemplate?.manualEntryEnabled) || selectIsDeviceAdmin(state);
