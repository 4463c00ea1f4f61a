import { toGlobalId } from "../core/globalId";

/** An id in its real form, 32 hex digits, which begins with the letters of the name. */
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

/** The people in the tests. Their rows have the ids `idOf("ana")` and so on. */
export const ana = person("Ana", "Ruiz");
export const ben = person("Ben", "Adler");
export const cem = person("Cem", "Aydin");

/** The person with a manager's rights. */
export const asManager = (person: typeof ana) => ({
  ...person,
  roles: [{ id: "manager", isDeviceAdmin: true, isLocationAdmin: true }],
});

/** The person with the right to read the logbook. */
export const asLogbookReader = (person: typeof ana) => ({
  ...person,
  roles: [{ id: "chefs", name: "Chefs", isLogbookAdmin: true }],
});

/** The token of a person who works for the maker. */
export const makersToken = `.${btoa(JSON.stringify({ isKevraAdmin: true }))}.`;
