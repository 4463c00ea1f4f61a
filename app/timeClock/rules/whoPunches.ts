import { getPersonRights } from "../../state/auth/permissions";
import type { Person } from "../../state/auth/person";

/** Null or an empty record when nobody is signed in. */
type SignedInPerson = Partial<Person> | null | undefined;
type PunchedPerson = Pick<Person, "id">;

const isAdmin = (signedInPerson: SignedInPerson): boolean =>
  Boolean(signedInPerson?.id) && getPersonRights(signedInPerson ?? {}).isDeviceAdmin;

/** Whether a device admin punches for somebody else. */
export const isAdminPunch = (signedInPerson: SignedInPerson, person: PunchedPerson): boolean =>
  isAdmin(signedInPerson) && signedInPerson?.id !== person.id;

interface Hindrances {
  /** A rule of the company forbids the punch. Device admins may make it all the same, for themselves and for others. */
  readonly isAgainstRule: boolean;
  /** Something still has to be entered. */
  readonly isIncomplete?: boolean;
  /** The punch makes no sense, whoever enters it. */
  readonly isImpossible?: boolean;
}

export const isBlockedPunch = (
  signedInPerson: SignedInPerson,
  { isAgainstRule, isIncomplete = false, isImpossible = false }: Hindrances,
): boolean => isIncomplete || isImpossible || (isAgainstRule && !isAdmin(signedInPerson));

/** Announcements are only for the person themselves, not for an admin who punches for them. */
export const shouldShowAnnouncements = (
  announcementCount: number,
  announcementsOn: boolean,
  isForSomebodyElse: boolean,
): boolean => announcementCount > 0 && announcementsOn && !isForSomebodyElse;
