import { getPhoneText, type Reachable } from "../core/text/contacts";
import { getFullName, getFullNameReversed, type Named } from "../core/text/names";
import { foldText } from "../core/text/search";

const withoutComma = (text: string): string => foldText(text).replace(",", "");
const toDigits = (text: string): string => text.replaceAll(/\D/g, "");

/** What a search compares of each person, made at the first one, since there may be thousands. */
const namesOf = new WeakMap<object, string>();
const getNames = (person: Named): string => {
  const known = namesOf.get(person);
  if (known !== undefined) return known;
  const names = `${foldText(getFullName(person))}\n${withoutComma(getFullNameReversed(person))}`;
  namesOf.set(person, names);
  return names;
};

/** Finds people by name or phone number: "John Smith" by "john s", "Smith, J" and "smith j". */
export const filterPeopleByFullNameAndPhoneNumber = <Person extends Named & Pick<Reachable, "phoneNumbers">>(
  people: readonly Person[],
  search: string,
): readonly Person[] => {
  const name = withoutComma(search);
  const digits = toDigits(search);
  return people.filter(
    (person) =>
      getNames(person).includes(name) ||
      (digits !== "" && person.phoneNumbers?.some((phone) => toDigits(getPhoneText(phone)).includes(digits))),
  );
};
