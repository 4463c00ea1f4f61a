import { enumOf } from "../../core/records/enumOf";

/** What a printer's settings show of each way to it. */
export const CONNECTION_STATUS = enumOf(
  "NOT_AVAILABLE",
  "NOT_DISCOVERED",
  "NOT_CONNECTED",
  "NOT_SUPPORTED",
  "CONNECTED",
  "CONNECT",
);
export type ConnectionStatus = keyof typeof CONNECTION_STATUS;

/** How far a way has come while its printer is being set up. */
export const SETUP_STATUS = enumOf(
  "DISCOVERING",
  "CONNECTING",
  "CONNECTED",
  "CONNECT",
  "NOT_CONNECTED",
  "NOT_DISCOVERED",
  "FAILED",
  "SKIPPED",
  "NOT_FOUND",
  "NOT_AVAILABLE",
  "CONFIGURING_PRINTER",
  "PRINTER_RESTARTING",
  "CONNECTED_VIA_ETHERNET",
  "CONNECTED_VIA_WIFI",
  "WIFI_CONFIG_FAILED",
  "INTERFACE_NOT_FOUND_TO_CONFIGURE",
  "WAITING",
  "NOT_SUPPORTED",
  "NOT_PAIRED",
);
export type SetupStatus = keyof typeof SETUP_STATUS;
