/*
 * Measures a printer's set-up as one flow with a beginning, named steps and a result. All calls
 * use the same tag, so a step carries no printer id and belongs to whichever set-up is being
 * measured.
 */
import {
  FLOW_CANCEL_STRATEGY,
  FlowMetrics,
  type LogFields,
  logLabels,
  serialiseError,
} from "../../core/logging";
import type { ErrorCode } from "../../peripherals/errors/ErrorCode";

// Logs the steps of a printer's set-up, so that support sees where it has ended.

const PRINTER_SETUP_TAG = "printerSetup";
/** Milliseconds. */
const PRINTER_SETUP_FLOW_TIMEOUT = 600_000;

/**
 * The flow has ten minutes before its timeout.
 */
export const beginSetupFlow = (printerId: string, serial: string): void =>
  FlowMetrics.begin(PRINTER_SETUP_TAG, () => true, logLabels, {
    timeout: PRINTER_SETUP_FLOW_TIMEOUT,
    data: { printerId, serial },
    cancelStrategy: FLOW_CANCEL_STRATEGY.TAKE_LATEST,
  });

export const PRINTER_SETUP_EVENTS = {
  PRINTER_SETUP_START: "printerSetup start",
  PRINTER_SETUP_SUCCESS: "printerSetup end",
  PRINTER_SETUP_FAILURE: "printerSetup failure",
} as const;

/**
 * Result and reason join the record just before it is pushed, and replace any details it had under
 * that key.
 */
export const endSetupFlow = (
  setupResult: (typeof PRINTER_SETUP_EVENTS)[keyof typeof PRINTER_SETUP_EVENTS],
  reason?: string,
): void =>
  FlowMetrics.end(
    PRINTER_SETUP_TAG,
    {},
    { beforeEventPush: (record) => ({ ...record, "%dtl": { setupResult, reason } }) },
  );

/** Logs a step. Does nothing while no set-up is measured. */
export const mark = (name: string, details?: LogFields): void =>
  FlowMetrics.mark(PRINTER_SETUP_TAG, name, details && { "%dtl": details });

/**
 * Takes any thrown value, even undefined. Without a code, errorCodeType is undefined.
 */
export const describeError = (error: unknown): LogFields => ({
  "%error": JSON.stringify(serialiseError(error)),
  errorCodeType: (error as Partial<ErrorCode> | undefined)?.code,
});
