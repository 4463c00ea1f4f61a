/*
 * Holds the GraphQL documents with which a person's record is read, renamed, edited and deleted.
 * The query and the profile mutation spread the same fragment, so a save brings back the fields
 * that the form shows. Relay merges each answer into its store by `id`, which is why the mutations
 * ask for it.
 */
import { graphql } from "react-relay";
import type { PersonDetailQuery } from "./__generated__/PersonDetailQuery.graphql";

/**
 * Without null, so callers must first handle an answer that has no person. The fragment is spread
 * unmasked, so its fields can be read directly from this type.
 */
export type ShownPerson = NonNullable<PersonDetailQuery["response"]["person"]>;

/** What the form of a person's record holds. */
graphql`
  fragment PersonDetail_record on Person {
    pin
    preferredLanguage
    phoneNumbers {
      id
      number
      typedNumber
      isPrimary
      carrier {
        id
        name
        displayName
      }
    }
    emails {
      id
      email
      isPrimary
    }
    roles {
      id
    }
    profilePic {
      id
      fileURI
    }
  }
`;

export const personDetailQuery = graphql`
  query PersonDetailQuery($id: ID!, $mode: ModeInput!) {
    person(id: $id) {
      id
      firstName
      lastName
      isActive
      isCompanyAdmin
      isContentGroupAdmin
      protected
      latestClockPunch {
        id
        clockInTimestamp
        clockOutTimestamp
      }
      ...PersonDetail_record @relay(mask: false)
    }
    roles(mode: $mode) {
      id
      name
    }
    mobileCarriers(mode: $mode) {
      id
      displayName
    }
  }
`;

export const updatePersonName = graphql`
  mutation PersonDetailName_updatePerson_Mutation($input: UpdatePersonInput!) {
    updatePerson(input: $input) {
      person {
        id
        firstName
        lastName
      }
    }
  }
`;

/**
 * A field added to the shared fragment is also fetched here after each save.
 */
export const updatePersonProfile = graphql`
  mutation PersonDetailProfile_updatePerson_Mutation($input: UpdatePersonInput!) {
    updatePerson(input: $input) {
      person {
        id
        ...PersonDetail_record @relay(mask: false)
      }
    }
  }
`;

/**
 * Deleting is an update: `useDeletePerson` sends `isActive: false` with it. The answer carries
 * only the id.
 */
export const deletePerson = graphql`
  mutation PersonDetailDelete_updatePerson_Mutation($input: UpdatePersonInput!) {
    updatePerson(input: $input) {
      person {
        id
      }
    }
  }
`;
