import type { DeviceInterfaces } from "../deviceManager/interfaces";
import { wifi } from "./wifi/wifi";

/** One line for each way to a device. */
export const interfaces: DeviceInterfaces = { WiFi: wifi };
