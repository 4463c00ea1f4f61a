import { graphql } from "relay-runtime";

// Whatever an answer changes comes back with it: other items, the counts of the list, and those of the submit button.
export const updateItemResultsMutation = graphql`
  mutation updateItemResultsMutation($input: UpdateListInstanceFromItemResultsChangeInput!) {
    updateListInstanceFromItemResultsChange(input: $input) {
      itemResults {
        id
        completionTimestamp
        updateTimestamp
        systemRecorded
        isDisplayed
        isMarkedNA
        auditCount
        resultDouble
        resultText
        resultPerson {
          id
        }
        resultItemOption {
          id
        }
        resultItemOptions {
          id
        }
        resultAssets {
          id
        }
        resultCompanyFiles {
          id
          fileURI
          thumbnail {
            id
            fileURI
          }
        }
        peripheral {
          id
          type
        }
        person {
          id
          firstName
          lastName
        }
        itemResultHasItemFlags {
          id
          conditionStatus
          itemFlag {
            id
            symbol
            color
          }
        }
        correctiveActions {
          id
          completionTimestamp
          incompleteCount
          lateCount
          onTimeCount
        }
        listInstance {
          id
          completionTimestamp
          updateTimestamp
          incompleteCount
          lateCount
          onTimeCount
          unsweptCount
          score
          maxPossibleScore
        }
      }
      listInstanceItemCounts {
        id
        blockedCount
        incompleteCount
        pendingCount
        unsweptCount
      }
    }
  }
`;
