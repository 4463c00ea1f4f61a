/*
 * Calibrates one printer and keeps the settings state in step, from started to done or failed.
 */
import { put, type SagaGenerator } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { logLabels } from "../../core/logging";
import { CalibrationStatus } from "../../peripherals/printers/constants";
import {
  setCalibrationState,
  type startCalibration,
  stopCalibration,
} from "../../peripherals/state/printers";
import { calibrate } from "../../peripherals/zebra/testPrints";

/** Calibrates a printer that is being set up, which then measures its labels. */
export function* runCalibration({
  payload: deviceId,
}: ReturnType<typeof startCalibration>): SagaGenerator<void> {
  yield* put(setCalibrationState(CalibrationStatus.STARTED));
  try {
    const { err, res } = yield* effectResult(() => calibrate(deviceId, logLabels));
    // A failure arrives as err and isn't thrown. An empty result without an error counts as failed
    // too.
    yield* put(setCalibrationState(!err && res ? CalibrationStatus.DONE : CalibrationStatus.FAILED));
  } finally {
    // Runs on cancellation as well, so that the calibration doesn't stay marked as in progress.
    yield* put(stopCalibration());
  }
}
