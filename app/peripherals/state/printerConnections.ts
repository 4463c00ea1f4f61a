/*
 * Works out what to show for each interface of a printer from the device's own record, the state
 * of the interface on this device and the progress of a set-up. An interface that can't be used
 * here is reported first, whatever the other sources say. After that, chosen set-up states go
 * before the plain connection.
 */
import { NETWORK_STATUS } from "../../core/constants";
import type { State } from "../../core/store/state";
import { device as platformDevice } from "../../platform/device";
import { selectConnectivityStatus } from "../../state/syncInfo";
import { STATUS } from "../deviceManager/constants";
import type { ManagedDevice } from "../deviceManager/devices";
import { INTERFACE_TYPES, type InterfaceKey } from "../interfaceTypes";
import type { ConnectionStatus, SetupStatus } from "../printers/connectionStatus";
import { deviceById, interfaceStatus } from "./devices";

/** States of a set-up that are shown in place of the state of the connection, since they say more. */
const TOLD_FROM_SETUP: readonly (SetupStatus | undefined)[] = [
  "NOT_PAIRED",
  "CONNECTING",
  "CONFIGURING_PRINTER",
  "PRINTER_RESTARTING",
  "WIFI_CONFIG_FAILED",
  "INTERFACE_NOT_FOUND_TO_CONFIGURE",
  "NOT_AVAILABLE",
];

type Shown = ConnectionStatus | SetupStatus;

/**
 * An interface in `connected` counts only if it is in `interfaces` as well.
 */
const connectionOf = ({ interfaces, connected }: ManagedDevice, key: InterfaceKey): Shown => {
  if (!interfaces.includes(key)) return "NOT_DISCOVERED";
  return connected.includes(key) ? "CONNECTED" : "NOT_CONNECTED";
};

/** The state of each interface of a printer. Empty for an unknown device. */
export const selectPrinterConnectionStatus = (
  state: State,
  deviceId: string,
): Readonly<Record<InterfaceKey, Shown>> | undefined => {
  const device = deviceById(state, deviceId);
  if (!device) return undefined;
  const { USB, WIFI, BT, BLE } = INTERFACE_TYPES;
  // An interface that was not initialised has no status and so doesn't count as unavailable.
  const isUnavailable = (key: InterfaceKey) => interfaceStatus(state, key) === STATUS.UNAVAILABLE;
  const fromSetup = (key: InterfaceKey) => {
    const status = state.printerSetup.interfaces[key]?.status;
    // A status outside the list, such as CONNECTED, becomes undefined, so that the device's record
    // decides instead.
    return TOLD_FROM_SETUP.includes(status) ? status : undefined;
  };
  const overWifi = (): Shown => {
    const isOnWifi = selectConnectivityStatus(state) === NETWORK_STATUS.WIFI;
    if (isUnavailable(WIFI) || !isOnWifi) return "NOT_AVAILABLE";
    const own = connectionOf(device, WIFI);
    // Over Wi-Fi, progress is shown only for a printer that was discovered there. Bluetooth shows
    // it even before discovery.
    return own === "NOT_DISCOVERED" ? own : (fromSetup(WIFI) ?? own);
  };
  // Combines both kinds of Bluetooth, which share one radio.
  const overBluetooth = (key: InterfaceKey): Shown =>
    isUnavailable(BLE) ? "NOT_AVAILABLE" : (fromSetup(key) ?? connectionOf(device, key));
  const withoutUsb = platformDevice.info.platform === "ios" ? "NOT_SUPPORTED" : "NOT_AVAILABLE";
  return {
    USB: isUnavailable(USB) ? withoutUsb : connectionOf(device, USB),
    WiFi: overWifi(),
    BT: overBluetooth(BT),
    BLE: overBluetooth(BLE),
  };
};
