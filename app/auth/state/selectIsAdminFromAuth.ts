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

/** Whether the person is an administrator of any kind at any of their companies. */
export const selectIsAdminFromAuth = ({ locationAccess }: State): boolean => {
  // Fields can be missing while answers are still coming.
  const personalAccess: Partial<PersonalAccess> | null = locationAccess.personalAccess;
  return Object.entries(personalAccess?.authInfo?.grants ?? {}).some(
    ([companyId, grant]) =>
      COMPANY_MARKS.some((mark) => Boolean(grant[mark])) ||
      Object.values(grant.company?.[companyId]?.contentGroups ?? {}).some(
        ({ isContentGroupAdmin, locations }) =>
          isContentGroupAdmin === 1 ||
          Object.values(locations ?? {}).some((location) =>
            LOCATION_MARKS.some((mark) => location[mark] === 1),
          ),
      ),
  );
};
