import { createTextStore } from "../textStore";
import type { KeyValue } from "./types";

export type * from "./types";

const store = createTextStore("keyValue");

export const keyValue: KeyValue = {
  get: async (key) => store.read()[key] ?? null,
  set: async (key, value) => store.write({ ...store.read(), [key]: value }),
  async remove(key) {
    const { [key]: _removed, ...others } = store.read();
    store.write(others);
  },
  allKeys: async () => Object.keys(store.read()),
  clear: async () => store.write({}),
};
