import { getComparator } from "../../core/records/comparator";
import { type Named, getFullName } from "../../core/text/names";
import type { PersonRole } from "../../state/auth/person";

/**
 * Seconds until a person is signed out: the shortest of the company's and the roles' times, which are in minutes. Null
 * if none is set.
 */
export const getTimeoutSeconds = (
  companyTimeout: number | null | undefined,
  roles: readonly Pick<PersonRole, "employeeTimeout">[] | null | undefined,
): number | null => {
  const minutes = [companyTimeout, ...(roles ?? []).map((role) => role.employeeTimeout)].filter(
    (timeout) => timeout != null,
  );
  return minutes.length > 0 ? Math.min(...minutes) * 60 : null;
};

const LETTER = /^[a-z]$/;

/** Keys of the letter pad for names that don't begin with a letter, and for all names. */
export const OTHER_LETTERS = "#";
export const SHOW_ALL = "Show All";

/** `filterBy` is a key of the letter pad; null shows everybody. */
const filterByFirstName = <Person extends Named>(
  people: readonly Person[],
  filterBy: string | null,
): readonly Person[] => {
  if (filterBy === null || filterBy === SHOW_ALL) return people;
  return people.filter(({ firstName }) => {
    const [initial] = (firstName ?? "").trim().toLowerCase();
    if (initial === undefined) return false;
    return filterBy === OTHER_LETTERS ? !LETTER.test(initial) : initial === filterBy.toLowerCase();
  });
};

export const filterAndSortPeople = <Person extends Named>(
  people: readonly Person[],
  filterBy: string | null,
): readonly Person[] =>
  filterByFirstName(people, filterBy).toSorted(
    getComparator(({ firstName, lastName }) => `${firstName ?? ""} ${lastName ?? ""}`),
  );

/** First names, with as many further letters as are needed to tell the people apart. */
export const getShortNames = (people: readonly Named[]): readonly string[] =>
  people.map((person) => {
    const { firstName, lastName } = person;
    const initial = lastName?.[0] ?? "";
    const namesakes = people.filter((other) => other !== person && other.firstName === firstName);
    if (namesakes.some((other) => (other.lastName?.[0] ?? "") === initial)) return getFullName(person);
    return namesakes.length > 0 && initial ? `${firstName ?? ""} ${initial}.` : (firstName ?? "");
  });
