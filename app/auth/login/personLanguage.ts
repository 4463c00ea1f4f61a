import { graphql } from "react-relay";

export const personLanguageQuery = graphql`
  query PersonQuery($id: ID!, $mode: ModeInput!) {
    person(id: $id, mode: $mode) {
      id
      firstName
      language
    }
  }
`;

/** Asks for the changed fields, so that all lists of people show them. */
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
