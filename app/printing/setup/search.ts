import type { Action } from "redux";
import {
  actionChannel,
  call,
  join,
  put,
  race,
  type SagaGenerator,
  select,
  spawn,
  take,
} from "typed-redux-saga";
import { logLabels } from "../../core/logging";
import { STATUS, type Status } from "../../peripherals/deviceManager/constants";
import { startDiscovery } from "../../peripherals/deviceManager/discovery";
import { DEVICE_TYPES } from "../../peripherals/deviceTypes/names";
import { getWifiDiscoveryAttempts } from "../../peripherals/interfaces/wifi/discovery";
import {
  DEFAULT_INTERFACE_ORDER,
  INTERFACE_TYPES,
  type InterfaceKey,
  InterfaceTypes,
} from "../../peripherals/interfaceTypes";
import { SETUP_STATUS, type SetupStatus } from "../../peripherals/printers/connectionStatus";
import {
  addDevice,
  discoveryFinished,
  interfaceDiscoveryFinished,
  interfaceDiscoveryStarted,
  startDiscovery as startDiscoveryAction,
  updateDevice,
  updateInterfaces,
} from "../../peripherals/state/deviceManager";
import {
  devicesByTypeId,
  interfaceExcludingStatus,
  interfacesByDeviceId,
  interfaceStatus,
  isDiscovering,
  isDiscoveringStatus,
} from "../../peripherals/state/devices";
import { type refreshPrinters, updateInterfaceStatus } from "../../peripherals/state/printerSetup";

const { USB, WIFI, BT, BLE } = INTERFACE_TYPES;

/** Milliseconds, for each interface. */
const DISCOVERY_TIME = 5000;

/** The interfaces of a printer. Empty for an unknown printer. */
export function* getInterfaces(printerId: string): SagaGenerator<readonly InterfaceKey[]> {
  return (yield* select(interfacesByDeviceId, printerId)) ?? [];
}

/**
 * Waits until the search finds the printer anew. Earlier results don't count, since it may have another address by now.
 */
const waitForAnswer = (printerId: string, key: InterfaceKey) =>
  take((action: Action) => {
    if (addDevice.match(action) || updateInterfaces.match(action))
      return action.payload.id === printerId && action.payload.interfaces.includes(key);
    if (!updateDevice.match(action)) return false;
    const { id, device } = action.payload;
    return id === printerId && Boolean(device.interfaces?.includes(key));
  });

interface Search {
  /** Milliseconds. */
  readonly time?: number;
  readonly passes?: number;
}

/** Looks for a printer on one interface until it answers. Gives whether it has this interface in the end. */
export function* searchFor(
  printerId: string,
  key: InterfaceKey,
  { time: timeout = DISCOVERY_TIME, passes = 1 }: Search = {},
): SagaGenerator<boolean> {
  const request = { timeout, interfaces: [key], useExisting: false, config: { wifiAttempts: passes } };
  for (let pass = 1; pass <= passes; pass += 1) {
    // Spawned, so that the search goes on to its end: others may wait for it too.
    const search = yield* spawn(startDiscovery, request);
    const { answer } = yield* race({ answer: waitForAnswer(printerId, key), isOver: join(search) });
    if (answer) break;
  }
  return (yield* getInterfaces(printerId)).includes(key);
}

const getConnectionStatus = (status?: Status): SetupStatus => {
  if (isDiscoveringStatus(status)) return SETUP_STATUS.DISCOVERING;
  return status === undefined || status === STATUS.UNAVAILABLE
    ? SETUP_STATUS.NOT_AVAILABLE
    : SETUP_STATUS.WAITING;
};

/** A cable to the network is found like Wi-Fi. */
function* showStatus(key: InterfaceKey, status: SetupStatus): SagaGenerator<void> {
  if (key === WIFI) yield* put(updateInterfaceStatus(InterfaceTypes.Ethernet, status));
  yield* put(updateInterfaceStatus(key, status));
}

/** Waits for the end of the running search. */
export function* waitForDiscovery(): SagaGenerator<void> {
  const news = yield* actionChannel([
    interfaceDiscoveryStarted,
    interfaceDiscoveryFinished,
    discoveryFinished,
  ]);
  try {
    for (const key of DEFAULT_INTERFACE_ORDER)
      yield* showStatus(key, getConnectionStatus(yield* select(interfaceStatus, key)));
    for (;;) {
      const action = yield* take(news);
      if (discoveryFinished.match(action)) return;
      if (interfaceDiscoveryStarted.match(action))
        yield* showStatus(action.payload, SETUP_STATUS.DISCOVERING);
      if (interfaceDiscoveryFinished.match(action)) yield* showStatus(action.payload, SETUP_STATUS.WAITING);
    }
  } finally {
    news.close();
  }
}

/**
 * Searches anew for printers that aren't set up. First forgets where they were found, so that printers that are gone
 * leave the list. Only those at a USB or Bluetooth connection stay there.
 */
export function* handleRefreshPrinters({
  payload: { mode },
}: ReturnType<typeof refreshPrinters>): SagaGenerator<void> {
  const isSearching = yield* select(isDiscovering);
  logLabels("refreshPrinters start", { isDiscovering: isSearching, mode });
  if (isSearching) return;
  for (const { id, configuredPrinter, interfaces, connected } of yield* select(
    devicesByTypeId,
    DEVICE_TYPES.ZEBRA,
  )) {
    if (configuredPrinter) continue;
    const isThere =
      interfaces.includes(USB) || connected.some((key) => [USB, BT, BLE].includes(key as never));
    const keep = (keys: readonly InterfaceKey[]) => (isThere ? keys.filter((key) => key !== WIFI) : []);
    yield* put(updateDevice(id, { interfaces: keep(interfaces), connected: keep(connected) }));
  }
  const wifiAttempts = yield* call(getWifiDiscoveryAttempts);
  const keys = yield* select(interfaceExcludingStatus, STATUS.UNAVAILABLE);
  yield* put(startDiscoveryAction(keys.length * DISCOVERY_TIME, keys, false, { wifiAttempts }));
}
