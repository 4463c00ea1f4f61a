import type { Bluetooth } from "./types";

export type * from "./types";

const refuse = () => Promise.reject(new Error("Browsers have no classic Bluetooth"));

export const bluetooth: Bluetooth = {
  isSupported: false,
  getAdapterState: async () => "UNINITIALIZED",
  getDevices: async () => [],
  onAdapterState: () => () => {},
  onDevices: () => () => {},
  discover: async () => {},
  exchange: refuse,
  connect: refuse,
  disconnect: async () => {},
  pair: refuse,
};
