// The pages where printers are looked after. What belongs to one printer has its device id as a further segment.

const PORTAL = "/settings/printerSetup";

export const ROUTES = {
  CONFIGURE: `${PORTAL}/configure`,
  /** Of a printer that is being added. `PRINTERCONNECTIONS` is for one that is there. */
  CONNECTION: `${PORTAL}/connection`,
  CONTENT: `${PORTAL}/contentpage`,
  DETAILS: `${PORTAL}/details`,
  DIAGNOSTICS: `${PORTAL}/diagnostics`,
  DISCOVER: `${PORTAL}/discover`,
  EDITLABELSIZE: `${PORTAL}/editlabelsize`,
  FAILURE: `${PORTAL}/failure`,
  NAME: `${PORTAL}/name`,
  OPTIONS: `${PORTAL}/options`,
  PRINTERCONNECTIONS: `${PORTAL}/connections`,
  PRINTERNAME: `${PORTAL}/editprintername`,
  PRINTERPAGE: `${PORTAL}/editprinterpage`,
  PROGRESS: `${PORTAL}/progress`,
  ROOT: PORTAL,
  PRINTER_PATH: PORTAL,
  PRINTER_CONNECTED: `${PORTAL}/printerConnected`,
  CONFIGURE_WIFI: `${PORTAL}/configureWifi`,
  PRINTER_SETUP_FAILED: `${PORTAL}/printerSetupFailed`,
  ADVANCED_CONFIGURATION: `${PORTAL}/advanced`,
} as const;
