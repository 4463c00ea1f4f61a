import { expect, it } from "vitest";
import { fastDigest, fastHash, reverse } from "./hash";

it("hashes a text to 32 bits, and both ways into its digest", () => {
  expect([fastHash(""), fastHash("abc"), fastHash("cba")]).toEqual([0, 96354, 98274]);
  expect(fastDigest("abc")).toBe("Wzk2MzU0LDk4Mjc0XQ==");
  const long = "kitchen ".repeat(2500);
  expect(fastHash(long)).toBe(fastHash(long) | 0);
  expect(JSON.parse(atob(fastDigest(long)))).toHaveLength(2);
  expect(JSON.parse(atob(fastDigest(`${long}!`)))).toHaveLength(1);
});

it("reverses over the borders of its chunks", () => {
  expect(reverse("abcdefg", 3)).toBe("gfedcba");
});
