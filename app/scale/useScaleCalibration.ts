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

/** What cannot be corrected yet is no weight. */
function createCalibrator(calibration?: Calibration): (reading: WeightReading) => WeightReading | null {
  if (!calibration) return () => null;
  const correct = createCorrection(calibration);
  return (reading) => calibrate(reading, correct);
}

/** The calibration of this device, and what corrects readings with it. */
export function useScaleCalibration() {
  const [calibration, setInUse] = useState<Calibration>();
  useEffect(() => {
    let isHeld = true;
    void readCalibration().then((stored) => {
      if (isHeld) setInUse((current) => current ?? stored);
    });
    return () => void (isHeld = false);
  }, []);
  /** Counts at once. Ends when it is stored, from where others read it. */
  const setCalibration = useStable((next: Calibration): Promise<void> => {
    setInUse(next);
    return writeCalibration(next);
  });
  const clearCalibration = useStable(() => setCalibration(NO_CALIBRATION));
  const correct = useMemo(() => createCalibrator(calibration), [calibration]);
  return { correct, lastCalibration: calibration?.date, setCalibration, clearCalibration };
}
