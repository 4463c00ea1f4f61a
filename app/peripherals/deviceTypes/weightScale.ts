import { SERIAL_ADAPTER_MANUFACTURER } from "../../platform/serial/adapter";
import type { DeviceType } from "./DeviceType";

/** Scales are plugged in through an adapter. Its maker is all by which they can be known. */
const SERIAL_ADAPTER_MANUFACTURERS: readonly string[] = [SERIAL_ADAPTER_MANUFACTURER];

export const weightScale: DeviceType = {
  resolver: ({ manufacturer, serial }) =>
    SERIAL_ADAPTER_MANUFACTURERS.includes(manufacturer ?? "") ? (serial ?? undefined) : undefined,
};
