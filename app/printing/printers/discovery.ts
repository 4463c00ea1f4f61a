import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import type { State } from "../../core/store/state";
import { STATUS } from "../../peripherals/deviceManager/constants";
import { getWifiDiscoveryAttempts } from "../../peripherals/interfaces/wifi/discovery";
import { INTERFACE_TYPES, type InterfaceKey } from "../../peripherals/interfaceTypes";
import {
  BLE_TIMEOUT,
  BT_TIMEOUT,
  USB_TIMEOUT,
  WIFI_DISCOVERY_TIMEOUT,
} from "../../peripherals/printers/constants";
import { getConfiguredDevicesWithInterface } from "../../peripherals/state/configuredPrinters";
import { startDiscovery } from "../../peripherals/state/deviceManager";
import {
  interfaceStatus,
  isInterfaceDiscovering,
  isInterfaceInitialized,
} from "../../peripherals/state/devices";

// Has the device manager search for printers. The results go into the store.

const { USB, WIFI, BT, BLE } = INTERFACE_TYPES;

/** Milliseconds. */
const TIMEOUTS: Readonly<Record<InterfaceKey, number>> = {
  USB: USB_TIMEOUT,
  WiFi: WIFI_DISCOVERY_TIMEOUT,
  BT: BT_TIMEOUT,
  BLE: BLE_TIMEOUT,
};
/** Milliseconds between two searches, in which other tasks can use the radio. */
const PAUSE_BETWEEN_SEARCHES = 2000;

/** Begins a search, unless one is running on this interface. Gives whether it has begun. */
function* checkAndRunDiscovery(key: InterfaceKey, timeout: number = TIMEOUTS[key]): SagaGenerator<boolean> {
  if (yield* select(isInterfaceDiscovering, key)) return false;
  if (key === WIFI) {
    const wifiAttempts = yield* call(getWifiDiscoveryAttempts);
    yield* put(startDiscovery(timeout, [WIFI], false, { wifiAttempts }));
  } else yield* put(startDiscovery(timeout, [key]));
  return true;
}

/** Returns when the time of all searches that it began is over. */
export function* discoverDevice(keys: readonly InterfaceKey[]): SagaGenerator<void> {
  let total = 0;
  for (const key of keys) {
    const status = yield* select(interfaceStatus, key);
    const canSearch = status !== undefined && status !== STATUS.UNAVAILABLE;
    if (canSearch && (yield* checkAndRunDiscovery(key))) total += TIMEOUTS[key];
  }
  if (total > 0) yield* call(pause, total);
}

/**
 * Searches on an interface only if a printer could be found there, unless it is forced. Bluetooth LE is always
 * searched.
 */
export function* startInterfaceDiscovery(key: InterfaceKey, force = false): SagaGenerator<void> {
  if (!(yield* select(isInterfaceInitialized, key))) return;
  const isForced = key === BLE || (key === USB && force);
  const isWorthIt = isForced || (yield* select(getConfiguredDevicesWithInterface, key)).length > 0;
  if (isWorthIt) yield* checkAndRunDiscovery(key);
}

const selectIsSearching = ({ printers }: State): boolean => printers.autoPrinterDiscoveryEnabled;

/** Searches on all interfaces in turn while somebody wants to add a printer. */
export function* handleStartDiscovery(): SagaGenerator<void> {
  while (yield* select(selectIsSearching)) {
    yield* discoverDevice([USB, WIFI, BLE, BT]);
    yield* call(pause, PAUSE_BETWEEN_SEARCHES);
  }
}
