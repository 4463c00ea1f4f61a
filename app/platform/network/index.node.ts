import { createListeners } from "../listeners";
import type { Network, NetworkState, NetworkType } from "./types";

export type * from "./types";

const changes = createListeners<NetworkState>();
let state: NetworkState = { type: "wifi" };
let wifiName: string | null = null;

export const network: Network = {
  current: async () => state,
  subscribe(listener) {
    const end = changes.add(listener);
    let listening = true;
    queueMicrotask(() => listening && listener(state));
    return () => {
      listening = false;
      end();
    };
  },
  ipAddress: async () => (state.type === "none" ? null : "127.0.0.1"),
  wifiName: async () => wifiName,
  isLocalNetworkAllowed: null,
};

/** The network switch of tests. */
export const testNetwork = {
  set(type: NetworkType): void {
    state = { type };
    changes.tell(state);
  },
  setWifiName(name: string | null): void {
    wifiName = name;
  },
};
