/*
 * Holds what was read from a printer, its details and its report, together with the actions that
 * ask for them and bring the answers. Each of the two goes through the same cycle: a request
 * empties it and marks it as loading, then a finished or failed action ends the loading. The
 * results carry no printer id, and there is room for one set of details and one report at a time.
 * The commands to the printer leave this state as it is.
 */
import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";

/** Clears the details that were read from printers. */
const reset = createAction("PRINTER_SETTINGS__RESET");
/** Takes the printer's global id. */
export const getPrinterDetails = createAction<string>("PRINTER_SETTINGS__GET_PRINTER_DETAILS");
export const getPrinterDetailsFinished = createAction<Readonly<Record<string, unknown>>>(
  "PRINTER_SETTINGS__GET_PRINTER_DETAILS_FINISHED",
);
export const getPrinterDetailsFailed = createAction<readonly unknown[]>(
  "PRINTER_SETTINGS__GET_PRINTER_DETAILS_FAILED",
);
export const getPrinterReport = createAction<string>("PRINTER_SETTINGS__GET_PRINTER_REPORT");
export const getPrinterReportFinished = createAction<string>("PRINTER_SETTINGS__GET_PRINTER_REPORT_FINISHED");
export const getPrinterReportFailed = createAction<readonly unknown[]>(
  "PRINTER_SETTINGS__GET_PRINTER_REPORT_FAILED",
);

// Commands for the printer itself. Each takes the printer's device id.
export const unpausePrinter = createAction<string>("PRINTER_SETTINGS__UNPAUSE_PRINTER");
export const resetPrinter = createAction<string>("PRINTER_SETTINGS__RESET_PRINTER");
/** Shows in a dialog of the system why the printer could not fetch its firmware. */
export const getMirrorLastError = createAction<string>("PRINTER_SETTINGS__GET_MIRROR_LAST_ERROR");

interface ReadOut {
  /** True while details are being read, and until they were read once. */
  readonly loading: boolean;
  readonly errors: readonly unknown[];
}

interface PrinterSettingsState extends ReadOut {
  readonly printerDetails: ReadOut & { readonly details: Readonly<Record<string, unknown>> };
  readonly printerReport: ReadOut & { readonly content: string };
}

/**
 * Loading is true from the start, so that a read-out that was never requested doesn't look like an
 * empty answer.
 */
const unread: ReadOut = { loading: true, errors: [] };
const initialState: PrinterSettingsState = {
  ...unread,
  printerDetails: { ...unread, details: {} },
  printerReport: { ...unread, content: "" },
};

export const printerSettingsReducer = createReducer<PrinterSettingsState>(initialState, (builder) => {
  // `loading: false` must stand before the spread. A request passes the initial record, whose
  // `loading: true` then wins, while an answer such as `{ details }` has no such field and ends
  // the loading. The parameter is a plain `object`, so TypeScript doesn't check the names of the
  // fields passed in.
  const changeDetails = (state: PrinterSettingsState, changes: object) => ({
    ...state,
    printerDetails: { ...state.printerDetails, loading: false, ...changes },
  });
  const changeReport = (state: PrinterSettingsState, changes: object) => ({
    ...state,
    printerReport: { ...state.printerReport, loading: false, ...changes },
  });
  // A failure sets only the errors. The content is already empty then if a request came before,
  // and that request has cleared older errors too.
  builder
    .addCase(reset, () => initialState)
    .addCase(getPrinterDetails, (state) => changeDetails(state, initialState.printerDetails))
    .addCase(getPrinterDetailsFinished, (state, { payload: details }) => changeDetails(state, { details }))
    .addCase(getPrinterDetailsFailed, (state, { payload: errors }) => changeDetails(state, { errors }))
    .addCase(getPrinterReport, (state) => changeReport(state, initialState.printerReport))
    .addCase(getPrinterReportFinished, (state, { payload: content }) => changeReport(state, { content }))
    .addCase(getPrinterReportFailed, (state, { payload: errors }) => changeReport(state, { errors }));
});

declare module "../../core/store/state" {
  interface State {
    readonly printerSettings: PrinterSettingsState;
  }
}
