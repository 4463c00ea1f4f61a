/*
 * Checks which scanned codes an item accepts, first across a shelf of sample codes and then for
 * short codes and their long spellings.
 */
import { expect, test } from "vitest";
import type { ReadCode } from "../platform/camera/types";
import { takesCode } from "./takesCode";

const CODES: Readonly<Record<string, ReadCode>> = {
  milk: { type: "EAN_13", data: "0036000291452" },
  tea: { type: "EAN_13", data: "4006381333931" },
  salt: { type: "EAN_8", data: "96385074" },
  shelf: { type: "CODE_128", data: "SHELF-12" },
  // Such numbers are no product's, and all their digits count.
  fridge: { type: "CODE_128", data: "00001541" },
  freezer: { type: "CODE_128", data: "0123456789012" },
};

// The row 00001051 shows why the code type matters: it and the fridge's 00001541 both expand to
// 0000010000051, yet the fridge's CODE_128 must not match.
test.each([
  ["036000291452", ["milk"]],
  ["0036000291452", ["milk"]],
  ["036000291469", []],
  ["4006381333931", ["tea"]],
  ["006381333931", []],
  ["96385074", ["salt"]],
  [" SHELF-12 ", ["shelf"]],
  ["00001051", []],
  ["123456789012", []],
  [null, Object.keys(CODES)],
])("an item with the code %s takes %j", (calculatedItemFormula, taken) => {
  const isTaken = (name: string) => takesCode({ calculatedItemFormula }, CODES[name]!);
  expect(Object.keys(CODES).filter(isTaken)).toEqual(taken);
});

// In the first row, 01234505 has the digits 12345 and then 0, which gives 12 + 0, four zeros and
// 345, hence 0012000003455.
test.each([
  ["01234505", "0012000003455"],
  ["04252614", "0042100005264"],
  ["01234523", "0012200003453"],
  ["06789230", "0067800000920"],
  ["06789145", "0067890000015"],
  ["01234558", "0012345000058"],
  ["01234596", "0012345000096"],
])("the short code %s is taken for %s, whichever of them is read", (short, long) => {
  const spellings = [short, long, long.slice(1)];
  const takes = (calculatedItemFormula: string) =>
    [short, long].map((data) => takesCode({ calculatedItemFormula }, { type: "UPC_E", data }));
  expect(spellings.map(takes)).toEqual(Array(3).fill([true, true]));
  // A different short code has to fail, which proves that the matches above aren't blanket
  // acceptance.
  expect(takes("04252600")).toEqual([false, false]);
});
