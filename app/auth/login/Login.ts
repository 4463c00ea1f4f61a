import { graphql } from "react-relay";
import { nowInSeconds } from "../../core/time";
import { getCurrentModeInput } from "../../graphql/client/currentMode";
import { commitClientMutation } from "../../graphql/client/mutations";
import type { Login_updatePerson_Mutation } from "./__generated__/Login_updatePerson_Mutation.graphql";

// The file is named after its mutation, as Relay asks.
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
  const { errors } = await commitClientMutation<Login_updatePerson_Mutation>({
    mutation: updatePerson,
    variables: { input: { id: personId, lastLoginTimestamp: nowInSeconds(), mode: getCurrentModeInput() } },
  });
  if (errors) throw new Error("The login was not recorded", { cause: errors });
};
