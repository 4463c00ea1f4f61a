import { call, put, type SagaGenerator, select, spawn } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { NETWORK_STATUS } from "../../core/constants";
import { customHook } from "../../peripherals/deviceManager/customHook";
import { ping } from "../../peripherals/deviceManager/ping";
import { CoreErrors } from "../../peripherals/errors/groups";
import {
  INTERFACE_TYPES,
  type InterfaceKey,
  type InterfaceType,
  InterfaceTypes,
} from "../../peripherals/interfaceTypes";
import { removeInterface, updateDevice } from "../../peripherals/state/deviceManager";
import { deviceById, deviceIsPaired } from "../../peripherals/state/devices";
import * as setup from "../../peripherals/state/printerSetup";
import { HOST_IDENT_COMMAND, ZEBRA_ACTIONS } from "../../peripherals/zebra/constants";
import { getIpAddress, getNetworkName } from "../../peripherals/zebra/operations";
import { device } from "../../platform/device";
import { network } from "../../platform/network";
import { selectBlePrintingEnabled } from "../../state/settings/selectors";
import { selectConnectivityStatus } from "../../state/syncInfo";
import { describeError, mark } from "./marks";
import { getInterfaces } from "./search";

// The steps of a set-up. Each checks whether the printer answers on one interface, shows the progress, and gives the
// result.

const { USB, WIFI, BT, BLE } = INTERFACE_TYPES;

/** Milliseconds. */
const WIFI_PING_TIMEOUT = 2000;
/** The address of a printer that has no place in the network. */
const NO_ADDRESS = "0.0.0.0";

export const isIos = (): boolean => device.info.platform === "ios";

/** The names of the steps in the log. */
const STEP_NAMES: Readonly<Record<InterfaceKey, string>> = {
  USB: "connectToUsb",
  WiFi: "connectToWifi",
  BT: "connectToBluetooth",
  BLE: "connectToBle",
};

/** The state to show for an interface without the printer. On an iPhone, Bluetooth only finds paired printers. */
const showMissing = (key: InterfaceKey) => {
  if (key === USB) return setup.notConnected(key);
  return key === BT && isIos() ? setup.notPaired(key) : setup.connectFailed(key);
};

function* connectDirectly(key: InterfaceKey, printerId: string): SagaGenerator<boolean> {
  if (key === USB && isIos()) {
    yield* put(setup.notAvailable(key));
    return false;
  }
  if (!(yield* getInterfaces(printerId)).includes(key)) {
    mark(`${key} not found`);
    yield* put(showMissing(key));
    return false;
  }
  mark(`${STEP_NAMES[key]} Started`);
  yield* put(setup.connectStarted(key));
  // Asks a question over Bluetooth LE, where a connection alone doesn't prove that the device is a printer.
  const messages = key === BLE ? [{ body: HOST_IDENT_COMMAND, code: ZEBRA_ACTIONS.COMMAND }] : [];
  const { [key]: answer } = yield* ping(printerId, [key], messages);
  if (answer?.success) {
    mark(`${STEP_NAMES[key]} Finished`);
    yield* put(setup.connectFinished(key));
    return true;
  }
  if (answer?.err?.code === CoreErrors.CODES.NOT_AVAILABLE) {
    mark(`${key} not found`);
    yield* put(setup.notAvailable(key));
  } else if (key === BT && !(yield* select(deviceIsPaired, printerId))) {
    mark(`${key} not paired`);
    yield* put(setup.notPaired(key));
  } else {
    mark(`${STEP_NAMES[key]} Failed`, describeError(answer?.err));
    yield* put(setup.connectFailed(key));
  }
  return false;
}

/** Whether the printer is in another network than this device. If so, people are told the network's name. */
function* checkNetworkName(printerId: string): SagaGenerator<boolean> {
  const { res: ofPrinter } = yield* getNetworkName(printerId);
  const own = ofPrinter && (yield* call(() => network.wifiName()));
  if (!ofPrinter || !own || own === ofPrinter) return false;
  yield* put(setup.showWifiMessage(true, ofPrinter));
  mark("wrong wifi network");
  return true;
}

export function* connectToWifi(printerId: string): SagaGenerator<boolean> {
  yield* put(setup.notAvailable(InterfaceTypes.Ethernet));
  const printer = yield* select(deviceById, printerId);
  if (!printer) {
    mark(`${WIFI} not found`, describeError(new Error("connectToWifi printer not found in store")));
    yield* put(setup.connectFailed(WIFI));
    return false;
  }
  mark(`${STEP_NAMES.WiFi} Started`);
  yield* put(setup.connectStarted(WIFI));
  if ((yield* select(selectConnectivityStatus)) !== NETWORK_STATUS.WIFI) {
    yield* put(setup.notAvailable(WIFI));
    return false;
  }
  const { interfaces } = printer;
  if (interfaces.length === 0) {
    mark(`${WIFI} not found`);
    yield* put(setup.connectFailed(WIFI));
    return false;
  }
  if (!interfaces.includes(WIFI)) {
    const { res: ipAddress } = yield* getIpAddress(printerId);
    if (!ipAddress || ipAddress === NO_ADDRESS) {
      yield* put(setup.notFound(WIFI));
      return false;
    }
    mark("wifi found via BT");
    // Read again, since further interfaces may have been found meanwhile.
    const known = yield* getInterfaces(printerId);
    yield* put(updateDevice(printerId, { ipAddress, interfaces: [...new Set([...known, WIFI])] }));
  }
  const { [WIFI]: answer } = yield* ping(printerId, [WIFI], [], WIFI_PING_TIMEOUT);
  if (answer?.success) {
    mark(`${STEP_NAMES.WiFi} Finished`);
    yield* put(setup.connectFinished(WIFI));
    return true;
  }
  mark(`${STEP_NAMES.WiFi} Failed`, describeError(answer?.err));
  const { ipAddress } = (yield* select(deviceById, printerId)) ?? {};
  if (ipAddress && (yield* checkNetworkName(printerId))) yield* put(removeInterface(printerId, WIFI));
  yield* put(setup.connectFailed(WIFI));
  return false;
}

/** A cable to the network is reached like Wi-Fi. */
export const connectOver = (key: InterfaceType, printerId: string): SagaGenerator<boolean> =>
  key === WIFI || key === InterfaceTypes.Ethernet
    ? connectToWifi(printerId)
    : connectDirectly(key, printerId);

/** Runs a step for which nobody waits, and whose failure ends nothing else. */
export function* connectBeside(step: () => SagaGenerator<unknown>): SagaGenerator<void> {
  yield* spawn(effectResult<unknown>, step);
}

/**
 * Connects over all interfaces but Wi-Fi, for which the printer may need a network first. Gives whether it answers over
 * classic Bluetooth.
 */
export function* connectToAll(printerId: string): SagaGenerator<boolean> {
  yield* connectBeside(() => connectOver(USB, printerId));
  if (yield* select(selectBlePrintingEnabled)) yield* connectOver(BLE, printerId);
  return yield* connectOver(BT, printerId);
}

/** Pairs the printer with the device. Gives whether that has succeeded. */
export function* pairOnBluetooth(printerId: string): SagaGenerator<boolean> {
  yield* put(setup.setPairInProgress(true));
  mark(`${BT}Pairing Started`);
  try {
    const { err } = yield* effectResult(() => customHook("pair", printerId, [BT]));
    if (err) mark(`${BT}Pairing Failed`, describeError(err));
    else mark(`${BT}Pairing Success`);
    return !err;
  } finally {
    yield* put(setup.setPairInProgress(false));
  }
}
