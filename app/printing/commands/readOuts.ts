/*
 * Answers the printer settings screen by talking to the printer and putting the result into the
 * store. Details and reports go through a shared reader that ends in either a finished or a failed
 * action. Unpausing, resetting and reading the mirror error put no result in the store from here;
 * their failures are logged.
 */
import type { Action } from "redux";
import { put, type SagaGenerator, select, takeEvery, takeLatest } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { getId } from "../../core/globalId";
import { logPrinterStatus } from "../../core/logging";
import type { State } from "../../core/store/state";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { ErrorCode } from "../../peripherals/errors/ErrorCode";
import { CoreErrors } from "../../peripherals/errors/groups";
import {
  selectPrinterDeviceByDatabaseId,
  selectPrinterDeviceByDeviceId,
} from "../../peripherals/state/printers";
import {
  getMirrorLastError as getMirrorLastErrorAction,
  getPrinterDetails as getPrinterDetailsAction,
  getPrinterDetailsFailed,
  getPrinterDetailsFinished,
  getPrinterReport as getPrinterReportAction,
  getPrinterReportFailed,
  getPrinterReportFinished,
  resetPrinter as resetPrinterAction,
  unpausePrinter,
} from "../../peripherals/state/printerSettings";
import { getMirrorLastError, resetPrinter, unpause } from "../../peripherals/zebra/operations";
import { getFullReport, getPrinterDetails } from "../../peripherals/zebra/settings";

/** Screens name a printer by its device, or by its row's global id. */
const findPrinter = (state: State, id: string): PrinterDevice | undefined =>
  selectPrinterDeviceByDeviceId(state, id) ?? selectPrinterDeviceByDatabaseId(getId(id) || id)(state);

/**
 * Finds the printer, asks it, and puts exactly one closing action, so that a screen that shows
 * loading gets an end to it.
 */
function* read<Result>(
  id: string,
  ask: (deviceId: string) => SagaGenerator<Result>,
  finished: (result: Result) => Action,
  failed: (errors: readonly unknown[]) => Action,
): SagaGenerator<void> {
  const printer = yield* select(findPrinter, id);
  const { err, res } = yield* effectResult(function* () {
    // Thrown inside effectResult, so a missing printer takes the same path as one that fails to
    // answer.
    if (!printer) throw new ErrorCode(CoreErrors.CODES.DEVICE_NOT_FOUND);
    return yield* ask(printer.id);
  });
  yield* put(err ? failed([err]) : finished(res as Result));
}

/**
 * Errors are caught here because one that escapes a forked saga would end the parent and with it
 * the other watchers. The payload is used as the device id directly, without the lookup by global
 * id.
 */
const tryTo = (name: string, step: (deviceId: string) => SagaGenerator<unknown>) =>
  function* run({ payload: deviceId }: { readonly payload: string }): SagaGenerator<void> {
    const { err } = yield* effectResult(() => step(deviceId));
    if (err) logPrinterStatus.error(name, err, { deviceId });
  };

/** Reads values from a printer for the settings. */
export function* printerSettingsTask(): SagaGenerator<void> {
  // A new request cancels the one still running, so a slow answer for an earlier printer can't
  // overwrite the later one. Details and reports are watched apart and don't cancel each other.
  yield* takeLatest(getPrinterDetailsAction, ({ payload }) =>
    read(payload, getPrinterDetails, getPrinterDetailsFinished, getPrinterDetailsFailed),
  );
  yield* takeLatest(getPrinterReportAction, ({ payload }) =>
    read(payload, getFullReport, getPrinterReportFinished, getPrinterReportFailed),
  );
  // Commands act on the printer, so a later one doesn't cancel an earlier one.
  yield* takeEvery(unpausePrinter, tryTo("UNPAUSE_FAILED", unpause));
  yield* takeEvery(resetPrinterAction, tryTo("RESET_FAILED", resetPrinter));
  yield* takeEvery(getMirrorLastErrorAction, tryTo("MIRROR_ERROR_NOT_READ", getMirrorLastError));
}
