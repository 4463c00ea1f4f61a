/*
 * Checks `hideDeleteOption` as a table of who may delete whom. Ids differ in the table, so rights
 * alone decide there, and a separate test covers one's own record.
 */
import { expect, test } from "vitest";
import { hideDeleteOption } from "./rights";

const viewer = { isCompanyAdmin: false, isContentGroupAdmin: false, isLocationAdmin: false };
const company = { isCompanyAdmin: true };
const group = { isContentGroupAdmin: true };
const location = { isLocationAdmin: true };

test.each([
  ["a company admin", company, "another one", company, true],
  ["a company admin", company, "somebody from the group", group, true],
  ["an admin of the group", group, "a company admin", company, false],
  ["an admin of the group", group, "another one", group, true],
  ["an admin of the group", group, "an employee", {}, true],
  ["a location admin", location, "a company admin", company, false],
  ["a location admin", location, "an admin of the group", group, false],
  ["a location admin", location, "an employee", {}, true],
  ["an employee", {}, "an employee", {}, false],
])("%s %o may delete %s %o: %s", (_who, rights, _whom, person, mayDelete) => {
  // The all-false `viewer` comes first, so a row names just the right it grants. The function says
  // whether to hide, hence the negation.
  const isHidden = hideDeleteOption({ ...viewer, ...rights }, { id: "ben", ...person }, "ana");
  expect(isHidden).toBe(!mayDelete);
});

// With company rights the role checks would let this pass, so the equal ids decide.
test("nobody deletes themselves", () => {
  expect(hideDeleteOption({ ...viewer, ...company }, { id: "ana" }, "ana")).toBe(true);
});
