import type { DeviceInterfaces } from "../deviceManager/interfaces";
import { ble } from "./ble/ble";
import { bluetooth } from "./bluetooth/bluetooth";
import { usb } from "./usb/usb";
import { wifi } from "./wifi/wifi";

/** One line for each way to a device. */
export const interfaces: DeviceInterfaces = { USB: usb, WiFi: wifi, BLE: ble, BT: bluetooth };
