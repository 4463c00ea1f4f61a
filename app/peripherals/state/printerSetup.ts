import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { InterfaceType } from "../interfaceTypes";
import type { SetupStatus } from "../printers/connectionStatus";

/** The printer that somebody sets up. */
export interface PrinterSetupState {
  readonly interfaces: { readonly [Key in InterfaceType]?: { readonly status?: SetupStatus } };
}

declare module "../../core/store/state" {
  interface State {
    readonly printerSetup: PrinterSetupState;
  }
}

export const updateInterfaceStatus = createAction(
  "PRINTER_SETUP__UPDATE_INTERFACE_STATUS",
  (key: InterfaceType, status: SetupStatus) => ({ payload: { key, status } }),
);

const initialState: PrinterSetupState = { interfaces: {} };

export const printerSetupReducer = createReducer(initialState, (builder) =>
  builder.addCase(updateInterfaceStatus, (state, { payload: { key, status } }) => ({
    ...state,
    interfaces: { ...state.interfaces, [key]: { status } },
  })),
);
