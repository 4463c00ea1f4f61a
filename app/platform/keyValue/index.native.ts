import { SQLiteStorage } from "expo-sqlite/kv-store";
import type { KeyValue } from "./types";

export type * from "./types";

const store = new SQLiteStorage("key-value");

export const keyValue: KeyValue = {
  get: (key) => store.getItemAsync(key),
  set: (key, value) => store.setItemAsync(key, value),
  async remove(key) {
    await store.removeItemAsync(key);
  },
  allKeys: () => store.getAllKeysAsync(),
  async clear() {
    await store.clearAsync();
  },
};
