import type { BarcodeFormat } from "../platform/camera/types";

/** Shown where there is no value. */
export const NO_READING_VALUE = "--";
export const PERCENTAGE = "%";
export const TEMPERATURE_UNIT_SYMBOLS = { CELSIUS: "°C", FAHRENHEIT: "°F" } as const;
/** The scale that the company prefers. */
export type TemperatureScale = keyof typeof TEMPERATURE_UNIT_SYMBOLS;

/** Seconds after which open screens ask the server again, since it doesn't report changes of sensors. */
export const POLLING_INTERVAL_SECONDS = 180;

/** Names in the log for how long each screen took to load. */
export const LOG_INDICES = {
  DASHBOARD: "SENSORS_DASHBOARD_LOADED",
  SENSOR_DETAILS: "SENSOR_DETAILS_LOADED",
  SENSOR_DETAILS_GRAPH: "SENSOR_GRAPH_LOADED",
  GATEWAY_DETAILS: "GATEWAY_DETAILS_LOADED",
  ALERTS_HISTORY: "ALERTS_HISTORY_LOADED",
} as const;

/** How many letters of a gateway's name fit into a title. */
export const DEFAULT_STRING_LIMIT = 40;
export const HUB_NAME_LIMIT_MOBILE = 20;

/** The kinds of codes on the labels of sensors and gateways. */
export const SUPPORTED_SENSOR_BARCODES = {
  /** In a CODE_128 the id comes last; see `sensorLabel.ts`. */
  LORAWAN: ["QR_CODE", "DATA_MATRIX", "CODE_128"],
  BLUETOOTH: ["CODE_39", "CODE_93"],
  EMERSON: ["CODE_128"],
} as const satisfies Readonly<Record<string, readonly BarcodeFormat[]>>;
