import { SERIAL_ADAPTER_MANUFACTURER } from "../../platform/serial/adapter";
import type { DeviceType } from "./DeviceType";

/**
 * Scales are plugged in through a serial adapter, and can only be recognised by its maker. Some adapters give the name with a
 * blank at its end.
 */
export const weightScale: DeviceType = {
  resolver: ({ manufacturer, serial }) =>
    manufacturer?.trim() === SERIAL_ADAPTER_MANUFACTURER ? (serial ?? undefined) : undefined,
};
