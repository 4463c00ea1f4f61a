import { expect, test } from "vitest";
import type { State } from "../core/store/state";
import { PersonContactInfoVisibility } from "../database/entities/company";
import { isPersonReadOnly, selectIsContactInfoShown } from "./access";

const { OWN_INFO, SAME_ROLE_INFO, LOCATION_INFO } = PersonContactInfoVisibility;
const roles = (...ids: string[]) => ids.map((id) => ({ id }));

test.each([
  [OWN_INFO, roles("cook"), roles("cook"), false],
  [null, roles("cook"), roles("cook"), false],
  [SAME_ROLE_INFO, roles("cook", "host"), roles("host"), true],
  [SAME_ROLE_INFO, roles("cook"), roles("host"), false],
  [SAME_ROLE_INFO, null, roles("host"), false],
  [SAME_ROLE_INFO, roles("cook"), undefined, false],
  [LOCATION_INFO, null, undefined, true],
  // The settings are no bit flags: a value that combines them shows nothing.
  [SAME_ROLE_INFO | LOCATION_INFO, roles("cook"), roles("cook"), false],
])("setting %j: contacts of %j are shown to %j: %j", (showPersonContactInfo, theirs, own, expected) => {
  const state = { deviceSettings: { showPersonContactInfo }, personAuth: { person: { roles: own } } };
  expect(selectIsContactInfoShown(state as State, { roles: theirs })).toBe(expected);
});

test.each([
  ["ana", false, "ana", false],
  ["ana", false, "ben", true],
  [undefined, false, undefined, true],
  ["", false, "", true],
  ["ana", true, "ben", false],
])("%j with rights to all: %j; the record of %j is read-only: %j", (own, override, shown, expected) =>
  expect(isPersonReadOnly(own, override, shown)).toBe(expected),
);
