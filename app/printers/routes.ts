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

/** Those that add a printer. */
export const OPEN_ROUTES: readonly string[] = [
  ROUTES.CONFIGURE,
  ROUTES.DISCOVER,
  ROUTES.FAILURE,
  ROUTES.PROGRESS,
  ROUTES.NAME,
  ROUTES.CONFIGURE_WIFI,
  ROUTES.PRINTER_CONNECTED,
  ROUTES.PRINTER_SETUP_FAILED,
];

/** A page of one printer shows only while that printer is there. */
export const editPrinterPageInvariantValidator = ({ printer }: { readonly printer?: unknown }): boolean =>
  Boolean(printer);
