/*
 * Sends a printer the name and password of a network, restarts it and then connects to it again.
 * sendWifiConfig picks the interfaces that can carry the message, and configure sends the
 * configuration and the reset, waits out the restart and searches for the printer. A failed or
 * late send is thrown from sendMessage through configure and caught in sendWifiConfig, which
 * reports it to the store and still goes on to connect.
 */
import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { pause } from "../../core/async/pause";
import { within } from "../../core/async/within";
import { send } from "../../peripherals/deviceManager/send";
import { getWifiDiscoveryAttempts } from "../../peripherals/interfaces/wifi/discovery";
import { INTERFACE_TYPES, type InterfaceKey, InterfaceTypes } from "../../peripherals/interfaceTypes";
import { SETUP_STATUS } from "../../peripherals/printers/connectionStatus";
import { deviceById } from "../../peripherals/state/devices";
import * as setup from "../../peripherals/state/printerSetup";
import { RESET_COMMAND, ZEBRA_ACTIONS } from "../../peripherals/zebra/constants";
import { composeConfigCommand } from "../../peripherals/zebra/wifiConfiguration";
import { connectToAll, connectToWifi, isIos, pairOnBluetooth } from "./connect";
import { describeError, mark } from "./marks";
import { searchFor } from "./search";

// Gives a printer its Wi-Fi network, over Bluetooth or USB.

const { USB, WIFI, BT, BLE } = INTERFACE_TYPES;

// Milliseconds.
const PRINTER_SEND_CONFIG_TIMEOUT = 30_000;
export const PRINTER_RESTART_TIME = 30_000;
const BT_DISCOVERY_TIME = 10_000;

/**
 * searchFor stops at the first pass that gets an answer, so this asks for at most 3 × 10 = 30
 * seconds of discovery.
 */
const BT_DISCOVERY_ATTEMPTS = 3;

/** After a restart a printer takes a while to be heard again. */
export const searchOverBluetooth = (printerId: string): SagaGenerator<boolean> =>
  searchFor(printerId, BT, { time: BT_DISCOVERY_TIME, passes: BT_DISCOVERY_ATTEMPTS });

function* sendMessage(
  printerId: string,
  body: string,
  carriers: readonly InterfaceKey[],
): SagaGenerator<void> {
  // Used for the log alone. The send itself is offered all carriers.
  const [iface] = carriers;
  // Secret, since the message contains the key of the network.
  const isSecret = body !== RESET_COMMAND;
  const messageType = isSecret ? "configCommand" : "resetCommand";
  mark(`printerWifiSetup sending ${messageType}`);
  const message = { body, code: ZEBRA_ACTIONS.COMMAND, isSecret };
  // effectResult turns a failed send into a result with err, so an empty value from within means
  // that the time ran out. Both cases end in a throw, which keeps configure from going on to its
  // next step.
  const sent = yield* within(PRINTER_SEND_CONFIG_TIMEOUT, () =>
    effectResult(() => send(printerId, [message], { desiredInterfaceKeys: carriers })),
  );
  if (!sent) {
    mark("printerWifiSetup timeout", { iface });
    throw new Error("timeout");
  }
  if (!sent.err) return;
  mark("printerWifiSetup error", { ...describeError(sent.err), messageType, iface });
  throw sent.err;
}

function* configure(
  printerId: string,
  { ssid, password }: setup.WifiConfig,
  carriers: readonly InterfaceKey[],
): SagaGenerator<void> {
  const command = composeConfigCommand(ssid, password);
  mark("printerWifiSetup", { iface: carriers[0], printer: yield* select(deviceById, printerId) });
  yield* sendMessage(printerId, command, carriers);
  // The reset goes out only after the configuration was sent without an error, as sendMessage
  // throws otherwise.
  yield* sendMessage(printerId, RESET_COMMAND, carriers);
  mark("printerWifiSetup Finished");
  yield* put(setup.updateStatus(SETUP_STATUS.PRINTER_RESTARTING));

  yield* call(pause, PRINTER_RESTART_TIME);
  // The results of both searches are ignored: they bring the printer's interfaces in the store up
  // to date, and connectToWifi runs whether or not the printer answered.
  yield* searchFor(printerId, WIFI, { passes: yield* call(getWifiDiscoveryAttempts) });
  yield* searchOverBluetooth(printerId);
  yield* connectToWifi(printerId);
}

export function* sendWifiConfig({
  payload: { printerId, config },
}: ReturnType<typeof setup.configWifi>): SagaGenerator<void> {
  mark("sendWifiConfig start");
  yield* put(setup.setWifiConfigAttempted(true));
  yield* put(setup.updateStatus(SETUP_STATUS.CONFIGURING_PRINTER));
  const printer = yield* select(deviceById, printerId);
  if (!printer) {
    const error = new Error("sendWifiConfig failed to retrieve printer from store");
    mark("sendWifiConfig error", describeError(error));
    yield* put(setup.wifiConfigFailed());
    return;
  }
  // The order of this list counts, not that of the printer's own interfaces: one with BT and USB
  // gives USB, then BT. Wi-Fi is left out, as it is what is being set up.
  const carriers = [USB, BLE, BT].filter((key) => printer.interfaces.includes(key));
  if (carriers.length === 0) yield* put(setup.interfaceNotFoundToConfigure());
  else {
    if (!isIos() && carriers.includes(BT)) yield* pairOnBluetooth(printerId);
    const { err } = yield* effectResult(() => configure(printerId, config, carriers));
    if (err) {
      mark("sendWifiConfig error", describeError(err));
      yield* put(setup.wifiConfigFailed());
    }
  }
  // Reached after success, after a failure and without a carrier, so the remaining interfaces get
  // connected in each case. Only an unknown printer returns earlier.
  yield* put(setup.notAvailable(InterfaceTypes.Ethernet));
  yield* connectToAll(printerId);
  mark("sendWifiConfig end");
}
