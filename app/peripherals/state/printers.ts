/*
 * Holds the store's slice about printers in general: whether they are loaded, which checks and
 * searches are wanted or running, calibration, the utility label size and the printers of other
 * devices. Actions replace single fields through printersReducer, and selectors read them back.
 * The printers of this device lie in state.deviceManager.devices, where the last selectors look
 * them up. Actions such as addPrinter, updatePrinter, removePrinter and fetchCloudPrinters have no
 * case in this reducer, so they change nothing in the slice.
 */
import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import { clock } from "../../platform/clock";
import type { ManagedDevice, PrinterDevice } from "../deviceManager/devices";
import type { CloudPrinter } from "../printers/CloudPrinter";
import { BLE_PRINT_CONFIG, CalibrationStatus, DiscoveryByIpStatus } from "../printers/constants";
import type { BlePrintConfig } from "../printers/constants";

interface PrintersState {
  /** The device manager knows the location's printers. */
  readonly areLoaded: boolean;
  /** A screen shows the printers' status, so they are asked regularly. */
  readonly autoPersistentStatusCheckEnabled: boolean;
  /** Somebody looks for a printer to add. */
  readonly autoPrinterDiscoveryEnabled: boolean;
  /** A printer is being set up: all are asked and looked for in turn. */
  readonly autoStatusCheckAndPrinterDiscoveryEnabled: boolean;
  readonly blePrintConfig: BlePrintConfig;
  /**
   * Set by setPersistentStatusCheckState alone. Neither startPersistentStatusCheck nor the enable
   * and disable actions touch it, so it can differ from autoPersistentStatusCheckEnabled.
   */
  readonly isPersistentStatusCheckRunning: boolean;
  /** Milliseconds since 1970. */
  readonly lastStatusCheck: number;
  /** Whether a printer that does not answer is looked for. */
  readonly printerStatusRunsDiscovery: boolean;
  /**
   * True from startDiscoveryByIp until stopDiscoveryByIp. A new discoveryByIpStatus doesn't end
   * it, so whoever reports the outcome must also dispatch the stop action.
   */
  readonly manualPrinterDiscoveryInProgress: boolean;
  readonly discoveryByIpStatus: DiscoveryByIpStatus;
  /** The paper size for the labels that every location has. */
  readonly utilityLabelSize?: string | null;
  readonly calibrationInProgress: boolean;
  /**
   * Independent of calibrationInProgress: starting or stopping a calibration leaves the last
   * status in place until setCalibrationState replaces it.
   */
  readonly calibrationStatus: CalibrationStatus;
  readonly cloudPrinters: readonly CloudPrinter[];
}

declare module "../../core/store/state" {
  // Merges the slice into the shared State type. This has no effect at run time, so the reducer
  // must be registered under the key printers, from which the selectors read.
  interface State {
    readonly printers: PrintersState;
  }
}

// Actions for a printer of this device.

type PrinterChanges = Partial<ManagedDevice>;
/**
 * Turns the two arguments into one payload: updatePrinter("a", { connected: [] }) carries { id:
 * "a", printer: { connected: [] } }. The id stays apart from the changes, which may hold any part
 * of a device.
 */
const forDevice = (id: string, printer: PrinterChanges) => ({ payload: { id, printer } });

export const addPrinter = createAction("ADD_PRINTER", forDevice);
export const updatePrinter = createAction("UPDATE_PRINTER", forDevice);
/** Removes a printer by its device id. A later search can find it again. */
export const removePrinter = createAction<string>("REMOVE_PRINTER");
export const updatePrinterPort = createAction("UPDATE_PRINTER_PORT", (id: string, port: number | string) => ({
  payload: { id, port },
}));
export const updatePrinterFirmare = createAction(
  "UPDATE_PRINTER_FIRMWARE",
  (id: string, firmware: string) => ({ payload: { id, firmware } }),
);

/** Takes the printer's device id. */
export const startCalibration = createAction<string>("START_CALIBRATION");
export const stopCalibration = createAction("STOP_CALIBRATION");
export const setCalibrationState = createAction<CalibrationStatus>("SET_CALIBRATION_STATE");

// Actions for the search for printers.

export const setPrintersLoaded = createAction<boolean>("SET_PRINTERS_LOADED");

export const startPrinterDiscovery = createAction("PRINTERS__START_DISCOVERY");
export const stopPrinterDiscovery = createAction("PRINTERS__STOP_DISCOVERY");
/** Looks for a printer at a typed address. By default it uses the port that printers usually have. */
export const startDiscoveryByIp = createAction<{
  readonly ipAddress: string;
  readonly port?: number | string;
}>("PRINTERS__START_DISCOVERY_BY_IP");
/**
 * Clears only the progress flag. The address and port of the search are never kept in this slice,
 * and its last status can still be read afterwards.
 */
export const stopDiscoveryByIp = createAction("PRINTERS__STOP_DISCOVERY_BY_IP");
export const setDiscoveryByIpStatus = createAction<DiscoveryByIpStatus>(
  "PRINTERS__SET_DISCOVERY_BY_IP_STATUS",
);

// Actions for the status of printers.

/** Takes the time itself. */
export const setLastStatusCheck = createAction("SET_LAST_STATUS_CHECK");
export const setPersistentStatusCheckState = createAction<boolean>("SET_PERSISTENT_STATUS_CHECK_STATE");
export const enableAutoPersistentStatusCheck = createAction("ENABLE_AUTO_PERSISTENT_STATUS_CHECK");
export const disableAutoPersistentStatusCheck = createAction("DISABLE_AUTO_PERSISTENT_STATUS_CHECK");
export const enableStatusCheckAndPrinterDiscovery = createAction(
  "ENABLE_AUTO_STATUS_CHECK_AND_PRINTER_DISCOVERY",
);
const disableStatusCheckAndPrinterDiscovery = createAction("DISABLE_AUTO_STATUS_CHECK_AND_PRINTER_DISCOVERY");
const setPrinterStatusRunsDiscovery = createAction<boolean>("SET_PRINTER_STATUS_RUNS_DISCOVERY");
export const statusCheckAndPrinterDiscovery = createAction("STATUS_CHECK_AND_PRINTER_DISCOVERY");
export const startPersistentStatusCheck = createAction("START_PERSISTENT_STATUS_CHECK");
/** Takes the printer's device id. */
export const synchronizePrinterStatus = createAction<string>("SYNCHRONIZE_PRINTER_STATUS");

// Settings for all printers.

export const setBlePrintConfig = createAction<BlePrintConfig>("SET_BLE_PRINT_CONFIG");
/**
 * Has the same effect on the slice as hydrateUtilityLabelSize. The separate action type lets a
 * listener tell a changed size from a saved one that is merely put back.
 */
export const updateUtilityLabelSize = createAction<string | null | undefined>("UPDATE_UTILITY_LABEL_SIZE");
/** Puts the saved size into the store. */
export const hydrateUtilityLabelSize = createAction<string | null | undefined>("HYDRATE_UTILITY_LABEL_SIZE");
/** Asks for the printers of other devices again, since their status may have changed. */
export const fetchCloudPrinters = createAction("FETCH_CLOUD_PRINTERS");
/**
 * The payload replaces the whole list, so it must hold every printer that should remain. An empty
 * array clears it.
 */
export const setCloudPrinters = createAction<readonly CloudPrinter[]>("SET_CLOUD_PRINTERS");

/**
 * A lastStatusCheck of 0 means 1970, so any check counts as long overdue. The utility label size
 * is left out and reads as undefined until one is set or hydrated.
 */
const initialState: PrintersState = {
  areLoaded: false,
  autoPersistentStatusCheckEnabled: false,
  autoPrinterDiscoveryEnabled: false,
  autoStatusCheckAndPrinterDiscoveryEnabled: false,
  blePrintConfig: BLE_PRINT_CONFIG.DISABLED,
  isPersistentStatusCheckRunning: false,
  lastStatusCheck: 0,
  printerStatusRunsDiscovery: true,
  manualPrinterDiscoveryInProgress: false,
  discoveryByIpStatus: DiscoveryByIpStatus.NOT_STARTED,
  calibrationInProgress: false,
  calibrationStatus: CalibrationStatus.NOT_STARTED,
  cloudPrinters: [],
};

export const printersReducer = createReducer<PrintersState>(initialState, (builder) => {
  // For actions whose meaning lies in their type: the payload is ignored, so startCalibration sets
  // its flag but the device id isn't stored.
  const change = (changes: Partial<PrintersState>) => (state: PrintersState) => ({ ...state, ...changes });
  // For actions that carry the new value of one field. Name ties the payload's type to that field,
  // so take("areLoaded") expects a boolean and yields { ...state, areLoaded: payload }.
  const take =
    <Name extends keyof PrintersState>(name: Name) =>
    (state: PrintersState, { payload }: { readonly payload: PrintersState[Name] }): PrintersState => ({
      ...state,
      [name]: payload,
    });
  // The time for setLastStatusCheck is read from the clock when the action is reduced, not when it
  // is created.
  builder
    .addCase(setPrintersLoaded, take("areLoaded"))
    .addCase(enableAutoPersistentStatusCheck, change({ autoPersistentStatusCheckEnabled: true }))
    .addCase(disableAutoPersistentStatusCheck, change({ autoPersistentStatusCheckEnabled: false }))
    .addCase(
      enableStatusCheckAndPrinterDiscovery,
      change({ autoStatusCheckAndPrinterDiscoveryEnabled: true }),
    )
    .addCase(
      disableStatusCheckAndPrinterDiscovery,
      change({ autoStatusCheckAndPrinterDiscoveryEnabled: false }),
    )
    .addCase(setLastStatusCheck, (state) => ({ ...state, lastStatusCheck: clock.now() }))
    .addCase(setPersistentStatusCheckState, take("isPersistentStatusCheckRunning"))
    .addCase(setPrinterStatusRunsDiscovery, take("printerStatusRunsDiscovery"))
    .addCase(updateUtilityLabelSize, take("utilityLabelSize"))
    .addCase(hydrateUtilityLabelSize, take("utilityLabelSize"))
    .addCase(setBlePrintConfig, take("blePrintConfig"))
    .addCase(startPrinterDiscovery, change({ autoPrinterDiscoveryEnabled: true }))
    .addCase(stopPrinterDiscovery, change({ autoPrinterDiscoveryEnabled: false }))
    .addCase(startDiscoveryByIp, change({ manualPrinterDiscoveryInProgress: true }))
    .addCase(stopDiscoveryByIp, change({ manualPrinterDiscoveryInProgress: false }))
    .addCase(setDiscoveryByIpStatus, take("discoveryByIpStatus"))
    .addCase(startCalibration, change({ calibrationInProgress: true }))
    .addCase(stopCalibration, change({ calibrationInProgress: false }))
    .addCase(setCalibrationState, take("calibrationStatus"))
    .addCase(setCloudPrinters, take("cloudPrinters"));
});

export const selectArePrintersLoaded = ({ printers }: State): boolean => printers.areLoaded;
/**
 * Returns the stored array itself, so memoized selectors built on it, such as
 * selectPrinterStatusMap, see a change in this input only after setCloudPrinters.
 */
export const selectCloudPrinters = ({ printers }: State): readonly CloudPrinter[] => printers.cloudPrinters;
/**
 * Can be null as well as undefined, so callers have to allow for both.
 */
export const selectUtilityLabelSize = ({ printers }: State): string | null | undefined =>
  printers.utilityLabelSize;
export const selectIsPersistentStatusCheckRunning = ({ printers }: State): boolean =>
  printers.isPersistentStatusCheckRunning;
export const selectPrinterStatusRunsDiscovery = ({ printers }: State): boolean =>
  printers.printerStatusRunsDiscovery;
export const selectAutoStatusCheckAndPrinterDiscoveryEnabled = ({ printers }: State): boolean =>
  printers.autoStatusCheckAndPrinterDiscoveryEnabled;
export const selectAutoPersistentStatusCheckEnabled = ({ printers }: State): boolean =>
  printers.autoPersistentStatusCheckEnabled;

export const selectPrinterDeviceByDeviceId = (state: State, deviceId: string): PrinterDevice | undefined =>
  state.deviceManager.devices[deviceId];

/**
 * Scans the devices one by one and returns the first match, or undefined if there is none. Should
 * two devices share a value, the order of the object's keys decides.
 */
const findPrinter = (state: State, matches: (device: PrinterDevice) => boolean): PrinterDevice | undefined =>
  Object.values(state.deviceManager.devices).find(matches);

/**
 * Each call creates a new selector function, but the device it returns is the object from the
 * store. Devices without a database id never match a string.
 */
export const selectPrinterDeviceByDatabaseId =
  (databaseId: string) =>
  (state: State): PrinterDevice | undefined =>
    findPrinter(state, (device) => device.databaseId === databaseId);

/**
 * Looks only among the devices of this device manager. A printer known only from cloudPrinters
 * gives undefined.
 */
export const selectPrinterDeviceBySerial =
  (serial: string) =>
  (state: State): PrinterDevice | undefined =>
    findPrinter(state, (device) => device.serial === serial);
