/*
 * Turns the state of a measurement into a fraction and draws it as a bar. For a temperature the
 * fraction comes from the comparisons in the store and changes with them; for oil it comes from
 * the clock, once a second. Both ways end in the same `Bar`. Nothing is drawn where the app's own
 * stabilization or timing doesn't apply.
 */
import { useEffect, useState } from "react";
import { StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { useAppTheme } from "../../components";
import { AnimatedProgressBar } from "../../components/AnimatedProgressBar";
import { nowInSeconds } from "../../core/time";
import { UNIT_TYPES } from "../../listEngine/measurement";
import { clock } from "../../platform/clock";
import { PROBE_STABILIZATION, TOTAL_MULTIPOINT_COUNT } from "../probes/constants";
import type { StabilityComparison } from "../state/probeManager";
import { selectIsStabilizationDisabled, selectIsTemperatureInRange } from "../state/probeRules";
import {
  selectCurrentProbe,
  selectCurrentTemperatureType,
  selectMultipointCheckCount,
  selectRecordingEndTimestamp,
  selectRecordingTime,
  selectStabilizationComparisons,
} from "../state/probeSelectors";

/** Shows how far a temperature has settled, or how long oil has been measured. */
export const ProgressBar = () => {
  const isOil = useSelector(selectCurrentTemperatureType) === UNIT_TYPES.TPM;
  // Read before the first `return`, although only oil needs it, because hooks must run in the same
  // order at each drawing.
  const { device } = useSelector(selectCurrentProbe);
  if (!isOil) return <StabilizationProgressBar />;
  // Without a device, the time bar is shown too.
  return device?.info.withCustomStabilization ? null : <TimeProgressBar />;
};

const SECOND = 1000;

const TimeProgressBar = () => {
  const end = useSelector(selectRecordingEndTimestamp);
  // With a new key, each measurement begins anew.
  return <Elapsed key={end} end={end} />;
};

/**
 * Keeps its progress in its own state, which the key above sets back to 0 for each new end.
 */
const Elapsed = ({ end }: { readonly end: number | null }) => {
  const length = useSelector(selectRecordingTime);
  const [progress, setProgress] = useState(0);
  useEffect(() => {
    // No end means that no recording runs: no timer is started and the bar stays empty.
    if (end === null) return undefined;
    // Worked out from the time that is left, not by counting ticks, so late ticks don't add up to
    // an error. With a length of 20 seconds and 5 left, (20 - 5) / 20 gives 0.75.
    const timer = clock.setInterval(() => setProgress((length - (end - nowInSeconds())) / length), SECOND);
    return () => clock.clearInterval(timer);
  }, [end, length]);
  return <Bar progress={progress} />;
};

interface Stabilization {
  readonly comparisons: readonly StabilityComparison[];
  readonly inRange: boolean;
  readonly multipointCheckCount: number;
}

/** The least progress to show, so that people see from the beginning that something is going on. */
const LEAST = 0.011;
/**
 * A temperature within the range starts at half, even before any comparison is stable.
 */
const LEAST_IN_RANGE = 0.5;

/**
 * Picks the source of the progress. As soon as one multipoint check is counted, those checks alone
 * decide, and the comparisons are no longer looked at.
 */
function getStabilizationProgress(state: Stabilization): number {
  const { comparisons, inRange, multipointCheckCount } = state;
  if (multipointCheckCount > 0) return multipointCheckCount / TOTAL_MULTIPOINT_COUNT;
  const stable = comparisons.filter(({ isStable }) => isStable).length;
  // The minimum keeps a few early matches from filling the bar and prevents a division by zero
  // while the list is empty. If the minimum were 5, two stable comparisons out of two would give 2
  // / 5 and not 1.
  const needed = Math.max(comparisons.length, PROBE_STABILIZATION.MIN_COMPARISON_MATCH_COUNT);
  // The floor only lifts low values: 0.4 within the range is shown as 0.5, while 0.8 stays as it
  // is.
  return Math.max(stable / needed, inRange ? LEAST_IN_RANGE : LEAST);
}

const StabilizationProgressBar = () => {
  const isDisabled = useSelector(selectIsStabilizationDisabled);
  const comparisons = useSelector(selectStabilizationComparisons);
  const inRange = useSelector(selectIsTemperatureInRange);
  const multipointCheckCount = useSelector(selectMultipointCheckCount);
  if (isDisabled) return null;
  return <Bar progress={getStabilizationProgress({ comparisons, inRange, multipointCheckCount })} />;
};

const Bar = ({ progress }: { readonly progress: number }) => {
  const { colors } = useAppTheme();
  return (
    <AnimatedProgressBar
      progress={progress}
      barStyle={[styles.bar, { backgroundColor: colors.primary }]}
      trackStyle={[styles.track, { backgroundColor: colors.gray200 }]}
    />
  );
};

const styles = StyleSheet.create({
  bar: { height: 6, borderRadius: 3 },
  track: { width: "100%", maxWidth: 512, marginVertical: 30, borderRadius: 3 },
});
