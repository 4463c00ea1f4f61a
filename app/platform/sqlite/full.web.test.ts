import type {} from "@vitest/browser-playwright";
import { afterEach, expect, test } from "vitest";
import { cdp } from "vitest/browser";
import { sqlite, StorageFullError } from ".";

const setQuota = (quotaSize?: number) =>
  cdp().send("Storage.overrideQuotaForOrigin", { origin: location.origin, quotaSize });

afterEach(async () => {
  await setQuota();
  for (const name of await sqlite.list()) await sqlite.remove(name);
});

test("a full device is named as such, and takes rows again once there is room", async () => {
  const database = await sqlite.open("kitchen.db");
  await database.batch([["CREATE TABLE Item (name TEXT)"]]);
  const { usage = 0 } = await navigator.storage.estimate();
  const insert = () => database.batch([["INSERT INTO Item VALUES (?)", ["x".repeat(5_000_000)]]]);
  await setQuota(usage + 100_000);
  await expect(insert()).rejects.toThrow(StorageFullError);
  await setQuota();
  await insert();
  expect(await database.batch([["SELECT count(*) AS count FROM Item"]])).toMatchObject([
    { rows: [{ count: 1 }] },
  ]);
  await database.close();
});
