import type { DeviceType } from "./DeviceType";

/** Scales are plugged in through an adapter, which is all that can be told of them. The blank at the end is the maker's. */
const SERIAL_ADAPTER_MANUFACTURERS: readonly string[] = ["Prolific Technology Inc. "];

export const weightScale: DeviceType = {
  resolver: ({ manufacturer, serial }) =>
    SERIAL_ADAPTER_MANUFACTURERS.includes(manufacturer ?? "") ? (serial ?? undefined) : undefined,
};
