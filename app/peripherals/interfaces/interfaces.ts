import type { DeviceInterfaces } from "../deviceManager/interfaces";

/** One line for each way to a device. */
export const interfaces: DeviceInterfaces = {};
