import type { State } from "../../core/store/state";
import type { PersonalAccess } from "./locationAccess";

const COMPANY_MARKS = [
  "isSuperGlobalAdmin",
  "isGlobalAdmin",
  "isAdmin",
  "isBillingAdmin",
  "isKevraSensorsAdmin",
] as const;

const LOCATION_MARKS = [
  "isLocationAdmin",
  "isDeviceAdmin",
  "isLogbookAdmin",
  "isSensorAdmin",
  "isSchedulingAdmin",
  "isReportsAdmin",
] as const;

/** Whether the person who signed in with an account manages anything at the first of their companies. */
export const selectIsAdminFromAuth = ({ locationAccess }: State): boolean => {
  // The record fills up as the answers arrive.
  const personalAccess: Partial<PersonalAccess> | null = locationAccess.personalAccess;
  const [companyId, grant] = Object.entries(personalAccess?.authInfo?.grants ?? {})[0] ?? [];
  if (companyId === undefined || !grant) return false;
  if (COMPANY_MARKS.some((mark) => Boolean(grant[mark]))) return true;
  return Object.values(grant.company?.[companyId]?.contentGroups ?? {}).some(
    ({ isContentGroupAdmin, locations }) =>
      isContentGroupAdmin === 1 ||
      Object.values(locations ?? {}).some((location) => LOCATION_MARKS.some((mark) => location[mark] === 1)),
  );
};
