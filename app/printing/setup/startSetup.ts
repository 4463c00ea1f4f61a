import { put, type SagaGenerator, select } from "typed-redux-saga";
import { NETWORK_STATUS } from "../../core/constants";
import { INTERFACE_TYPES, InterfaceTypes } from "../../peripherals/interfaceTypes";
import { SETUP_STATUS } from "../../peripherals/printers/connectionStatus";
import { isDiscovering } from "../../peripherals/state/devices";
import * as setup from "../../peripherals/state/printerSetup";
import { push } from "../../router/state";
import { selectConnectivityStatus } from "../../state/syncInfo";
import { connectBeside, connectOver, connectToAll, connectToWifi } from "./connect";
import { beginSetupFlow } from "./marks";
import { getInterfaces, waitForDiscovery } from "./search";

const { USB, WIFI, BT } = INTERFACE_TYPES;

/** The page that shows the progress of the printer's connections. */
const CONFIGURE_ROUTE = "/settings/printerSetup/configure";

/** Begins the set-up of the chosen printer. */
export function* handleStartSetup({
  payload: { printerId, serial },
}: ReturnType<typeof setup.start>): SagaGenerator<void> {
  beginSetupFlow(printerId, serial);
  yield* put(push(CONFIGURE_ROUTE));
  if (yield* select(isDiscovering)) {
    yield* put(setup.updateStatus(SETUP_STATUS.DISCOVERING));
    yield* waitForDiscovery();
  }
  yield* put(setup.updateStatus(SETUP_STATUS.CONNECTING));
  const interfaces = yield* getInterfaces(printerId);
  if (interfaces.includes(USB)) {
    yield* connectOver(USB, printerId);
    // With a USB cable, no other interface is needed.
    for (const key of [WIFI, InterfaceTypes.Ethernet, BT]) yield* put(setup.connectFailed(key));
    return;
  }
  yield* connectToWifi(printerId);
  const isOnWifi = (yield* select(selectConnectivityStatus)) === NETWORK_STATUS.WIFI;
  // A printer that has no network yet is given one first, or people skip that. Either connects the rest.
  if (interfaces.includes(WIFI) || !isOnWifi) yield* connectBeside(() => connectToAll(printerId));
}
