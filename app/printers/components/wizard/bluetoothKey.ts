import { INTERFACE_TYPES, type InterfaceKey } from "../../../peripherals/interfaceTypes";
import { device } from "../../../platform/device";

/** Only Android reaches printers over classic Bluetooth by itself. */
export const getBluetoothKey = (): InterfaceKey =>
  device.info.platform === "android" ? INTERFACE_TYPES.BT : INTERFACE_TYPES.BLE;
