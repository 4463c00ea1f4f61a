/*
 * Plays strings of keys on an entry and compares the text it shows with the text it would record.
 * Each key is applied to the result of the one before, starting from a saved value or null. A
 * recorded null means that the text can't be read as one number.
 */
import { expect, test } from "vitest";
import { clearEntry, deleteLast, finishEntry, numberPress, type PadKey, SIGN, startEntry } from "./entry";

/** "~" is the sign key, "C" clears, "D" deletes. */
const type = (value: number | null, keys: string) =>
  keys.split("").reduce((entry, key) => {
    if (key === "C") return clearEntry(entry);
    if (key === "D") return deleteLast(entry);
    return numberPress(entry, key === "~" ? SIGN : (key as PadKey), 9);
  }, startEntry(value));

// A saved value gives way to the first digit, even after a deletion: 12.5, then D and 3, leaves 3.
test.each([
  [null, "", "", ""],
  [5, "", "5", "5"],
  [12.5, "3", "3", "3"],
  [12.5, "D", "12.", "12"],
  [12.5, "D3", "3", "3"],
  // People type the minus first, for a freezer.
  [null, "~18", "-18", "-18"],
  [36, "~", "", ""],
  [36, "~~", "-", "0"],
  [null, ".5", ".5", ".5"],
  [null, "~.5", "-.5", "-.5"],
  [null, ".~5", "-.5", "-.5"],
  [null, "~.", "-.", "0"],
  [null, "..", ".", "0"],
  [null, "~C5", "5", "5"],
  [null, "18~", "-18", "-18"],
  [null, "18~~", "18", "18"],
  [null, "07", "7", "7"],
  [null, "0.", ".", "0"],
  [null, "7.", "7.", "7"],
  [null, "1,250.5", "1,250.5", "1250.5"],
  [null, "9800,50", "9800,50", "9800.50"],
  [null, ",5", ",5", ".5"],
  [null, "12,250.50", "12,250.50", "12250.50"],
  [null, "1,250", "1,250", null],
  [null, "1.2.3", "1.2.3", null],
  [36, "-18", "-18", "-18"],
  [null, "3-4", "3-4", null],
  [null, "0-4", "0-4", null],
  [null, "1/2", "1/2", null],
  [null, "1234567890", "123456789", "123456789"],
  [null, "123456789~", "123456789", "123456789"],
  [null, "12345678~9~", "12345678", "12345678"],
])("%s, then %s, shows %s and records %s", (value, keys, shown, recorded) => {
  // The two texts may differ: "7." is recorded as 7, and a lone point as 0.
  const entry = type(value, keys);
  expect([entry.text, finishEntry(entry)]).toEqual([shown, recorded]);
});
