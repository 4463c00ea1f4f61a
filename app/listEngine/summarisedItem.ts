import { graphql } from "relay-runtime";

// The fields that `getAnswerText` needs. Queries spread this fragment unmasked.
graphql`
  fragment summarisedItem_itemResult on ItemResult {
    completionTimestamp
    updateTimestamp
    isMarkedNA
    resultDouble
    resultText
    resultPerson {
      id
      firstName
      lastName
    }
    resultItemOption {
      id
      value
    }
    resultItemOptions {
      id
      value
    }
    resultAssets {
      id
      name
    }
    resultCompanyFile {
      fileURI
    }
    resultCompanyFiles {
      id
    }
    person {
      firstName
      lastName
    }
    itemTemplate {
      text
      type
      unit
      formulaOutputFormat
      naType
    }
    listInstance {
      completionTimestamp
      sourceItemResult {
        itemTemplate {
          naType
        }
      }
    }
  }
`;
