import type { Network, NetworkState } from "./types";

export type * from "./types";

/** `navigator.connection`, which not every browser has and no type declaration. */
interface Line extends EventTarget {
  readonly type?: string;
}

const line = (navigator as Navigator & { readonly connection?: Line }).connection;

const read = (): NetworkState => {
  if (!navigator.onLine || line?.type === "none") return { type: "none" };
  return { type: line?.type === "cellular" ? "cellular" : "wifi" };
};

export const network: Network = {
  current: async () => read(),
  subscribe(listener) {
    let last: string | undefined;
    const ending = new AbortController();
    const report = () => {
      const state = read();
      if (ending.signal.aborted || state.type === last) return;
      last = state.type;
      listener(state);
    };
    window.addEventListener("online", report, ending);
    window.addEventListener("offline", report, ending);
    line?.addEventListener("change", report, ending);
    queueMicrotask(report);
    return () => ending.abort();
  },
  ipAddress: async () => null,
  wifiName: async () => null,
  isLocalNetworkAllowed: null,
};
