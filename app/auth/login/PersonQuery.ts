import { graphql } from "react-relay";

// The file is named after its query, as Relay asks.
export const personLanguageQuery = graphql`
  query PersonQuery($id: ID!, $mode: ModeInput!) {
    person(id: $id, mode: $mode) {
      id
      firstName
      language
    }
  }
`;

/** What the answer holds, every list of people shows too. */
export const updatePersonLanguage = graphql`
  mutation PersonQuery_updatePerson_Mutation($input: UpdatePersonInput!) {
    updatePerson(input: $input) {
      person {
        id
        preferredLanguage
        language
      }
    }
  }
`;
