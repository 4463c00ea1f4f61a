import type { BarcodeFormat } from "../platform/camera/types";

/** Stands where there is no value. */
export const NO_READING_VALUE = "--";
export const PERCENTAGE = "%";
export const TEMPERATURE_UNIT_SYMBOLS = { CELSIUS: "°C", FAHRENHEIT: "°F" } as const;
/** As the company prefers it. */
export type TemperatureScale = keyof typeof TEMPERATURE_UNIT_SYMBOLS;

/** Nobody reports what changes about sensors, so screens that stay open ask again. */
export const POLLING_INTERVAL_SECONDS = 180;

/** Under these names the log has how long each screen took to load. */
export const LOG_INDICES = {
  DASHBOARD: "SENSORS_DASHBOARD_LOADED",
  SENSOR_DETAILS: "SENSOR_DETAILS_LOADED",
  SENSOR_DETAILS_GRAPH: "SENSOR_GRAPH_LOADED",
  GATEWAY_DETAILS: "GATEWAY_DETAILS_LOADED",
  ALERTS_HISTORY: "ALERTS_HISTORY_LOADED",
} as const;

/** Letters of a gateway's name that a title has room for. */
export const DEFAULT_STRING_LIMIT = 40;
export const HUB_NAME_LIMIT_MOBILE = 20;

/** What the labels of sensors and gateways are printed in. */
export const SUPPORTED_SENSOR_BARCODES = {
  /** In the third one the id stands last. */
  LORAWAN: ["QR_CODE", "DATA_MATRIX", "CODE_128"],
  BLUETOOTH: ["CODE_39", "CODE_93"],
  EMERSON: ["CODE_128"],
} as const satisfies Readonly<Record<string, readonly BarcodeFormat[]>>;
