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

export const shiftsQuery = graphql`
  query testPersonShifts_online_Query($id: ID!) {
    person(id: $id) {
      id
      firstName
    }
    here: scheduleShift(parentId: "here") {
      id
      person {
        id
        firstName
      }
    }
    there: scheduleShift(parentId: "there") {
      id
      person {
        id
        firstName
      }
    }
  }
`;

export const assigneeQuery = graphql`
  query testPersonAssignee_online_Query {
    scheduleShift(parentId: "there") {
      id
      person {
        id
        lastName
      }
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
