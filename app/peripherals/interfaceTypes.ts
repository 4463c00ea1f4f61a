/** The interfaces to devices, in the order in which a send tries them. */
export const INTERFACE_TYPES = { USB: "USB", WIFI: "WiFi", BLE: "BLE", BT: "BT" } as const;
export type InterfaceKey = (typeof INTERFACE_TYPES)[keyof typeof INTERFACE_TYPES];

export const DEFAULT_INTERFACE_ORDER: readonly InterfaceKey[] = Object.values(INTERFACE_TYPES);

export const READABLE_INTERFACE_NAMES: Readonly<Record<InterfaceKey, string>> = {
  USB: "USB",
  WiFi: "WiFi",
  BLE: "BLE",
  BT: "Bluetooth",
};

/** Interfaces over which labels and printer commands can be sent. */
export const PRINTABLE_INTERFACE_NAMES: readonly InterfaceKey[] = [
  INTERFACE_TYPES.USB,
  INTERFACE_TYPES.WIFI,
  INTERFACE_TYPES.BT,
  INTERFACE_TYPES.BLE,
];

/** How a printer is connected. A cable to the network is reached like Wi-Fi, and set up by itself. */
export const InterfaceTypes = {
  USB: INTERFACE_TYPES.USB,
  Ethernet: "ETHERNET",
  Wifi: INTERFACE_TYPES.WIFI,
  Bluetooth: INTERFACE_TYPES.BT,
  BluetoothLowEnergy: INTERFACE_TYPES.BLE,
} as const;
export type InterfaceType = (typeof InterfaceTypes)[keyof typeof InterfaceTypes];

/** The interface that reaches a device with this kind of connection. */
export const getInterfaceKey = (type: InterfaceType): InterfaceKey =>
  type === InterfaceTypes.Ethernet ? INTERFACE_TYPES.WIFI : type;
