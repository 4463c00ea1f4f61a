/** How a printer is connected, as stored with it. */
export const InterfaceTypes = {
  USB: "USB",
  Ethernet: "Ethernet",
  Wifi: "WiFi",
  Bluetooth: "BT",
  BluetoothLowEnergy: "BLE",
} as const;
/**
 * Made of the values, not the keys: "WiFi" and "BT" belong to it, "Wifi" and "Bluetooth" don't.
 */
export type InterfaceType = (typeof InterfaceTypes)[keyof typeof InterfaceTypes];

/** The ways over which labels travel. */
export const PRINTER_INTERFACE_TYPES = {
  USB: InterfaceTypes.USB,
  WIFI: InterfaceTypes.Wifi,
  BT: InterfaceTypes.Bluetooth,
  BLE: InterfaceTypes.BluetoothLowEnergy,
} as const;

/**
 * `as const` keeps each value a literal; as plain strings they would not fit the type below.
 */
export const PrinterStatus = {
  UNKNOWN: "UNKNOWN",
  READY: "READY",
  PRINTER_PAUSED: "PRINTER_PAUSED",
  PRINTER_BUFFER_FULL: "PRINTER_BUFFER_FULL",
  PARTIAL_FORMAT: "PARTIAL_FORMAT",
  PRINTER_LID_OPEN: "PRINTER_LID_OPEN",
  PAPER_OUT: "PAPER_OUT",
  CONNECTION_ERROR: "CONNECTION_ERROR",
  UPDATING_FIRMWARE: "UPDATING_FIRMWARE",
  REBOOTING: "REBOOTING",
  RIBBON_OUT: "RIBBON_OUT",
  OVER_TEMPERATURE: "OVER_TEMPERATURE",
  UNDER_TEMPERATURE: "UNDER_TEMPERATURE",
} as const;
/**
 * Taken from the keys, which works only while each value above repeats its key.
 */
export type PrinterStatus = keyof typeof PrinterStatus;
