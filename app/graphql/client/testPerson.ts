import { graphql } from "relay-runtime";

// Operations for the tests of this folder.

export const personQuery = graphql`
  query testPersonQuery($id: ID!, $mode: ModeInput) {
    person(id: $id, mode: $mode) {
      id
      firstName
      lastName
    }
  }
`;

export const updatePerson = graphql`
  mutation testPersonMutation($input: UpdatePersonInput!) {
    updatePerson(input: $input) {
      person {
        id
        firstName
      }
    }
  }
`;
