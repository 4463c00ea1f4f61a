import { expect, test } from "vitest";
import type { State } from "../../core/store/state";
import type { CompanyGrants } from "./locationAccess";
import { selectIsAdminFromAuth } from "./selectIsAdminFromAuth";

const withLocation = (marks: Record<string, boolean | number>): CompanyGrants => ({
  company: { c1: { contentGroups: { g1: { locations: { l1: marks } } } } },
});

test.each<[string, CompanyGrants | undefined, boolean]>([
  ["a mark of the company", { isBillingAdmin: true }, true],
  [
    "a mark of a content group",
    { company: { c1: { contentGroups: { g1: { isContentGroupAdmin: 1 } } } } },
    true,
  ],
  ["a mark of a location", withLocation({ isReportsAdmin: 1 }), true],
  ["a location's mark that is not the number 1", withLocation({ isReportsAdmin: true }), false],
  [
    "another company's records",
    { company: { c2: { contentGroups: { g1: { isContentGroupAdmin: 1 } } } } },
    false,
  ],
  ["no grants", undefined, false],
])("an administrator by the account's grants: %s", (_name, grant, expected) => {
  const personalAccess = { authInfo: grant ? { grants: { c0: {}, c1: grant } } : {} };
  expect(selectIsAdminFromAuth({ locationAccess: { access: null, personalAccess } } as State)).toBe(expected);
});

test("nobody has signed in with an account", () => {
  expect(selectIsAdminFromAuth({ locationAccess: { access: null, personalAccess: null } } as State)).toBe(
    false,
  );
});
