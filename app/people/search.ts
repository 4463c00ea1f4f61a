import { getPhoneText, type Reachable } from "../core/text/contacts";
import { getFullName, getFullNameReversed, type Named } from "../core/text/names";

const withoutComma = (text: string): string => text.replace(",", "").toLowerCase();
const toDigits = (text: string): string => text.replaceAll(/\D/g, "");

/** Finds people by name or phone number: "John Smith" by "john s", "Smith, J" and "smith j". */
export const filterPeopleByFullNameAndPhoneNumber = <Person extends Named & Pick<Reachable, "phoneNumbers">>(
  people: readonly Person[],
  search: string,
): readonly Person[] => {
  const name = withoutComma(search.trim());
  const digits = toDigits(search);
  return people.filter(
    (person) =>
      getFullName(person).toLowerCase().includes(name) ||
      withoutComma(getFullNameReversed(person)).includes(name) ||
      (digits !== "" && person.phoneNumbers?.some((phone) => toDigits(getPhoneText(phone)).includes(digits))),
  );
};
