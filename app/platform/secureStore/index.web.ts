import { createIndexedStore } from "../indexedStore.web";
import { createVault } from "../vault.web";
import type { SecureStore } from "./types";

export type * from "./types";

const items = createIndexedStore<Uint8Array<ArrayBuffer>>("kevra-secure-store", "strict");
const vault = createVault("kevra-secure-store-key");

const SEPARATOR = "\n";
const nameOf = (service: string, key: string) => service + SEPARATOR + key;
const open = async (sealed: Uint8Array<ArrayBuffer>) => new TextDecoder().decode(await vault.unseal(sealed));

export const secureStore: SecureStore = {
  async get(key, { keychainService }) {
    const sealed = await items.get(nameOf(keychainService, key));
    return sealed ? open(sealed) : null;
  },
  async set(key, value, { keychainService }) {
    await items.set(nameOf(keychainService, key), await vault.seal(new TextEncoder().encode(value)));
  },
  remove: (key, { keychainService }) => items.remove(nameOf(keychainService, key)),
  async getAll({ keychainService: service }) {
    const start = service + SEPARATOR;
    const own = (await items.entries()).filter(([name]) => name.startsWith(start));
    return [
      await Promise.all(
        own.map(async ([name, sealed]) => ({
          service,
          key: name.slice(start.length),
          value: await open(sealed),
        })),
      ),
    ];
  },
};
