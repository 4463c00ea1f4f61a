import { useEffect, useMemo, useState } from "react";
import { useStable } from "../components/useStable";
import {
  calibrate,
  type Calibration,
  createCorrection,
  NO_CALIBRATION,
  readCalibration,
  writeCalibration,
} from "./calibration";
import type { WeightReading } from "./scaleFormats";

/** Readings give null until the calibration is loaded. */
function createCalibrator(calibration?: Calibration): (reading: WeightReading) => WeightReading | null {
  if (!calibration) return () => null;
  const correct = createCorrection(calibration);
  return (reading) => calibrate(reading, correct);
}

export function useScaleCalibration() {
  const [calibration, setInUse] = useState<Calibration>();
  useEffect(() => {
    let isHeld = true;
    void readCalibration().then((stored) => {
      if (isHeld) setInUse((current) => current ?? stored);
    });
    return () => void (isHeld = false);
  }, []);
  /** Applies the calibration at once. The promise resolves when it is stored, from where other screens read it. */
  const setCalibration = useStable((next: Calibration): Promise<void> => {
    setInUse(next);
    return writeCalibration(next);
  });
  const clearCalibration = useStable(() => setCalibration(NO_CALIBRATION));
  const correct = useMemo(() => createCalibrator(calibration), [calibration]);
  return { correct, lastCalibration: calibration?.date, setCalibration, clearCalibration };
}
