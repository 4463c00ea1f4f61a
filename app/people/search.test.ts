/*
 * Tests the search and the sorting of people on the same few names, which differ in case, spaces
 * and accents.
 */
import { expect, test } from "vitest";
import { filterPeopleByFullNameAndPhoneNumber } from "./search";
import { sortPeople } from "./sortPeople";

const person = (firstName: string, lastName: string, typedNumber?: string) => ({
  firstName,
  lastName,
  phoneNumbers:
    typedNumber === undefined ? null : [{ number: null }, { number: Number(typedNumber), typedNumber }],
});
/**
 * `Number` drops the leading zero, so "0555" can find John only by his typed number.
 */
const john = person("John", "Smith", "05550100199");
const ana = person("Ana", "Ruiz", "5550100234");
const bea = person("bea ", "smith");
const lucia = person("Lucía", "de  Herrera");

test.each([
  ["", [john, ana, bea, lucia]],
  ["SMITH", [john, bea]],
  ["john s ", [john]],
  ["bea smith", [bea]],
  ["Smith, jo", [john]],
  ["smith jo", [john]],
  ["(555) 010-02", [ana]],
  ["010", [john, ana]],
  ["0555", [john]],
  ["- ()", []],
  ["LUCIA  de herrera", [lucia]],
  ["herrera lucía", [lucia]],
])("%j finds people by name and number", (search, found) =>
  expect(filterPeopleByFullNameAndPhoneNumber([john, ana, bea, lucia], search)).toEqual(found),
);

test("people are sorted by either name, without regard to case", () => {
  const people = [john, ana, bea];
  // Ruiz comes before both Smiths, whose last names are equal without regard to case, so the first
  // names decide: bea, then John.
  expect(sortPeople({ people })).toEqual([ana, bea, john]);
  expect(sortPeople({ people, sortByLastName: false, sortDirection: "desc" })).toEqual([john, bea, ana]);
});
