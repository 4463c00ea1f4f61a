import type { DeviceDescription } from "./devices";

// Events of an interface's search. They go through the search's own channel and never reach the store.

export const discoveryStarted = () => ({ type: "DISCOVERY_STARTED" }) as const;
export const discoveryEnded = () => ({ type: "DISCOVERY_ENDED" }) as const;
export const deviceDiscovered = (payload: DeviceDescription) =>
  ({ type: "DEVICE_DISCOVERED", payload }) as const;

export type DiscoveryEvent = ReturnType<
  typeof discoveryStarted | typeof discoveryEnded | typeof deviceDiscovered
>;
