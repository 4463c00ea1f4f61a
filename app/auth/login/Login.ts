import { graphql } from "react-relay";
import { nowInSeconds } from "../../core/time";
import { commitInBackground } from "../../graphql/client/mutations";
import type { Login_updatePerson_Mutation } from "./__generated__/Login_updatePerson_Mutation.graphql";

export const updatePerson = graphql`
  mutation Login_updatePerson_Mutation($input: UpdatePersonInput!) {
    updatePerson(input: $input) {
      person {
        id
        lastLoginTimestamp
      }
    }
  }
`;

/** Notes the login on the person's row, which goes up with the next sync. `personId` is a global id. */
export const recordLogin = async (personId: string): Promise<void> => {
  await commitInBackground<Login_updatePerson_Mutation>({
    mutation: updatePerson,
    variables: { id: personId, lastLoginTimestamp: nowInSeconds() },
  });
};
