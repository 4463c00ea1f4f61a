import { getPersonRights } from "../../state/auth/permissions";
import type { Person } from "../../state/auth/person";

/** Nobody, or an empty record, where nobody is signed in. */
type SignedInPerson = Partial<Person> | null | undefined;
type PunchedPerson = Pick<Person, "id">;

const isAdmin = (signedInPerson: SignedInPerson): boolean =>
  Boolean(signedInPerson?.id) && getPersonRights(signedInPerson ?? {}).isDeviceAdmin;

/** A device admin punches for somebody else. */
export const isAdminPunch = (signedInPerson: SignedInPerson, person: PunchedPerson): boolean =>
  isAdmin(signedInPerson) && signedInPerson?.id !== person.id;

interface Hindrances {
  /** A rule speaks against the punch. It doesn't hold for device admins, whoever they punch for. */
  readonly isAgainstRule: boolean;
  /** Something is still to be entered. */
  readonly isIncomplete?: boolean;
  /** It makes no sense, whoever enters it. */
  readonly isImpossible?: boolean;
}

export const isBlockedPunch = (
  signedInPerson: SignedInPerson,
  { isAgainstRule, isIncomplete = false, isImpossible = false }: Hindrances,
): boolean => isIncomplete || isImpossible || (isAgainstRule && !isAdmin(signedInPerson));

/** Nobody reads what is meant for somebody else. */
export const shouldShowAnnouncements = (
  announcementCount: number,
  announcementsOn: boolean,
  isForSomebodyElse: boolean,
): boolean => announcementCount > 0 && announcementsOn && !isForSomebodyElse;
