// The pages where printers are looked after. What belongs to one printer has its device id as a further segment.

const PORTAL = "/settings/printerSetup";

export const ROUTES = {
  CONFIGURE: `${PORTAL}/configure`,
  /** Of a printer that is being added. `PRINTERCONNECTIONS` is for one that is there. */
  CONNECTION: `${PORTAL}/connection`,
  CONTENT: `${PORTAL}/contentpage`,
  DETAILS: `${PORTAL}/details`,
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

/** On the way to a new printer. */
export const OPEN_ROUTES = [
  ROUTES.CONFIGURE,
  ROUTES.DISCOVER,
  ROUTES.FAILURE,
  ROUTES.PROGRESS,
  ROUTES.NAME,
  ROUTES.CONFIGURE_WIFI,
  ROUTES.PRINTER_CONNECTED,
  ROUTES.PRINTER_SETUP_FAILED,
] as const;

export const DIAGNOSTICS_ROUTE = `${PORTAL}/diagnostics`;

/** A page of a printer is shown while there is one. */
export const editPrinterPageInvariantValidator = ({ printer }: { readonly printer?: unknown }): boolean =>
  Boolean(printer);
