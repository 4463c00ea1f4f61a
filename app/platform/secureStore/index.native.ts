import {
  AFTER_FIRST_UNLOCK,
  deleteItemAsync,
  getItemAsync,
  type SecureStoreOptions as NativeOptions,
  setItemAsync,
} from "expo-secure-store";
import { createQueue } from "../createQueue";
import type { SecureStore, SecureStoreOptions } from "./types";

export type * from "./types";

/** The platforms cannot list the keys of a service, so they are kept as an item of their own. */
const KEYS = "secure-store.keys";

const nativeOptions = ({ keychainService, kSecAttrAccessible }: SecureStoreOptions): NativeOptions => ({
  keychainService,
  ...(kSecAttrAccessible && { keychainAccessible: AFTER_FIRST_UNLOCK }),
});

const readKeys = async (options: SecureStoreOptions) =>
  JSON.parse((await getItemAsync(KEYS, nativeOptions(options))) ?? "[]") as readonly string[];
const writeKeys = (keys: readonly string[], options: SecureStoreOptions) =>
  setItemAsync(KEYS, JSON.stringify(keys), nativeOptions(options));

/** Two changes at the same moment would otherwise start from the same list of keys. */
const inTurn = createQueue();

export const secureStore: SecureStore = {
  get: (key, options) => getItemAsync(key, nativeOptions(options)),
  set: (key, value, options) =>
    inTurn(async () => {
      // The key first: a listed key without an item does no harm, an item that nobody lists would never go.
      const keys = await readKeys(options);
      if (!keys.includes(key)) await writeKeys([...keys, key], options);
      await setItemAsync(key, value, nativeOptions(options));
    }),
  remove: (key, options) =>
    inTurn(async () => {
      await deleteItemAsync(key, nativeOptions(options));
      const keys = await readKeys(options);
      if (keys.includes(key))
        await writeKeys(
          keys.filter((known) => known !== key),
          options,
        );
    }),
  getAll: (options) =>
    inTurn(async () => {
      const items = await Promise.all(
        (await readKeys(options)).map(async (key) => ({
          service: options.keychainService,
          key,
          value: await getItemAsync(key, nativeOptions(options)),
        })),
      );
      return [items.flatMap(({ value, ...item }) => (value === null ? [] : [{ ...item, value }]))];
    }),
};
