import { createIndexedStore } from "./indexedStore.web";

const VECTOR_BYTES = 12;

interface Vault {
  /** Whether it has sealed anything, also at an earlier start. */
  isUsed(): Promise<boolean>;
  seal(content: Uint8Array<ArrayBuffer>): Promise<Uint8Array<ArrayBuffer>>;
  /** Fails when the content was not sealed by this vault, or was changed since. */
  unseal(sealed: Uint8Array<ArrayBuffer>): Promise<Uint8Array<ArrayBuffer>>;
}

/**
 * Encrypts with a key that the browser makes and never hands out: whoever copies the stored files cannot read them,
 * and neither can a script that gets hold of the key's record.
 */
export function createVault(name: string): Vault {
  const keys = createIndexedStore<CryptoKey>(name, "strict");
  let key: Promise<CryptoKey> | undefined;
  const makeKey = async () =>
    (await keys.get("key")) ??
    keys.setOnce(
      "key",
      await crypto.subtle.generateKey({ name: "AES-GCM", length: 256 }, false, ["encrypt", "decrypt"]),
    );
  const getKey = () => {
    key ??= makeKey().catch((error: unknown) => {
      key = undefined;
      throw error;
    });
    return key;
  };

  return {
    isUsed: async () => (await keys.get("key")) !== undefined,
    async seal(content) {
      const iv = crypto.getRandomValues(new Uint8Array(VECTOR_BYTES));
      const sealed = new Uint8Array(
        await crypto.subtle.encrypt({ name: "AES-GCM", iv }, await getKey(), content),
      );
      const result = new Uint8Array(VECTOR_BYTES + sealed.length);
      result.set(iv);
      result.set(sealed, VECTOR_BYTES);
      return result;
    },
    async unseal(sealed) {
      const iv = sealed.subarray(0, VECTOR_BYTES);
      return new Uint8Array(
        await crypto.subtle.decrypt({ name: "AES-GCM", iv }, await getKey(), sealed.subarray(VECTOR_BYTES)),
      );
    },
  };
}
