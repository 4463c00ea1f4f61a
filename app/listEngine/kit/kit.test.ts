/*
 * Exercises the form checks, list search and colour tools through the folder's index, so it also
 * holds the grouping that callers use. The validator table passes rule names together with a value
 * and compares the full list of messages. The other tests use small literals whose results can be
 * worked out by hand.
 */
import { expect, test } from "vitest";
import { array, color, object, string, Validators } from ".";

// The value 0 counts as entered while false does not, and "toString" shows that a name inherited
// from Object is not taken for a check.
test.each([
  [["required", "integer"], "", ["is required"]],
  [["integer"], "12", []],
  [["integer"], "-7", []],
  [["integer"], "1.5", ["invalid whole number"]],
  [["integer"], "12a", ["invalid whole number"]],
  [["integer"], "-", ["invalid whole number"]],
  [["number"], "-3.25", []],
  [["number"], 0, []],
  [["number"], " 3", ["invalid number"]],
  [["number"], "1.2.3", ["invalid number"]],
  [["required"], 0, []],
  [["required"], false, ["is required"]],
  [["required"], "  ", ["is required"]],
  [["required"], [], ["is required"]],
  [["toString"], "x", []],
])("%j finds in %j: %j", (rules, value, errors) => expect(Validators.validate(rules, value)).toEqual(errors));

test("lists are searched and sorted by fields, also inside of others", () => {
  const people = [
    { id: 1, name: "Ben", place: { city: "Salem" } },
    { id: 2, name: "ana", place: { city: "Boston" } },
    { id: 3, name: "Ana", place: { city: "Salem" } },
    { id: 4 },
  ];
  const ids = (found: readonly { id: number }[]) => found.map(({ id }) => id);
  const sortKeys = [{ name: "name" }, { name: "place.city", direction: "desc" as const }];
  // Keys are compared in lower case, so "ana" and "Ana" tie and the descending city puts Salem (3)
  // before Boston (2). Item 4 has no name, which counts as empty text and sorts first.
  expect(ids(array.sortAndFilter({ array: people, sortKeys }))).toEqual([4, 3, 2, 1]);
  expect(ids(array.filter({ array: people, keys: ["place.city"], search: "sAL" }))).toEqual([1, 3]);
  // The id is the number 1, and matchSearch looks only inside text.
  expect(object.matchSearch({ keys: ["id"], obj: people[0], search: "1" })).toBe(false);
});

test("colours", () => {
  // Hex 80 is 128, and 128 / 255 rounds to 0.5 at two decimals.
  expect(color.hexToRgbaObject("#FF000080")).toEqual({ r: 255, g: 0, b: 0, a: 0.5 });
  expect(color.hexToRgba()).toBe("rgba(255, 255, 255, 1)");
  expect(color.rgbatoHex(255, 0, 5, 1)).toBe("FF0005FF");
  // 256 is "100" in hex, of which the last two digits stay.
  expect([color.toHex(256), color.getRGBHexOnly("#12345678")]).toEqual(["00", "123456"]);
  // The third background is black too, but its alpha of 0.5 is below 0.55, so the text on it turns
  // black.
  expect(["#FFFFFF", "#000000", "#00000080"].map(color.getTextColor)).toEqual(["black", "white", "black"]);
  expect(string.getCroppedText("abcdef", 5)).toBe("abcde...");
});
