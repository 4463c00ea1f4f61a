/*
 * Checks, with one table of persons, that rights from a person's own flags and from several roles
 * add up.
 */
import { expect, test } from "vitest";
import { EDIT_PERSON, getPersonRights, getUserPermissions, MODIFY_LOCATION } from "./permissions";
import type { Person, PersonRole } from "./person";

const withRoles = (...roles: readonly Partial<PersonRole>[]): Partial<Person> => ({
  roles: roles.map((role, index) => ({ id: String(index), ...role })),
});

// The row with two roles names the device admin first but expects `EDIT_PERSON` first: the result
// follows the order of the permission table, not of the roles. The logbook row shows a flag that
// grants neither.
test.each<[string, Partial<Person>, readonly string[], boolean]>([
  ["nobody", {}, [], false],
  ["a company admin", { isCompanyAdmin: true }, [EDIT_PERSON], true],
  ["a location admin", withRoles({ isLocationAdmin: true }), [EDIT_PERSON], true],
  ["a device admin", withRoles({ isDeviceAdmin: true }), [MODIFY_LOCATION], true],
  ["a logbook admin", withRoles({ isLogbookAdmin: true }), [], false],
  [
    "two roles",
    withRoles({ isDeviceAdmin: true }, { isLocationAdmin: true }),
    [EDIT_PERSON, MODIFY_LOCATION],
    true,
  ],
])("%s may do what all flags together allow", (_who, person, permissions, isSensorAdmin) => {
  expect(getUserPermissions(person)).toEqual(permissions);
  expect(getPersonRights(person).isSensorAdmin).toBe(isSensorAdmin);
});
