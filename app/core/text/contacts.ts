interface Entry {
  readonly isPrimary?: boolean | null;
}

/** The one that the person prefers, else the first. */
const getPrimary = <One extends Entry>(entries: readonly One[] | null | undefined): One | null =>
  entries?.find(({ isPrimary }) => isPrimary) ?? entries?.[0] ?? null;

export const getPrimaryEmailFromPerson = <Email extends Entry>(
  person: { readonly emails?: readonly Email[] | null } | null | undefined,
): Email | null => getPrimary(person?.emails);

export const getPrimaryPhoneNumberFromPerson = <Phone extends Entry>(
  person: { readonly phoneNumbers?: readonly Phone[] | null } | null | undefined,
): Phone | null => getPrimary(person?.phoneNumbers);

/** Stored as a number, and read as its digits. */
export const getPhoneDigits = (number: number | null | undefined): string =>
  number == null ? "" : number.toFixed(0);

interface Usable extends Entry {
  readonly isActive?: boolean | null;
}

/** Somebody whom coworkers can write to or call. */
export interface Reachable {
  readonly emails?: readonly (Usable & { readonly email?: string | null })[] | null;
  readonly phoneNumbers?: readonly (Usable & { readonly number?: number | null })[] | null;
}

const findPrimary = <One extends Usable>(entries: readonly One[] | null | undefined): One | undefined =>
  entries?.find(({ isActive, isPrimary }) => isActive && isPrimary);

export const getPersonPrimaryEmail = (person: Reachable | null | undefined): string | null =>
  findPrimary(person?.emails)?.email ?? null;

export const getPersonPrimaryPhoneNumber = (person: Reachable | null | undefined): number | null =>
  findPrimary(person?.phoneNumbers)?.number ?? null;
