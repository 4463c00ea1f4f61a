import { createAction } from "@reduxjs/toolkit";
import type { DeviceTypeKey } from "../../peripherals/deviceTypes/names";
import type { InterfaceKey } from "../../peripherals/interfaceTypes";
import type { TestLabelName } from "../usbLabels/testLabels";

// What the tools ask of devices. The developer task carries it out.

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
  /** One of those that the device type lists. */
  readonly sagaName: string;
  /** What it wants to know beside the device's id. */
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
