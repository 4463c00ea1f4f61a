/*
 * Keeps the progress of setting up a printer and defines the actions that drive it. Some actions
 * only ask for work and leave this state unchanged, such as those for connecting or a test print.
 * Progress comes back per interface through one status action, and the remaining fields go through
 * one general change action. Starting a set-up stores the printer's id and serial but keeps
 * everything else, so statuses of an earlier one last until a reset.
 */
import { createAction } from "@reduxjs/toolkit";
import { enumOf } from "../../core/records/enumOf";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import { type InterfaceKey, type InterfaceType, InterfaceTypes } from "../interfaceTypes";
import { SETUP_STATUS, type SetupStatus } from "../printers/connectionStatus";

/** The state of the set-up of a printer. */
interface PrinterSetupState {
  /**
   * An interface has no entry until its first status arrives, so readers must allow for a missing
   * one.
   */
  readonly interfaces: { readonly [Key in InterfaceType]?: { readonly status?: SetupStatus } };
  readonly selectedPrinterId?: string;
  readonly selectedPrinterSerial?: string;
  readonly wifiConfigAttempted?: boolean;
  readonly pairInProgress?: boolean;
  readonly isResetInProgress?: boolean;

  // The state of the set-up's dialogs.

  /** The printer is in another network than this device. */
  readonly showWifiMessage?: boolean;
  readonly printerNetworkName?: string;
  readonly isFailedResetModalOpen?: boolean;
  /**
   * Separate from the flag that opens the dialog: setting one doesn't touch the other.
   */
  readonly printerResetErrorMessage?: string;
}

declare module "../../core/store/state" {
  interface State {
    readonly printerSetup: PrinterSetupState;
  }
}

// Actions that the set-up task carries out. A printer is named by its device id.

export const start = createAction("PRINTER_SETUP__START", (printerId: string, serial: string) => ({
  payload: { printerId, serial },
}));
export interface WifiConfig {
  readonly ssid: string;
  readonly password?: string;
}
export const configWifi = createAction(
  "PRINTER_SETUP__CONFIG_WIFI",
  (printerId: string, config: WifiConfig) => ({ payload: { printerId, config } }),
);
/**
 * Doesn't change any status here. The old ones stay until new progress is reported.
 */
export const retryPrinter = createAction(
  "PRINTER_SETUP__RETRY_PRINTER",
  (printerId: string, interfaces: readonly InterfaceType[]) => ({ payload: { printerId, interfaces } }),
);
export const testPrint = createAction<string>("PRINTER_SETUP__TEST_PRINT");
export const REFRESH_MODES = enumOf("MANUAL", "AUTO");
export const refreshPrinters = createAction(
  "PRINTER_SETUP__REFRESH_PRINTERS",
  (mode: keyof typeof REFRESH_MODES) => ({ payload: { mode } }),
);
export const bleReset = createAction<string>("PRINTER_SETUP__BLE_RESET");
export const connectToAll = createAction<string>("PRINTER_SETUP__CONNECT_TO_ALL");
export const connectByIfaces = createAction(
  "PRINTER_SETUP__CONNECT_TO_IFACES",
  (printerId: string, interfaces: readonly InterfaceKey[]) => ({ payload: { printerId, interfaces } }),
);

// Actions for the progress of each interface.

export const updateInterfaceStatus = createAction(
  "PRINTER_SETUP__UPDATE_INTERFACE_STATUS",
  (key: InterfaceType, status: SetupStatus) => ({ payload: { key, status } }),
);
/**
 * The creators made here share the action type of `updateInterfaceStatus`. A listener for that
 * type therefore receives them all and has to tell them apart by `status`: `connectStarted(key)`
 * carries CONNECTING, `connectFinished(key)` carries CONNECTED.
 */
const becomes = (status: SetupStatus) => (key: InterfaceType) => updateInterfaceStatus(key, status);
export const connectStarted = becomes(SETUP_STATUS.CONNECTING);
export const connectFinished = becomes(SETUP_STATUS.CONNECTED);
export const connectFailed = becomes(SETUP_STATUS.FAILED);
export const notAvailable = becomes(SETUP_STATUS.NOT_AVAILABLE);
export const notFound = becomes(SETUP_STATUS.NOT_FOUND);
export const notConnected = becomes(SETUP_STATUS.NOT_CONNECTED);
export const notPaired = becomes(SETUP_STATUS.NOT_PAIRED);
export const skipped = becomes(SETUP_STATUS.SKIPPED);
/** Sets the status of Wi-Fi, by which the steps go that give a printer its network. */
export const updateStatus = (status: SetupStatus) => updateInterfaceStatus(InterfaceTypes.Wifi, status);
/**
 * Overwrites the Wi-Fi status, as each interface holds just one: after CONFIGURING_PRINTER, only
 * WIFI_CONFIG_FAILED is left to read.
 */
export const wifiConfigFailed = () => updateStatus(SETUP_STATUS.WIFI_CONFIG_FAILED);
export const interfaceNotFoundToConfigure = () => updateStatus(SETUP_STATUS.INTERFACE_NOT_FOUND_TO_CONFIGURE);

// Actions for all other fields.

const change = createAction<Partial<PrinterSetupState>>("PRINTER_SETUP__CHANGE");
/** Its resolution is read as soon as it answers. */
export const choosePrinter = (selectedPrinterId: string) => change({ selectedPrinterId });
/**
 * Resets to false only through another call or `reset`; a new `start` keeps it.
 */
export const setWifiConfigAttempted = (wifiConfigAttempted: boolean) => change({ wifiConfigAttempted });
export const setPairInProgress = (pairInProgress: boolean) => change({ pairInProgress });
export const isResetInProgress = (isInProgress: boolean) => change({ isResetInProgress: isInProgress });
export const updateFailedResetModal = (isFailedResetModalOpen: boolean) => change({ isFailedResetModalOpen });
/** Without a name the last one stays: the dialog shows it while it closes. */
export const showWifiMessage = (isShown: boolean, printerNetworkName?: string) =>
  change({ showWifiMessage: isShown, ...(printerNetworkName !== undefined && { printerNetworkName }) });
export const updatePrinterResetErrorMessage = (printerResetErrorMessage: string) =>
  change({ printerResetErrorMessage });
/**
 * Clears the selected printer and the state of the dialogs along with the statuses, so whoever
 * still needs the id must read it before.
 */
export const reset = createAction("PRINTER_SETUP__RESET");

const initialState: PrinterSetupState = { interfaces: {} };

/**
 * `change` merges its payload at the top level. A field that is left out keeps its value, but one
 * given as undefined would overwrite it, and `interfaces` would be replaced as a whole. Statuses
 * have their own case for that reason: setting BT leaves the entry for Wi-Fi in place.
 */
export const printerSetupReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(start, (state, { payload: { printerId, serial } }) => ({
      ...state,
      selectedPrinterId: printerId,
      selectedPrinterSerial: serial,
    }))
    .addCase(updateInterfaceStatus, (state, { payload: { key, status } }) => ({
      ...state,
      interfaces: { ...state.interfaces, [key]: { status } },
    }))
    .addCase(change, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(reset, () => initialState),
);

/**
 * Undefined until a printer was chosen or a set-up started, and again after a reset.
 */
export const selectedPrinterId = ({ printerSetup }: State) => printerSetup.selectedPrinterId;
export const selectedPrinterSerial = ({ printerSetup }: State) => printerSetup.selectedPrinterSerial;
/**
 * A field that was never set reads as false, so callers needn't tell missing from false.
 */
export const wifiConfigAttempted = ({ printerSetup }: State) => Boolean(printerSetup.wifiConfigAttempted);
