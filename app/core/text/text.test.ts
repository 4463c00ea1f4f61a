import { expect, it } from "vitest";
import { createConverter } from "../numbers/unitConverter";
import { getHoursFromSeconds } from "../time/durations";
import {
  getDialledNumber,
  getPersonPrimaryEmail,
  getPersonPrimaryPhoneNumber,
  getPhoneText,
} from "./contacts";
import { getFullName, getFullNameReversed } from "./names";
import { matchesSearch } from "./search";
import {
  capitalize,
  getFileExtension,
  isNullOrWhitespace,
  numberToString,
  toPercentage,
  tryToLowerCase,
} from "./text";

it("writes numbers for people", () => {
  expect([numberToString(0), numberToString(-3.456, 2)]).toEqual(["0", "–3.46"]);
  expect([toPercentage(12.5), toPercentage("--")]).toEqual(["12.5 %", "--"]);
  expect([getHoursFromSeconds(5400), getHoursFromSeconds(1000, 1)]).toEqual([1.5, 0.3]);
});

it("takes only texts for empty, never a zero", () => {
  expect([null, undefined, "  ", "a", 0].map(isNullOrWhitespace)).toEqual([true, true, true, false, false]);
});

const ANA = { firstName: "Ana", lastName: "Ruiz" };

it.each([
  ["a name", getFullName(ANA), "Ana Ruiz"],
  ["a name to sort by", getFullNameReversed(ANA), "Ruiz, Ana"],
  ["half a name", getFullNameReversed({ firstName: "Ana", lastName: null }), "Ana"],
  ["nobody", getFullName(null) + getFullNameReversed(undefined), ""],
  ["a capital", capitalize("éclair bar"), "Éclair bar"],
  ["nothing to begin with a capital", capitalize(""), ""],
  ["a text in lower case", tryToLowerCase("ÉCLAIR"), "éclair"],
  ["a number in lower case", tryToLowerCase(7), 7],
  ["the kind of a file", getFileExtension("menu.old.PNG"), "png"],
  ["the kind of no file", getFileExtension(null), ""],
])("writes %s", (_name, written, expected) => expect(written).toBe(expected));

it.each([
  ["Crème  fraîche", " creme fraiche "],
  ["Chef's soup", "CHEF’S  SOUP"],
  ["Đặng Thị Hương", "dang thi huong"],
  ["Łukasz Wójcik", "LUKASZ"],
  ["Søren Åberg", "soren aberg"],
  ["Soren", "SØREN"],
  ["Işıl Yıldız", "isil yildiz"],
  ["Guðrún", "gudrun"],
])("finds %j by %j", (text, search) => expect(matchesSearch(text, search)).toBe(true));

it("leaves out contacts that are no longer used", () => {
  const old = { isPrimary: true, isActive: false };
  const other = { isPrimary: false, isActive: true };
  const used = { isPrimary: true, isActive: true };
  const emails = [old, other, used].map((entry, at) => ({ ...entry, email: `${at}@example.com` }));
  expect(getPersonPrimaryEmail({ emails })).toBe("2@example.com");
  expect(getPersonPrimaryEmail({ emails: emails.slice(0, 2) })).toBeNull();
  expect(
    getPersonPrimaryPhoneNumber({
      phoneNumbers: [
        { ...old, number: 1 },
        { ...used, number: 2 },
      ],
    }),
  ).toBe("2");
  expect(getPersonPrimaryPhoneNumber(null)).toBe("");
});

it.each([
  [{ number: 1712345678, typedNumber: "0171 2345678" }, "0171 2345678"],
  [{ number: 2075550142, typedNumber: "0171 2345678" }, "2075550142"],
  [{ number: 2075550142 }, "2075550142"],
  [{ number: null, typedNumber: "0171 2345678" }, ""],
])("shows the phone %j as %j", (phone, expected) => expect(getPhoneText(phone)).toBe(expected));

it.each([
  ["+44 (0)20 7946 0018", "+442079460018"],
  ["0044 (0)20 7946 0018", "00442079460018"],
  ["(020) 7946 0018", "02079460018"],
])("dials %j as %j", (phone, expected) => expect(getDialledNumber(phone)).toBe(expected));

it("converts between the units of a table", () => {
  const { byte } = createConverter({
    byte: { name: "byte", factor: 1 },
    megabyte: { name: "megabyte", factor: 1_048_576 },
  });
  expect(byte(1_048_576).toMegabytes().value).toBe(1);
  expect(byte(1_048_576).toMegabytes().toBytes().value).toBe(1_048_576);
});
