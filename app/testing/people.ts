import { toGlobalId } from "../core/globalId";

/** Ids as they really are: 32 hex digits, told apart by their start. */
export const idOf = (name: string): string =>
  Array.from(name, (letter) => letter.charCodeAt(0).toString(16))
    .join("")
    .padEnd(32, "0")
    .slice(0, 32);

const person = (firstName: string, lastName: string) => ({
  id: toGlobalId("Person", idOf(firstName.toLowerCase())),
  firstName,
  lastName,
});

/** Who works in the tests. Their rows have the ids `idOf("ana")` and `idOf("ben")`. */
export const ana = person("Ana", "Ruiz");
export const ben = person("Ben", "Adler");

/** Who may change what is kept for managers. */
export const asManager = (person: typeof ana) => ({
  ...person,
  roles: [{ id: "manager", isDeviceAdmin: true, isLocationAdmin: true }],
});

/** The personal token of somebody who works for the maker. */
export const makersToken = `.${btoa(JSON.stringify({ isKevraAdmin: true }))}.`;
