// The paths of the wizard's steps, within its pop-up. A printer is named by its device id.

export const WIZARD_ROOT = "/setup";

export const WIZARD_PATHS = {
  PRINTER_DISCOVERY: "/setup/printer/discovery",
  MANUAL_DISCOVERY_FORM: "/setup/printer/discovery/form",
  MANUAL_DISCOVERY_CONNECTION: "/setup/printer/ip/discovery/connect",
  INTERFACES_SELECTOR: "/setup/printer/:printerId/interfaces/selector",
  WIFI_SETUP: "/setup/:printerId/wifi",
  WIFI_CONNECT: "/setup/:printerId/wifi/connect",
  BLUETOOTH_CONNECT: "/setup/:printerId/bluetooth/connect",
  PRINTER_CALIBRATION: "/setup/:printerId/calibration",
  CALIBRATION_TRANSITION: "/setup/:printerId/calibration/transition",
} as const;

export const getStepPath = (step: keyof typeof WIZARD_PATHS, printerId: string): string =>
  WIZARD_PATHS[step].replace(":printerId", encodeURIComponent(printerId));
