/*
 * Asks paused printers to go on, with at least a second between two commands to the same one. A
 * request goes into the printer's channel, from which a worker of its own takes it, so the caller
 * never waits for the command.
 */
import { type Channel, buffers, channel } from "redux-saga";
import { call, fork, type SagaGenerator, spawn, take } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { pause } from "../../core/async/pause";
import { logPrinterStatus } from "../../core/logging";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { unpause } from "../../peripherals/zebra/operations";

/** The least milliseconds between two commands to unpause a printer. */
const LEAST_PAUSE = 1000;

/**
 * By device id. An entry stays for good, as its worker does.
 */
const unpausePrinterChannels = new Map<string, Channel<true>>();

function* tryToUnpause(deviceId: string): SagaGenerator<void> {
  const { err } = yield* effectResult(() => unpause(deviceId));
  if (err) logPrinterStatus.error("UNPAUSE_FAILED", err, { deviceId });
}

function* workPrinter(deviceId: string, requests: Channel<true>): SagaGenerator<never> {
  for (;;) {
    yield* take(requests);
    // Forked, so the pause counts from the start of the command and a slow printer doesn't hold up
    // the loop.
    yield* fork(tryToUnpause, deviceId);
    yield* call(pause, LEAST_PAUSE);
  }
}

function* handleUnpause(deviceId: string): SagaGenerator<void> {
  let requests = unpausePrinterChannels.get(deviceId);
  if (!requests) {
    // Holds one request at most: five that arrive during the pause lead to one more command.
    requests = channel<true>(buffers.sliding(1));
    unpausePrinterChannels.set(deviceId, requests);
    // Spawned, since a forked endless loop would keep the first caller from ever finishing.
    yield* spawn(workPrinter, deviceId, requests);
  }
  requests.put(true);
}

/** Unpauses a paused printer. Doesn't wait for the result, since the device manager sends it before the labels. */
export function* ensurePrinterReady({ id, printerStatus }: PrinterDevice): SagaGenerator<void> {
  if (printerStatus === PrinterStatus.PRINTER_PAUSED || printerStatus === PrinterStatus.PRINTER_LID_OPEN)
    yield* handleUnpause(id);
}
