import type { DeviceDescription } from "./devices";

// What an interface tells of its search. These travel in the search's own channel and never reach the store.

export const discoveryStarted = () => ({ type: "DISCOVERY_STARTED" }) as const;
export const discoveryEnded = () => ({ type: "DISCOVERY_ENDED" }) as const;
export const deviceDiscovered = (payload: DeviceDescription) =>
  ({ type: "DEVICE_DISCOVERED", payload }) as const;

export type DiscoveryEvent = ReturnType<
  typeof discoveryStarted | typeof discoveryEnded | typeof deviceDiscovered
>;
