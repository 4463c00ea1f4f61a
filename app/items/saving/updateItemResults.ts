/*
 * Saves a changed answer to one item of a list and shows it before the write is through. The
 * change, completed with the item's id and type, feeds both the input of the mutation and the
 * optimistic updater, so what is shown at once and what is sent come from the same data. The
 * response brings new fields for the changed items and the counts of their list, which Relay
 * merges into its store by id. The items of the response also go back to the caller.
 */
import { graphql } from "relay-runtime";
import { commitInBackground } from "../../graphql/client/mutations";
import { SyncSubscriptionRegistry } from "../../graphql/client/SyncSubscriptionRegistry";
import { updateListInstanceFromItemResultChangeFieldsBuilder } from "../../listEngine/answers/fieldsBuilder";
import { ITEM_TYPES } from "../../listEngine/itemTypes";
import type { updateItemResultsMutation as Mutation } from "./__generated__/updateItemResultsMutation.graphql";
import { userOptimisticUpdatersListItem } from "./optimisticAnswer";
import type { ChangedItem, ItemChanges, SavedItemResult } from "./types";

// Asks for all that an answer can change: other items, the counts of the list, and those for the submit button.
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
          ruleAction {
            id
            isRequired
            variables
          }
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

/** Writes the answer to an item of a list. Gives that item first, then those that changed with it. */
export async function updateItemResult(
  { id, itemTemplate }: ChangedItem,
  changes: ItemChanges,
): Promise<readonly SavedItemResult[]> {
  // The id and type come after the spread, so nothing in `changes` can override them. A change {
  // resultText: "Clam chowder" } to item "soup" becomes that text with itemId "soup" and the type
  // of its template, which is undefined without one.
  const payload = { ...changes, itemId: id, itemType: itemTemplate?.type };
  // If this rejects, the error goes to the caller, and the refresh for sections below is skipped.
  const { payload: answer } = await commitInBackground<Mutation>({
    mutation: updateItemResultsMutation,
    variables: { itemResults: [updateListInstanceFromItemResultChangeFieldsBuilder({ payload })] },
    optimisticUpdater: userOptimisticUpdatersListItem(payload),
    personId: changes.personId,
  });
  // The items below have changed too, and a section shows their counts.
  if (itemTemplate?.type === ITEM_TYPES.SUB_LIST) SyncSubscriptionRegistry.showSaved();
  // Keeps the order of the response, since nothing is sorted here. Null becomes an empty list, so
  // callers can't count on a first item.
  return answer.itemResults ?? [];
}
