import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";

/** All types of the printer settings. The printing tasks take those that the slice leaves alone. */
export const TYPES = {
  RESET: "PRINTER_SETTINGS__RESET",
  INIT: "PRINTER_SETTINGS__INIT",
  INIT_FINISHED: "PRINTER_SETTINGS__INIT_FINISHED",
  INIT_FAILED: "PRINTER_SETTINGS__INIT_FAILED",
  GET_PRINTER_DETAILS: "PRINTER_SETTINGS__GET_PRINTER_DETAILS",
  GET_PRINTER_DETAILS_FINISHED: "PRINTER_SETTINGS__GET_PRINTER_DETAILS_FINISHED",
  GET_PRINTER_DETAILS_FAILED: "PRINTER_SETTINGS__GET_PRINTER_DETAILS_FAILED",
  GET_PRINTER_REPORT: "PRINTER_SETTINGS__GET_PRINTER_REPORT",
  GET_PRINTER_REPORT_FINISHED: "PRINTER_SETTINGS__GET_PRINTER_REPORT_FINISHED",
  GET_PRINTER_REPORT_FAILED: "PRINTER_SETTINGS__GET_PRINTER_REPORT_FAILED",
  REFRESH_PRINTERS: "PRINTER_SETTINGS__REFRESH_PRINTERS",
  TEST_PRINT: "PRINTER_SETTINGS__TEST_PRINT",
  CALIBRATE_PRINTER: "PRINTER_SETTINGS__CALIBRATE_PRINTER",
  CALIBRATE_PRINTER_FINISHED: "PRINTER_SETTINGS__CALIBRATE_PRINTER_FINISHED",
  CALIBRATE_PRINTER_FAILED: "PRINTER_SETTINGS__CALIBRATE_PRINTER_FAILED",
  UNPAUSE_PRINTER: "PRINTER_SETTINGS__UNPAUSE_PRINTER",
  RESET_PRINTER: "PRINTER_SETTINGS__RESET_PRINTER",
  GET_MIRROR_LAST_ERROR: "PRINTER_SETTINGS__GET_MIRROR_LAST_ERROR",
} as const;

export const reset = createAction(TYPES.RESET);
/** Takes the printer's global id. */
export const getPrinterDetails = createAction<string>(TYPES.GET_PRINTER_DETAILS);
export const getPrinterDetailsFinished = createAction<Readonly<Record<string, unknown>>>(
  TYPES.GET_PRINTER_DETAILS_FINISHED,
);
export const getPrinterDetailsFailed = createAction<readonly unknown[]>(TYPES.GET_PRINTER_DETAILS_FAILED);
export const getPrinterReport = createAction<string>(TYPES.GET_PRINTER_REPORT);
export const getPrinterReportFinished = createAction<string>(TYPES.GET_PRINTER_REPORT_FINISHED);
export const getPrinterReportFailed = createAction<readonly unknown[]>(TYPES.GET_PRINTER_REPORT_FAILED);

interface ReadOut {
  /** A read is under way, or none has finished. */
  readonly loading: boolean;
  readonly errors: readonly unknown[];
}

export interface PrinterSettingsState extends ReadOut {
  readonly printerDetails: ReadOut & { readonly details: Readonly<Record<string, unknown>> };
  readonly printerReport: ReadOut & { readonly content: string };
}

const unread: ReadOut = { loading: true, errors: [] };
const initialState: PrinterSettingsState = {
  ...unread,
  printerDetails: { ...unread, details: {} },
  printerReport: { ...unread, content: "" },
};

export const printerSettingsReducer = createReducer<PrinterSettingsState>(initialState, (builder) => {
  const changeDetails = (state: PrinterSettingsState, changes: object) => ({
    ...state,
    printerDetails: { ...state.printerDetails, loading: false, ...changes },
  });
  const changeReport = (state: PrinterSettingsState, changes: object) => ({
    ...state,
    printerReport: { ...state.printerReport, loading: false, ...changes },
  });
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
