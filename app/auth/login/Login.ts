import { graphql } from "react-relay";
import { onError } from "../../core/logging";
import { nowInSeconds } from "../../core/time";
import { commitInBackground } from "../../graphql/client/mutations";
import type { Person } from "../../state/auth/person";
import { readPerson } from "../readPerson";
import type { Login_updatePerson_Mutation } from "./__generated__/Login_updatePerson_Mutation.graphql";
import { getTimeoutSeconds } from "./people";

const updatePerson = graphql`
  mutation Login_updatePerson_Mutation($input: UpdatePersonInput!) {
    updatePerson(input: $input) {
      person {
        id
        lastLoginTimestamp
      }
    }
  }
`;

/** Writes the login into the person's row, which the next sync sends. */
const recordLogin = async (personId: string): Promise<void> => {
  await commitInBackground<Login_updatePerson_Mutation>({
    mutation: updatePerson,
    variables: { id: personId, lastLoginTimestamp: nowInSeconds() },
  });
};

interface Session {
  readonly person: Person;
  readonly timeoutSeconds: number | null;
}

/**
 * Called after the right PIN: records the login and gives the arguments of `userLogin`. `personId` is a global id, the
 * timeout is in minutes.
 */
export const beginSession = async (personId: string, companyTimeout: number | null): Promise<Session> => {
  recordLogin(personId).catch((reason: unknown) => onError("login error", reason));
  const person = await readPerson(personId);
  if (!person) throw new Error("The person is no longer there");
  return { person, timeoutSeconds: getTimeoutSeconds(companyTimeout, person.roles) };
};
