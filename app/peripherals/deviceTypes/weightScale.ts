import { SERIAL_ADAPTER_MANUFACTURER } from "../../platform/serial/adapter";
import type { DeviceType } from "./DeviceType";

/** Scales are plugged in through a serial adapter, and can only be recognised by its maker. */
const SERIAL_ADAPTER_MANUFACTURERS: readonly string[] = [SERIAL_ADAPTER_MANUFACTURER];

export const weightScale: DeviceType = {
  resolver: ({ manufacturer, serial }) =>
    SERIAL_ADAPTER_MANUFACTURERS.includes(manufacturer ?? "") ? (serial ?? undefined) : undefined,
};
