import { createAction } from "@reduxjs/toolkit";
import type { DeviceTypeKey } from "../../peripherals/deviceTypes/names";
import type { InterfaceKey } from "../../peripherals/interfaceTypes";
import type { TestLabelName } from "../usbLabels/testLabels";

// Requests of the tools to devices. `tasks/developer` carries them out.

/** Milliseconds for all interfaces together. */
const DISCOVERY_TIMEOUT = 10_000;

export const initialize = createAction<readonly InterfaceKey[]>("DEV_INITIALIZE");

export const startDiscovery = createAction(
  "DEV_START_DISCOVERY",
  (interfaces: readonly InterfaceKey[], timeout = DISCOVERY_TIMEOUT) => ({
    payload: { interfaces, timeout },
  }),
);

export interface RoutineRequest {
  readonly deviceId: string;
  readonly deviceType: DeviceTypeKey;
  /** The name of a routine that the device type lists. */
  readonly sagaName: string;
  /** Arguments after the device's id. */
  readonly args: readonly unknown[];
}

export const connectDevice = createAction(
  "DEV_CONNECT_DEVICE",
  (
    deviceId: string,
    deviceType: DeviceTypeKey,
    sagaName: string,
    args: readonly unknown[] = [],
  ): { payload: RoutineRequest } => ({ payload: { deviceId, deviceType, sagaName, args } }),
);

export const printTestLabel = createAction<TestLabelName>("USB_DEV_ACTION");
