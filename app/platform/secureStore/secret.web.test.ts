/*
 * Stores a secret through the secure store and through a protected file, then reads the browser's
 * own storage past both facilities to check that the text is not there. It also takes the stored
 * key objects and expects their export to be refused.
 */
import { expect, test } from "vitest";
import { secureStore } from ".";
import { files, PROTECTED_FOLDER } from "../files";

const SECRET = "device-key-0123456789";

/**
 * Opens the database without a version, as it stands, so its "values" store has to exist already.
 * That is why the test writes first.
 */
async function everythingIn(name: string): Promise<unknown[]> {
  const database = await new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open(name);
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
  const values = await new Promise<unknown[]>((resolve) => {
    const request: IDBRequest<unknown[]> = database.transaction("values").objectStore("values").getAll();
    request.onsuccess = () => resolve(request.result);
  });
  database.close();
  return values;
}

test("neither the stored secrets nor their keys can be read from the browser's storage", async () => {
  await secureStore.set("kitchen", SECRET, { keychainService: "Hidden" });
  await files.write(`${PROTECTED_FOLDER}/kitchen.json`, SECRET);

  const [item] = (await everythingIn("kevra-secure-store")) as Uint8Array[];
  const root = await navigator.storage.getDirectory();
  const folder = await (await root.getDirectoryHandle("files")).getDirectoryHandle(PROTECTED_FOLDER);
  const file = await (await folder.getFileHandle("kitchen.json")).getFile();
  // A missing item has to fail here, since decoding undefined gives an empty text, which would
  // pass the next check.
  expect(item?.length).toBeGreaterThan(SECRET.length);
  expect(new TextDecoder().decode(item)).not.toContain(SECRET);
  expect(await file.text()).not.toContain(SECRET);

  for (const name of ["kevra-secure-store-key", "kevra-protected-files-key"]) {
    const [key] = (await everythingIn(name)) as CryptoKey[];
    await expect(crypto.subtle.exportKey("raw", key!)).rejects.toThrow();
  }
});
