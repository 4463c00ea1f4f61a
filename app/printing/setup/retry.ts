import { put, type SagaGenerator, select } from "typed-redux-saga";
import { INTERFACE_TYPES, type InterfaceType, InterfaceTypes } from "../../peripherals/interfaceTypes";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { deviceIsPaired } from "../../peripherals/state/devices";
import { selectPrinterDeviceByDeviceId, setLastStatusCheck } from "../../peripherals/state/printers";
import * as setup from "../../peripherals/state/printerSetup";
import { selectBlePrintingEnabled } from "../../state/settings/selectors";
import { connectOver, isIos, pairOnBluetooth } from "./connect";
import { mark } from "./marks";
import { getInterfaces, searchFor } from "./search";

const { WIFI, BT, BLE } = INTERFACE_TYPES;

/** Pairs the printer if necessary. False if it can't be reached without that, as on an iPhone. */
function* pairIfNeeded(printerId: string): SagaGenerator<boolean> {
  if (yield* select(deviceIsPaired, printerId)) return true;
  if (isIos()) return yield* pairOnBluetooth(printerId);
  if ((yield* getInterfaces(printerId)).includes(BT)) yield* pairOnBluetooth(printerId);
  return true;
}

/** Looks for the printer on this interface. Gives whether connecting can be tried. */
function* find(printerId: string, key: InterfaceType): SagaGenerator<boolean> {
  if (key !== InterfaceTypes.Ethernet && (yield* getInterfaces(printerId)).includes(key)) return true;
  mark(`${key}Retry Discovery Started`, { interface: key });
  const isFound = key !== InterfaceTypes.Ethernet && (yield* searchFor(printerId, key));
  if (key !== WIFI && key !== InterfaceTypes.Ethernet) return isFound;
  // Bluetooth LE is needed to ask the printer for its address.
  yield* searchFor(printerId, BLE);
  return true;
}

/** Marks the other kind of Bluetooth as not available, since an iPhone can only use one at a time for a printer. */
function* excludeOtherBluetooth(key: InterfaceType): SagaGenerator<void> {
  if (!isIos() || !(yield* select(selectBlePrintingEnabled))) return;
  if (key === BT) yield* put(setup.notAvailable(BLE));
  if (key === BLE) yield* put(setup.notAvailable(BT));
}

/** Tries one more time to connect a printer over this interface. */
export function* retryConnectOverInterface(printerId: string, key: InterfaceType): SagaGenerator<void> {
  mark(`${key}Retry Start`, { interface: key });
  yield* put(setup.connectStarted(key));
  const isPaired = key !== BT || (yield* pairIfNeeded(printerId));
  if (!isPaired || !(yield* find(printerId, key))) {
    const reason = `${key} ${isPaired ? "not found" : "pair failed"}`;
    mark(`${key}Retry Failed`, { reason, printerId });
    yield* put(setup.connectFailed(key));
    return;
  }
  if (!(yield* connectOver(key, printerId))) {
    mark(`${key}Retry Failed`, { printerId });
    return;
  }
  mark(`${key}Retry Finished`);
  yield* excludeOtherBluetooth(key);
  const { printerStatus } = (yield* select(selectPrinterDeviceByDeviceId, printerId)) ?? {};
  if (printerStatus !== PrinterStatus.CONNECTION_ERROR) return;
  yield* put(updateDevice(printerId, { printerStatus: PrinterStatus.READY }));
  yield* put(setLastStatusCheck());
}

export function* handlePrinterSetupRetry({
  payload: { printerId, interfaces },
}: ReturnType<typeof setup.retryPrinter>): SagaGenerator<void> {
  for (const key of interfaces) yield* retryConnectOverInterface(printerId, key);
}
