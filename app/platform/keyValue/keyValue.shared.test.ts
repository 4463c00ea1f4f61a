import { expect, test } from "vitest";
import { keyValue } from ".";

test("keeps texts by key until they are removed", async () => {
  await keyValue.clear();
  await Promise.all([
    keyValue.set("route", "/lists"),
    keyValue.set("language", ""),
    keyValue.set("__proto__", "ä"),
  ]);
  await keyValue.set("route", "/labels");
  expect(
    await Promise.all(["route", "language", "__proto__", "none"].map((key) => keyValue.get(key))),
  ).toEqual(["/labels", "", "ä", null]);
  await keyValue.remove("route");
  await keyValue.remove("none");
  expect((await keyValue.allKeys()).toSorted()).toEqual(["__proto__", "language"]);
  await keyValue.clear();
  expect(await keyValue.allKeys()).toEqual([]);
});
