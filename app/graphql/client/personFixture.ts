/*
 * The mutation selects `id` as well, so that Relay writes the new `firstName` into the same record
 * that the query reads.
 */
import { graphql } from "relay-runtime";

// Operations for the tests of this folder.

export const personQuery = graphql`
  query personFixtureQuery($id: ID!, $mode: ModeInput) {
    person(id: $id, mode: $mode) {
      id
      firstName
      lastName
    }
  }
`;

export const updatePerson = graphql`
  mutation personFixtureMutation($input: UpdatePersonInput!) {
    updatePerson(input: $input) {
      person {
        id
        firstName
      }
    }
  }
`;
