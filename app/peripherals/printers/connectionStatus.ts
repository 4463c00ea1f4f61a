import { enumOf } from "../../core/records/enumOf";

/** The state of each interface of a printer, as its settings show it. */
export const CONNECTION_STATUS = enumOf(
  "NOT_AVAILABLE",
  "NOT_DISCOVERED",
  "NOT_CONNECTED",
  "NOT_SUPPORTED",
  "CONNECTED",
  "CONNECT",
);
export type ConnectionStatus = keyof typeof CONNECTION_STATUS;

/** The progress of one interface while its printer is being set up. */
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
