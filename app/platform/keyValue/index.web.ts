import { createIndexedStore } from "../indexedStore.web";
import type { KeyValue } from "./types";

export type * from "./types";

// Not localStorage: Chromium writes that to disk seconds later, and a browser killed meanwhile would lose it.
const store = createIndexedStore<string>("kevra-key-value");

export const keyValue: KeyValue = {
  get: async (key) => (await store.get(key)) ?? null,
  set: store.set,
  remove: store.remove,
  allKeys: store.keys,
  clear: store.clear,
};
