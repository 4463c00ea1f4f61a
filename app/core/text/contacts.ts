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

interface Phone {
  readonly number?: number | null;
  readonly typedNumber?: string | null;
}

export const toPhoneNumber = (text: string): number => Number(text.replaceAll(/\D/g, ""));

/**
 * As somebody typed it: the stored number lacks a first zero and the plus. What was typed is left out of account once the
 * number has another value, since older devices change that alone.
 */
export const getPhoneText = (phone: Phone | null | undefined): string => {
  if (phone?.number == null) return "";
  const { number, typedNumber } = phone;
  return typedNumber && toPhoneNumber(typedNumber) === number ? typedNumber : number.toFixed(0);
};

/** "+44 (0)20 7946 0018" lacks its zero from abroad, and so it does after the country's number. */
export const getDialledNumber = (phone: string): string =>
  (/^\s*(\+|00)/.test(phone) ? phone.replace("(0)", "") : phone).replaceAll(/[^\d+]/g, "");

interface Usable extends Entry {
  readonly isActive?: boolean | null;
}

/** Somebody whom coworkers can write to or call. */
export interface Reachable {
  readonly emails?: readonly (Usable & { readonly email?: string | null })[] | null;
  readonly phoneNumbers?: readonly (Usable & Phone)[] | null;
}

const findPrimary = <One extends Usable>(entries: readonly One[] | null | undefined): One | undefined =>
  entries?.find(({ isActive, isPrimary }) => isActive && isPrimary);

export const getPersonPrimaryEmail = (person: Reachable | null | undefined): string | null =>
  findPrimary(person?.emails)?.email ?? null;

/** Empty for none. */
export const getPersonPrimaryPhoneNumber = (
  person: Pick<Reachable, "phoneNumbers"> | null | undefined,
): string => getPhoneText(findPrimary(person?.phoneNumbers));
