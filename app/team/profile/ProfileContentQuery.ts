import { graphql } from "react-relay";

export const profileContentQuery = graphql`
  query ProfileContentQuery($id: ID!, $mode: ModeInput!) {
    person(id: $id) {
      id
      firstName
      lastName
      preferredLanguage
      profilePic {
        id
        fileURI
      }
      phoneNumbers {
        id
        number
        typedNumber
        isPrimary
        carrier {
          id
        }
      }
      emails {
        id
        email
        isPrimary
      }
    }
    mobileCarriers(mode: $mode) {
      id
      displayName
    }
  }
`;

export const updatePersonLanguage = graphql`
  mutation ProfileContentQuery_Language_updatePerson_Mutation($input: UpdatePersonInput!) {
    updatePerson(input: $input) {
      person {
        id
        preferredLanguage
      }
    }
  }
`;

export const updatePersonCarrier = graphql`
  mutation ProfileContentQuery_Carrier_updatePerson_Mutation($input: UpdatePersonInput!) {
    updatePerson(input: $input) {
      person {
        id
        phoneNumbers {
          id
          number
          typedNumber
          isPrimary
          carrier {
            id
          }
        }
      }
    }
  }
`;
