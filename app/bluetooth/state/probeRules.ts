import type { State } from "../../core/store/state";
import {
  FOOD_SAFETY_RANGES,
  getRangesForItemTemplate,
  isTemperatureInRange,
  isTemperatureInRanges,
  isTypePh,
  parseTemperatureString,
  temperatureIsMFTOKToRecord,
  UNIT_TYPES,
} from "../../listEngine/measurement";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { KITCHEN_AIR, PREFERENCES_KEY_PATH, PROBE_STABILIZATION } from "../probes/constants";
import type { ProbeItem, ProbeValue } from "../probes/Probe";
import {
  currentItemSelector,
  currentTempSelector,
  getPreferenceSelectorForKeypath,
  isCurrentProbeConnected,
  selectAwaitsPress,
  selectAutoRecordEnabled,
  selectAutoRecordInFoodSafetyRangeEnabled,
  selectIsTemperatureRecordInProgress,
  selectJCurve,
  selectLastRecordedTemp,
  selectStabilizationComparisons,
  selectTipPlace,
} from "./probeSelectors";

// Rules on when a reading may be recorded, and when it is recorded without a tap.

export const selectIsStabilizationDisabled = getPreferenceSelectorForKeypath(
  PREFERENCES_KEY_PATH.STABILIZATION_DISABLED,
);
export const selectIsMinChangeEnabled = getPreferenceSelectorForKeypath(
  PREFERENCES_KEY_PATH.RECORDING_MIN_CHANGE_ENABLED,
);

/** Whether the temperature has to change after a record before people can record the next one. */
export const selectIsChangeRequired = (state: State): boolean =>
  selectIsMinChangeEnabled(state) && !selectIsStabilizationDisabled(state);

/** A value was recorded, and the probe is not in other food yet. */
export const selectIsBeforeOtherFood = (state: State): boolean =>
  selectLastRecordedTemp(state) !== null &&
  !(selectJCurve(state) !== null && ["IN_FOOD", "CREEPING"].includes(selectTipPlace(state)));

/** The next value can't be recorded before that. */
export const selectAwaitsOtherFood = (state: State): boolean =>
  selectIsChangeRequired(state) && selectIsBeforeOtherFood(state);

export function selectProbeIsStable(state: State): boolean {
  if (selectIsStabilizationDisabled(state)) return true;
  const comparisons = selectStabilizationComparisons(state);
  return (
    (comparisons.length >= PROBE_STABILIZATION.MIN_COMPARISON_MATCH_COUNT &&
      comparisons.every(({ isStable }) => isStable)) ||
    temperatureIsMFTOKToRecord(currentTempSelector(state) ?? "")
  );
}

/** Whether the probe sends a temperature, and the item asks for one. Items for the quality of oil ask for another value. */
const hasTemperatureFor = (state: State, item: ProbeItem | null | undefined): boolean =>
  item?.itemTemplate?.unit !== UNIT_TYPES.TPM &&
  !Number.isNaN(parseTemperatureString(currentTempSelector(state) ?? "").value);

export function selectIsRecordingAllowed(state: State): boolean {
  const currentItem = currentItemSelector(state);
  return (
    Boolean(selectAuthedPersonId(state) && currentItem) &&
    !isTypePh(currentItem) &&
    hasTemperatureFor(state, currentItem) &&
    isCurrentProbeConnected(state) &&
    selectProbeIsStable(state) &&
    !selectAwaitsOtherFood(state) &&
    !selectIsTemperatureRecordInProgress(state)
  );
}

/** Whether a reading is in a range in which it is recorded without a tap. */
const getIsTemperatureInRange =
  (temperature: ProbeValue) =>
  (state: State): boolean => {
    const ranges = getRangesForItemTemplate(currentItemSelector(state)?.itemTemplate ?? {});
    return (
      (selectAutoRecordInFoodSafetyRangeEnabled(state) &&
        isTemperatureInRanges(temperature, FOOD_SAFETY_RANGES)) ||
      (selectAutoRecordEnabled(state) && isTemperatureInRanges(temperature, ranges))
    );
  };

/** Whether the probe's present reading is in such a range. */
export function selectIsTemperatureInRange(state: State): boolean {
  const temperature = currentTempSelector(state);
  return temperature !== null && getIsTemperatureInRange(temperature)(state);
}

/** After its first food the thermometer may go on to that of the next item. */
function isBeforeFirstFood(state: State): boolean {
  const isWanted =
    selectAutoRecordEnabled(state) ||
    selectAutoRecordInFoodSafetyRangeEnabled(state) ||
    Boolean(currentItemSelector(state)?.itemTemplate?.autoRecordAlways);
  return isWanted && !selectIsStabilizationDisabled(state) && state.lastRecord.lastInFoodAt === null;
}

/** Whether values of the item are recorded without a tap. */
export const selectIsAutoRecordOn = (state: State): boolean =>
  isBeforeFirstFood(state) && !selectAwaitsPress(state);

/** Hands and water from the tap are so, too. */
export const isAsWarmAsKitchen = (temperature: ProbeValue): boolean =>
  isTemperatureInRange(temperature, KITCHEN_AIR.MIN, KITCHEN_AIR.MAX, UNIT_TYPES.FAHRENHEIT);

/** By itself a probe records only the first food that it was seen to come into while the item was shown. */
export const getIsInFirstFood =
  (temperature: ProbeValue) =>
  (state: State): boolean =>
    selectIsRecordingAllowed(state) &&
    isBeforeFirstFood(state) &&
    (selectTipPlace(state) === "IN_FOOD" ||
      (selectTipPlace(state) !== "IN_LAST_FOOD" && temperatureIsMFTOKToRecord(temperature)));

/** Whether a value is recorded without a tap. What is as warm as a kitchen has to be in a range. */
export const getIsWanted =
  (temperature: ProbeValue) =>
  (state: State): boolean =>
    !selectAwaitsPress(state) &&
    (getIsTemperatureInRange(temperature)(state) ||
      (Boolean(currentItemSelector(state)?.itemTemplate?.autoRecordAlways) &&
        !isAsWarmAsKitchen(temperature)));
