import { stringifyQuery } from "../../../router/queryString";
import { ADMINS } from "../../paths";

interface Person {
  readonly id: string;
  readonly emails?: readonly unknown[] | null;
  readonly phoneNumbers?: readonly unknown[] | null;
}

/** The contact details that somebody has typed for a person. */
export interface Contact {
  readonly email?: string;
  readonly phoneNumber?: string;
  /** The carrier's id. */
  readonly mobileCarrier?: string;
}
export type Contacts = Readonly<Record<string, Contact | undefined>>;

const lacksEmail = ({ emails }: Person): boolean => !emails?.length;
const lacksPhone = ({ phoneNumbers }: Person): boolean => !phoneNumbers?.length;

export const isReachable = (person: Person): boolean => !lacksEmail(person) && !lacksPhone(person);

/** The contact details that the person lacks. */
export const getMissing = (person: Person) => ({ email: lacksEmail(person), phone: lacksPhone(person) });

/** Whether somebody still lacks contact details, with what has been typed. */
export const hasMissingContact = (people: readonly Person[], contacts: Contacts): boolean =>
  people.length === 0 ||
  people.some((person) => {
    const { email, phoneNumber, mobileCarrier } = contacts[person.id] ?? {};
    if (lacksEmail(person) && !email) return true;
    return lacksPhone(person) && (!phoneNumber || !mobileCarrier);
  });

/** The typed details in the form for the server. */
export const getContactInputs = (contacts: Contacts) => {
  const entries = Object.entries(contacts).map(([personId, contact]) => ({ personId, ...contact }));
  return {
    sensorAdminEmails: entries.flatMap(({ personId, email }) => (email ? { personId, email } : [])),
    sensorAdminPhones: entries.flatMap(({ personId, phoneNumber: number, mobileCarrier }) =>
      number ? { personId, number, mobileCarrierId: mobileCarrier } : [],
    ),
  };
};

/** The address of a step. It carries the ids of the chosen people, separated by commas. */
export const getAdminsRoute = (step: keyof typeof ADMINS, personIds: readonly string[]): string =>
  `${ADMINS[step]}?${stringifyQuery({ personIds: personIds.join(",") })}`;

export const getPersonIdsFromURLPath = (search: string): readonly string[] =>
  (new URLSearchParams(search).get("personIds") ?? "").split(",").filter(Boolean);
