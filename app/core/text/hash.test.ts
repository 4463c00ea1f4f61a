import { expect, it } from "vitest";
import { fastHash } from "./hash";

it("hashes a text of any length to 32 bits", () => {
  expect([fastHash(""), fastHash("abc"), fastHash("cba")]).toEqual([0, 96354, 98274]);
  const long = fastHash("kitchen ".repeat(2500));
  expect(long).toBe(long | 0);
});
