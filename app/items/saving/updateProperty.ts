import { graphql } from "relay-runtime";
import { fromGlobalId } from "../../core/globalId";
import { commitInBackground } from "../../graphql/client/mutations";
import type { updatePropertyMutation as Mutation } from "./__generated__/updatePropertyMutation.graphql";
import { userOptimisticUpdatersListItem } from "./optimisticAnswer";
import type { ChangedItem, ItemChanges, SavedItemResult } from "./types";

// The fields of a work order's item, under the names that items of lists have.
graphql`
  fragment updateProperty_property on WorkOrderInstanceProperty {
    id
    completionTimestamp
    updateTimestamp
    resultDouble: propertyDouble
    resultText: propertyText
    resultPerson: propertyPerson {
      id
    }
    resultItemOption: propertyItemOption {
      id
    }
    resultItemOptions: propertyItemOptions {
      id
    }
    resultAssets: propertyAssets {
      id
      name
    }
    resultCompanyFiles: propertyCompanyFiles {
      id
      fileURI
      thumbnail {
        id
        fileURI
      }
    }
    person {
      id
      firstName
      lastName
    }
  }
`;

const mutation = graphql`
  mutation updatePropertyMutation($input: UpdateWorkOrderInstancePropertyInput!) {
    updateWorkOrderInstanceProperty(input: $input) {
      workOrderInstanceProperty {
        ...updateProperty_property @relay(mask: false)
      }
    }
  }
`;

/** Whether the item belongs to a work order. */
export const isProperty = ({ id }: Pick<ChangedItem, "id">): boolean =>
  fromGlobalId(id).type === "WorkOrderInstanceProperty";

const VALUES = ["resultIds", "resultId", "resultDouble", "resultText", "photos"] as const;

/** The value in a change, of whatever kind. Null clears the answer. */
const getPropertyResult = (changes: ItemChanges) => {
  const name = VALUES.findLast((value) => value in changes);
  return name === undefined ? null : (changes[name] ?? null);
};

/** Writes the answer to an item of a work order. */
export async function updateProperty(
  { id, itemTemplate }: ChangedItem,
  given: ItemChanges,
  online?: boolean,
): Promise<readonly SavedItemResult[]> {
  // Left out: items of a work order are marked as not applicable only when it is closed.
  const { isMarkedNA: _, ...changes } = given;
  const { auditComment, completionTimestamp, personId } = changes;
  const { payload } = await commitInBackground<Mutation>({
    mutation,
    variables: {
      id,
      property: getPropertyResult(changes),
      // Null while a stopwatch runs: it has a value, but isn't completed.
      ...(completionTimestamp === null && { completionTimestamp }),
      ...(auditComment && { auditComment }),
    },
    optimisticUpdater: userOptimisticUpdatersListItem({
      ...changes,
      itemId: id,
      itemType: itemTemplate?.type,
    }),
    personId,
    online,
    withoutClientMutationId: true,
  });
  return [payload.workOrderInstanceProperty ?? []].flat();
}
