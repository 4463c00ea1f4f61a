import { useEffect, useMemo, useState } from "react";
import { useSelector } from "react-redux";
import { useStable } from "../components/useStable";
import { isDeepEqual } from "../core/records/isDeepEqual";
import { mass } from "./mass";
import { readScale, type ScaleState, SILENT } from "./readScale";
import { isPluggedIn, selectUsbScaleDevice } from "./scaleDevice";
import { OUT_OF_RANGE, type WeightReading } from "./scaleFormats";
import { useScaleCalibration } from "./useScaleCalibration";

/**
 * A reading at which the scale counts as empty. A number is in the scale's own unit. A mass is that of a container
 * which was taken off after zeroing, so that the scale shows as much below zero.
 */
type ClearTarget = number | { readonly value: number; readonly unit: string };

interface Options {
  /** Ignores what is on the scale at the beginning, until the scale was empty once. True by default. */
  readonly requireClearOnFirstReading?: boolean;
  /** Readings at which the scale counts as empty. */
  readonly clearReadingTargets?: readonly ClearTarget[];
}

const EMPTY: readonly ClearTarget[] = [0];

/** The reading must be stable: while something is lifted off, the scale passes through all weights. */
const isCleared = (reading: WeightReading, target: ClearTarget): boolean =>
  typeof target === "number"
    ? reading.value === target
    : reading.isStable && mass(reading.value, reading.unit).equals(-target.value, target.unit);

interface Said {
  readonly portId?: string;
  readonly state: ScaleState;
}

/** Reads the scale of this device while the component is mounted. */
export function useWeightScaleReading({
  requireClearOnFirstReading = true,
  clearReadingTargets = EMPTY,
}: Options = {}) {
  const device = useSelector(selectUsbScaleDevice);
  const portId = device && isPluggedIn(device) ? device.usbDevice?.id : undefined;
  const [said, setSaid] = useState<Said>({ state: null });
  const [hasCleared, setHasCleared] = useState(!requireClearOnFirstReading);
  const { correct, ...calibration } = useScaleCalibration(device?.typeIds.WEIGHT_SCALE);

  // Handles each reading as it comes: React may render only the last of several.
  const hear = useStable((next: ScaleState) => {
    const heard = { portId, state: next };
    setSaid((current) => (isDeepEqual(current, heard) ? current : heard));
    const reading = next && typeof next === "object" && correct(next);
    if (reading && clearReadingTargets.some((target) => isCleared(reading, target))) setHasCleared(true);
  });
  useEffect(() => {
    if (portId === undefined) return undefined;
    const stop = readScale(portId, hear);
    return () => {
      stop();
      setSaid(({ state }) => ({ state }));
    };
  }, [portId, hear]);

  // The last reading stays on the screen after the scale was unplugged, until it is plugged in again.
  const state = portId === undefined || said.portId === portId ? said.state : null;
  const uncalibratedReading = typeof state === "object" ? state : null;
  const reading = useMemo(
    () => uncalibratedReading && correct(uncalibratedReading),
    [uncalibratedReading, correct],
  );
  return {
    ...calibration,
    /** The scale this device knows, even if it is unplugged. */
    device,
    connected: portId !== undefined && state !== SILENT,
    reading,
    uncalibratedReading,
    isOutOfRange: state === OUT_OF_RANGE,
    enableCalibration: uncalibratedReading?.enableCalibration,
    hasCleared,
    requireClear: useStable(() => setHasCleared(false)),
    /** Lets the weight on the scale count again, if the caller did not use it after all. */
    takeAgain: useStable(() => setHasCleared(true)),
  };
}
