import { enumOf } from "../../core/records/enumOf";

/** Whether labels go out over Bluetooth Low Energy: never, only there, or when nothing else works. */
export const BLE_PRINT_CONFIG = enumOf("DISABLED", "ONLY", "OPTION");
export type BlePrintConfig = keyof typeof BLE_PRINT_CONFIG;

/** The progress of a calibration, in which a printer measures its labels. */
export const CalibrationStatus = enumOf("NOT_STARTED", "STARTED", "DONE", "FAILED");
export type CalibrationStatus = keyof typeof CalibrationStatus;

/** The progress of the search for a printer by a typed address. */
export const DiscoveryByIpStatus = enumOf(
  "NOT_STARTED",
  "STARTED",
  "DONE",
  "FAILED",
  "NOT_FOUND",
  "NOT_SAVED",
  "NOT_UPDATED",
  "INFORMATION_FETCH_FAILED",
);
export type DiscoveryByIpStatus = keyof typeof DiscoveryByIpStatus;

/** Seconds between two checks of a printer's firmware. */
export const FW_CHECK_SECONDS = 600;

// Milliseconds.
export const PRINTER_STATUS_POLL_INTERVAL = 20_000;
export const USB_TIMEOUT = 2000;
export const WIFI_CONNECT_TIMEOUT = 2000;
export const WIFI_DISCOVERY_TIMEOUT = 2000;
export const BT_TIMEOUT = 5000;
export const BLE_TIMEOUT = 5000;

export const USB_CONNECT_ATTEMPTS = 1;
export const WIFI_CONNECT_ATTEMPTS = 2;
export const BT_CONNECT_ATTEMPTS = 1;
export const BLE_CONNECT_ATTEMPTS = 3;
