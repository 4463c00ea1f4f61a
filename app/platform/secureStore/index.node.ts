import { createTextStore } from "../textStore";
import type { SecureStore } from "./types";

export type * from "./types";

/** Node runs tests and measurements, never a person's device: its items lie in the clear. */
const store = createTextStore("secureStore");
const SEPARATOR = "\n";
const nameOf = (service: string, key: string) => service + SEPARATOR + key;

export const secureStore: SecureStore = {
  get: async (key, { keychainService }) => store.read()[nameOf(keychainService, key)] ?? null,
  set: async (key, value, { keychainService }) =>
    store.write({ ...store.read(), [nameOf(keychainService, key)]: value }),
  async remove(key, { keychainService }) {
    const { [nameOf(keychainService, key)]: _removed, ...others } = store.read();
    store.write(others);
  },
  async getAll({ keychainService: service }) {
    const start = service + SEPARATOR;
    const items = Object.entries(store.read()).filter(([name]) => name.startsWith(start));
    return [items.map(([name, value]) => ({ service, key: name.slice(start.length), value }))];
  },
};
