// The pages where printers are looked after. What belongs to one printer has its device id as a further segment.

const PORTAL = "/settings/printerSetup";

export const ROUTES = {
  CONFIGURE: `${PORTAL}/configure`,
  DETAILS: `${PORTAL}/details`,
  DIAGNOSTICS: `${PORTAL}/diagnostics`,
  EDITLABELSIZE: `${PORTAL}/editlabelsize`,
  FAILURE: `${PORTAL}/failure`,
  NAME: `${PORTAL}/name`,
  OPTIONS: `${PORTAL}/options`,
  PRINTERCONNECTIONS: `${PORTAL}/connections`,
  PRINTERNAME: `${PORTAL}/editprintername`,
  PRINTERPAGE: `${PORTAL}/editprinterpage`,
  ROOT: PORTAL,
  ADVANCED_CONFIGURATION: `${PORTAL}/advanced`,
} as const;
