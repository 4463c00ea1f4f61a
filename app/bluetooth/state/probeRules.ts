import type { State } from "../../core/store/state";
import {
  FOOD_SAFETY_RANGES,
  getRangesForItemTemplate,
  isTemperatureInRanges,
  isTypePh,
  parseTemperatureString,
  temperatureIsMFTOKToRecord,
  UNIT_TYPES,
} from "../../listEngine/measurement";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { PREFERENCES_KEY_PATH, PROBE_STABILIZATION } from "../probes/constants";
import type { ProbeItem, ProbeValue } from "../probes/Probe";
import {
  currentItemSelector,
  currentTempSelector,
  getPreferenceSelectorForKeypath,
  isCurrentProbeConnected,
  selectAutoRecordEnabled,
  selectAutoRecordInFoodSafetyRangeEnabled,
  selectAwaitsOtherFood,
  selectIsTemperatureRecordInProgress,
  selectLastRecordedTemp,
  selectStabilizationComparisons,
} from "./probeSelectors";

// Rules on when a reading may be recorded, and when it is recorded without a tap.

export const selectIsStabilizationDisabled = getPreferenceSelectorForKeypath(
  PREFERENCES_KEY_PATH.STABILIZATION_DISABLED,
);
export const selectIsMinChangeEnabled = getPreferenceSelectorForKeypath(
  PREFERENCES_KEY_PATH.RECORDING_MIN_CHANGE_ENABLED,
);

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
  const awaitsOtherFood = selectIsMinChangeEnabled(state) && selectAwaitsOtherFood(state);
  return (
    Boolean(selectAuthedPersonId(state) && currentItem) &&
    !isTypePh(currentItem) &&
    hasTemperatureFor(state, currentItem) &&
    isCurrentProbeConnected(state) &&
    selectProbeIsStable(state) &&
    !awaitsOtherFood &&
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

/**
 * After a record the temperature has to move back first. People know that the probe is in other food, but from the readings
 * alone it may also have been moved within the recorded one.
 */
export const getShouldAutoRecordSelectorForTemperature =
  (temperature: ProbeValue) =>
  (state: State): boolean =>
    selectIsRecordingAllowed(state) &&
    !(selectIsMinChangeEnabled(state) && selectLastRecordedTemp(state) !== null) &&
    !selectIsStabilizationDisabled(state) &&
    (Boolean(currentItemSelector(state)?.itemTemplate?.autoRecordAlways) ||
      getIsTemperatureInRange(temperature)(state));
