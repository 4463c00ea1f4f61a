// The paths of the pages for printers. A page for one printer has its device id as a further segment.

const PORTAL = "/settings/printerSetup";

export const ROUTES = {
  CONFIGURE: `${PORTAL}/configure`,
  /** The connections of a printer that is being added. Those of an existing one are at `PRINTERCONNECTIONS`. */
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

/** The pages for adding a printer. */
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

/** Whether a printer's page can be shown: the printer has to exist. */
export const editPrinterPageInvariantValidator = ({ printer }: { readonly printer?: unknown }): boolean =>
  Boolean(printer);
