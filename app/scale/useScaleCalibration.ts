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

/** `serial` is that of the scale in use. Another one is off by another amount. */
export function useScaleCalibration(serial: string | undefined) {
  const [last, setLast] = useState<Calibration>();
  useEffect(() => {
    let isHeld = true;
    void readCalibration().then((stored) => {
      if (isHeld) setLast((current) => current ?? stored);
    });
    return () => void (isHeld = false);
  }, []);
  /** Applies the calibration at once. The promise resolves when it is stored, from where other screens read it. */
  const setCalibration = useStable((next: Calibration): Promise<void> => {
    setLast(next);
    return writeCalibration(next);
  });
  const clearCalibration = useStable(() => setCalibration(NO_CALIBRATION));
  const calibration = last && ((last.serial ?? serial) === serial ? last : NO_CALIBRATION);
  const correct = useMemo(() => createCalibrator(calibration), [calibration]);
  return { correct, lastCalibration: calibration?.date, setCalibration, clearCalibration };
}
