import { hubUuid } from "../platform/bluetoothLowEnergy/kinds";
import { toGlobalId } from "./globalId";

// What printers, labels, probes and sensor gateways agree on with this application and with each other.

/** Dots per inch of a printer that does not tell. */
export const DEFAULT_PRINT_DPI = 203;
/** Inches per second. */
export const DEFAULT_PRINT_SPEED = 4;
/** Inches, on each side of a label. */
export const DEFAULT_PRINTER_PADDING_PCT = 0.05;

/** The firmware that people are offered. */
export const LATEST_PRINTER_FIRMWARE = "V93.21.26Z";
declare const __PRINTER_FIRMWARE_SERVER__: string | undefined;
/** From where printers fetch their firmware. A deployment names its own. */
export const PRINTER_FIRMWARE_SERVER =
  typeof __PRINTER_FIRMWARE_SERVER__ === "string" ? __PRINTER_FIRMWARE_SERVER__ : "printers.kevra.example";
/** After so long an update that has not ended counts as failed. */
export const PRINTER_FIRMWARE_TIMEOUT_SECONDS = 1800;

/** No size of paper: marks labels that take whatever the printer holds. */
export const UTILITY_LABELS_SIZE = -1;

const fixedLabel = (number: number): string => toGlobalId("Label", String(number).padStart(32, "0"));

export const ALLERGY_LABEL_ID = fixedLabel(1);
export const USE_FIRST_LABEL_ID = fixedLabel(2);
export const DATE_UTILITY_ID = fixedLabel(3);
export const CUSTOM_LABEL_ID = fixedLabel(4);
/** The labels that every location has. */
export const UTILITY_LABEL_IDS: readonly string[] = [
  ALLERGY_LABEL_ID,
  USE_FIRST_LABEL_ID,
  DATE_UTILITY_ID,
  CUSTOM_LABEL_ID,
];
export const QR_CODE_ID = fixedLabel(5);
export const QR_CODE_TEMPLATE_ID = fixedLabel(6);

/** What can be read from a probe, or told to it. */
export const PROBE_INTERACTION_TYPES = {
  TEMPERATURE: "TEMPERATURE",
  TEMPERATURE_LOCK: "TEMPERATURE_LOCK",
  TPM: "TPM",
  SERIAL: "SERIAL",
  FLAG: "FLAG",
  BUTTON_PRESS: "BUTTON_PRESS",
} as const;

/** Gateways that wait to be set up are found by this service. */
export const SENSOR_HUB_ADVERTISEMENT_UUID = hubUuid(1);
/** Holds the characteristics below. */
export const SENSOR_HUB_SERVICE_UUID = hubUuid(2);
export const DOMAIN_CHARACTERISTIC_UUID = hubUuid(3);
export const SSID_CHARACTERISTIC_UUID = hubUuid(4);
export const PASSWORD_CHARACTERISTIC_UUID = hubUuid(5);
export const TOKEN_CHARACTERISTIC_UUID = hubUuid(6);
export const APPLY_CHARACTERISTIC_UUID = hubUuid(7);
export const CONNECT_WIFI_CHARACTERISTIC_UUID = hubUuid(8);
export const CONNECT_KEVRA_CHARACTERISTIC_UUID = hubUuid(9);
export const WIFI_CHARACTERISTIC_UUID = hubUuid(10);
/** Only of gateways that the server knows by their serial number. */
export const SERIAL_NUMBER_CHARACTERISTIC_UUID = hubUuid(11);

// Why a gateway could not be set up. People read these numbers to our support.
export const HUB_ERROR_FIND = 1;
export const HUB_ERROR_CONNECT_WIFI = 2;
export const HUB_ERROR_SELECT = 3;
export const HUB_ERROR_DOMAIN_WRITE = 4;
export const HUB_ERROR_NETWORK_WRITE = 5;
export const HUB_ERROR_PASSWORD_WRITE = 6;
export const HUB_ERROR_TOKEN_WRITE = 7;
export const HUB_ERROR_APPLY_WRITE = 8;
export const HUB_ERROR_DISCONNECTED = 9;
export const HUB_ERROR_SAVE_RECORD = 10;
export const HUB_ERROR_MISSING_HUB_INFO = 11;
