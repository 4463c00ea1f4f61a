import { expect, it } from "vitest";
import { fastHash } from "./hash";

it("hashes a text to 32 bits", () => {
  expect([fastHash(""), fastHash("abc"), fastHash("cba")]).toEqual([0, 96354, 98274]);
  const long = "kitchen ".repeat(2500);
  expect(fastHash(long)).toBe(fastHash(long) | 0);
});
