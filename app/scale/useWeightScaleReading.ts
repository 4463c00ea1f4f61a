import { useEffect, useMemo, useState } from "react";
import { useSelector } from "react-redux";
import { useStable } from "../components/useStable";
import { isDeepEqual } from "../core/records/isDeepEqual";
import { mass } from "./mass";
import { readScale, type ScaleState, SILENT } from "./readScale";
import { isPluggedIn, selectUsbScaleDevice } from "./scaleDevice";
import { OUT_OF_RANGE, type WeightReading } from "./scaleFormats";
import { useScaleCalibration } from "./useScaleCalibration";

/** A number is what the scale says in its own unit. A mass is what was taken off it: the scale is that much below zero. */
type ClearTarget = number | { readonly value: number; readonly unit: string };

interface Options {
  /** What lies on the scale from the beginning does not count. It does if this is false. */
  readonly requireClearOnFirstReading?: boolean;
  /** With which readings the scale counts as empty. */
  readonly clearReadingTargets?: readonly ClearTarget[];
}

const EMPTY: readonly ClearTarget[] = [0];

/** While something is lifted, the scale passes through all weights. */
const isCleared = (reading: WeightReading, target: ClearTarget): boolean =>
  typeof target === "number"
    ? reading.value === target
    : reading.isStable && mass(reading.value, reading.unit).equals(-target.value, target.unit);

interface Said {
  readonly portId?: string;
  readonly state: ScaleState;
}

/** The scale of this device, for as long as somebody holds it. */
export function useWeightScaleReading({
  requireClearOnFirstReading = true,
  clearReadingTargets = EMPTY,
}: Options = {}) {
  const device = useSelector(selectUsbScaleDevice);
  const portId = device && isPluggedIn(device) ? device.usbDevice?.id : undefined;
  const [said, setSaid] = useState<Said>({ state: null });
  const [hasCleared, setHasCleared] = useState(!requireClearOnFirstReading);
  const { correct, ...calibration } = useScaleCalibration();

  // Each reading counts, also where several come before the next drawing.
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

  // What was said last stays to be seen, until the scale is plugged in again.
  const state = portId === undefined || said.portId === portId ? said.state : null;
  const uncalibratedReading = typeof state === "object" ? state : null;
  const reading = useMemo(
    () => uncalibratedReading && correct(uncalibratedReading),
    [uncalibratedReading, correct],
  );
  return {
    ...calibration,
    /** Known, plugged in or not. */
    device,
    connected: portId !== undefined && state !== SILENT,
    reading,
    uncalibratedReading,
    /** There is more on it than it can weigh, or less than nothing. */
    isOutOfRange: state === OUT_OF_RANGE,
    enableCalibration: uncalibratedReading?.enableCalibration,
    hasCleared,
    requireClear: useStable(() => setHasCleared(false)),
    /** For what counted, and was not used after all. */
    takeAgain: useStable(() => setHasCleared(true)),
  };
}
