/*
 * Writes, overwrites, lists and removes items through the platform's secure store, with two
 * services that use the same key.
 */
import { expect, test } from "vitest";
import { secureStore } from ".";

const options = { keychainService: "Kitchen", sharedPreferencesName: "KitchenPreferences" };
/**
 * This name begins with "Kitchen", so a listing that compared names without their separator would
 * return its item too.
 */
const others = { keychainService: "Kitchen2" };

test("keeps items by service and key, and lists those of one service", async () => {
  // Each letter takes two bytes in UTF-8, 20,000 in all.
  const long = "ü".repeat(10_000);
  await secureStore.set("a", "old", options);
  await secureStore.set("a", long, options);
  await secureStore.set("b", "two", options);
  await secureStore.set("a", "other", others);

  expect(await secureStore.get("a", options)).toBe(long);
  expect(await secureStore.get("c", options)).toBeNull();
  expect(await secureStore.getAll(options)).toEqual([
    [
      { service: "Kitchen", key: "a", value: long },
      { service: "Kitchen", key: "b", value: "two" },
    ],
  ]);
  await secureStore.remove("a", options);
  expect(await secureStore.get("a", options)).toBeNull();
  expect(await secureStore.get("a", others)).toBe("other");
});
