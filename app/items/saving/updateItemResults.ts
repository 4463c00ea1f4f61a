import { graphql, type SelectorStoreUpdater } from "relay-runtime";
import type { updateItemResultsMutation as Mutation } from "./__generated__/updateItemResultsMutation.graphql";
import type { ListInstancesArguments } from "./listInstancesArguments";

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

type Payload = Mutation["response"]["updateListInstanceFromItemResultsChange"];

/** A list that an answer completed leaves the lists that the overview has read with these arguments. */
export const updateItemResultsUpdater =
  (config: ListInstancesArguments): SelectorStoreUpdater<Mutation["response"]> =>
  (store, response) => {
    const payload: Payload = response?.updateListInstanceFromItemResultsChange;
    const list = payload?.itemResults?.[0]?.listInstance;
    if (!list?.completionTimestamp) return;
    const root = store.getRoot();
    const lists = root.getLinkedRecords("listInstances", config);
    if (!lists) return;
    const others = lists.filter((other) => other && other.getDataID() !== list.id);
    root.setLinkedRecords(others, "listInstances", config);
  };
