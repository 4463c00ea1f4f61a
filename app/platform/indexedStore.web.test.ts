import { afterEach, expect, test, vi } from "vitest";
import { keyValue } from "./keyValue";
import { secureStore } from "./secureStore";
import { createVault } from "./vault.web";

afterEach(() => vi.restoreAllMocks());

/** Asks for a newer version, for which the page closes the database, and gives it up. */
const close = (name: string) =>
  new Promise((resolve) => {
    const request = indexedDB.open(name, 2);
    request.onupgradeneeded = () => request.transaction?.abort();
    request.onerror = resolve;
  });

/** As Safari does when memory is short. */
async function endDatabases(): Promise<void> {
  vi.restoreAllMocks();
  for (const { name = "" } of await indexedDB.databases()) await close(name);
  vi.spyOn(indexedDB, "open").mockImplementation(() => {
    throw new DOMException("Connection to Indexed Database server lost", "UnknownError");
  });
}

test("a page that the browser cuts off from its databases goes on with what they hold, each time", async () => {
  const options = { keychainService: "Kitchen" };
  await keyValue.set("answer", "0");
  await secureStore.set("token", "0", options);
  for (const time of [1, 2, 3]) {
    await endDatabases();
    const before = String(time - 1);
    expect(await Promise.all([keyValue.get("answer"), keyValue.get("answer")])).toEqual([before, before]);
    expect(await secureStore.get("token", options)).toBe(before);
    await keyValue.set("answer", String(time));
    await secureStore.set("token", String(time), options);
  }
});

test("pages that make a key at the same moment go on with the same one", async () => {
  const [first, second] = [createVault("kevra-trial"), createVault("kevra-trial")];
  const text = new TextEncoder().encode("Soup");
  const sealed = await Promise.all([first.seal(text), second.seal(text)]);
  expect(await Promise.all([second.unseal(sealed[0]), first.unseal(sealed[1])])).toEqual([text, text]);
});
