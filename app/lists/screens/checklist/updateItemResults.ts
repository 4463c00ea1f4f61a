import { graphql } from "react-relay";
import type { RecordProxy, RecordSourceProxy } from "relay-runtime";
import { getContextInfo } from "../../../core/context";
import { nowInSeconds } from "../../../core/time";
import { hasValue, type ItemChanges } from "../../components/itemChange";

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
        resultDouble
        resultText
        person {
          id
          firstName
          lastName
        }
        itemResultHasItemFlags {
          id
          itemFlag {
            id
            symbol
            color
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

const clearResult = (item: RecordProxy): void => {
  for (const field of ["resultDouble", "resultText", "isMarkedNA"]) item.setValue(null, field);
  for (const field of ["resultItemOption", "resultPerson", "resultCompanyFile"]) item.setValue(null, field);
};

/** Shows an answer before it is written. When the write fails, the old one is back. */
export const userOptimisticUpdatersListItem =
  (itemResultId: string, changes: ItemChanges) =>
  (store: RecordSourceProxy): void => {
    const item = store.get(itemResultId);
    if (!item) return;
    const time = nowInSeconds();
    item.setValue(time, "updateTimestamp");
    if (!hasValue(changes)) {
      clearResult(item);
      item.setValue(null, "completionTimestamp").setValue(null, "person");
      return;
    }
    if (changes.resultDouble != null) item.setValue(changes.resultDouble, "resultDouble");
    if (changes.resultText) item.setValue(changes.resultText, "resultText");
    item.setValue(time, "completionTimestamp");
    const person = store.get(getContextInfo().personId ?? "");
    if (person) item.setLinkedRecord(person, "person");
  };
