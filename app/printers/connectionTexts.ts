/*
 * Holds the names and icons of the printer interfaces and turns their states into short texts, and
 * into whether something is going on and whether another try makes sense. canRetry builds on
 * isBusy and on the final states; other states may be tried again, so a status added to the types
 * can be retried unless it is put in one of the lists.
 */
import type { IconName } from "../components";
import { t } from "../core/translator";
import { type InterfaceType, InterfaceTypes } from "../peripherals/interfaceTypes";
import type { ConnectionStatus, SetupStatus } from "../peripherals/printers/connectionStatus";

// Texts about the interfaces of a printer and their states.

export interface ConnectionDef {
  readonly key: InterfaceType;
  readonly name: string;
  readonly icon: IconName;
}

/**
 * The satisfies check demands an entry for each interface type, while as const keeps the exact
 * keys and icon names.
 */
export const connectionDefs = {
  WiFi: { key: InterfaceTypes.Wifi, name: "Wi-Fi", icon: "wifi" },
  USB: { key: InterfaceTypes.USB, name: "USB", icon: "usb" },
  ETHERNET: { key: InterfaceTypes.Ethernet, name: "Ethernet", icon: "ethernet" },
  BT: { key: InterfaceTypes.Bluetooth, name: "Bluetooth", icon: "bluetooth" },
  BLE: { key: InterfaceTypes.BluetoothLowEnergy, name: "Bluetooth LE", icon: "bluetooth" },
} as const satisfies Readonly<Record<InterfaceType, ConnectionDef>>;

export const recommendedConnectionDefs: readonly ConnectionDef[] = [
  connectionDefs.WiFi,
  connectionDefs.USB,
  connectionDefs.ETHERNET,
];
/**
 * Bluetooth LE stands neither here nor among the recommended ones.
 */
export const backupConnectionDefs: readonly ConnectionDef[] = [connectionDefs.BT];

export type AnyConnectionStatus = ConnectionStatus | SetupStatus;

/** States in which something is still going on. */
const BUSY: readonly (AnyConnectionStatus | undefined)[] = [
  "DISCOVERING",
  "CONNECTING",
  "CONFIGURING_PRINTER",
  "PRINTER_RESTARTING",
];
/**
 * An undefined status counts as idle; the list admits undefined in its type so that it can be
 * looked up.
 */
export const isBusy = (status?: AnyConnectionStatus): boolean => BUSY.includes(status);

/** States after which trying again is of no use: it is connected, or this device lacks the interface. */
const FINAL: readonly (AnyConnectionStatus | undefined)[] = [
  "CONNECTED",
  "CONNECTED_VIA_ETHERNET",
  "CONNECTED_VIA_WIFI",
  "NOT_SUPPORTED",
];

interface Way {
  readonly key: InterfaceType;
  readonly status?: AnyConnectionStatus;
}

/** Whether to offer another try. Not for a missing network cable, which people have to plug in. */
export const canRetry = ({ key, status }: Way): boolean => {
  const lacksCable = key === InterfaceTypes.Ethernet && status === "NOT_AVAILABLE";
  // NOT_AVAILABLE is refused for Ethernet but allowed for Bluetooth, SKIPPED and FAILED are
  // allowed for both, and without a status there is nothing to repeat.
  return status !== undefined && !lacksCable && !isBusy(status) && !FINAL.includes(status);
};

/**
 * There is no default, so with strict null checks the compiler reports a status that has no text
 * here.
 */
export const getConnectionText = (status: AnyConnectionStatus): string => {
  switch (status) {
    case "DISCOVERING":
      return t("Looking for it");
    case "CONNECTING":
      return t("Connecting");
    case "CONFIGURING_PRINTER":
      return t("Sharing the network");
    case "PRINTER_RESTARTING":
      return t("Printer restarts");
    case "CONNECTED":
    case "CONNECTED_VIA_ETHERNET":
    case "CONNECTED_VIA_WIFI":
      return t("Connected");
    case "NOT_SUPPORTED":
    case "NOT_AVAILABLE":
      return t("Not available");
    case "SKIPPED":
      return t("Skipped");
    case "NOT_PAIRED":
      return t("Not paired");
    case "NOT_FOUND":
    case "NOT_DISCOVERED":
      return t("Not found");
    case "WIFI_CONFIG_FAILED":
      return t("The printer did not take the network");
    case "INTERFACE_NOT_FOUND_TO_CONFIGURE":
      return t("Needs a USB cable or Bluetooth first");
    case "FAILED":
      return t("Did not work");
    case "CONNECT":
    case "WAITING":
    case "NOT_CONNECTED":
      return t("Not connected");
  }
};
