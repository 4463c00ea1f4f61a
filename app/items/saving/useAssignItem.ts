/*
 * Gives components a function that assigns an item to a person or removes the assignment. The
 * caller passes the item, the id of the person and the kind of assignment; the hook adds who
 * assigns and when, and leaves the commit and the report of a failure to `useSave`.
 */
import { graphql } from "relay-runtime";
import { useAuth } from "../../auth/components/AuthProvider";
import { logLists } from "../../core/logging";
import { nowInSeconds } from "../../core/time";
import { t } from "../../core/translator";
import { useSave } from "../../graphql/client";
import type { withListMutations_assignItem_Mutation as Mutation } from "./__generated__/withListMutations_assignItem_Mutation.graphql";

/**
 * Asks for the assignment on both the result and its template, with ids, so that Relay updates
 * both records in its store from one response.
 */
const assignListItem = graphql`
  mutation withListMutations_assignItem_Mutation($input: AssignListItemInput!) {
    assignListItem(input: $input) {
      itemResult {
        id
        itemAssignment {
          id
          shouldPersist
          assignedPerson {
            id
            firstName
            lastName
          }
        }
        itemTemplate {
          id
          itemAssignment {
            id
          }
        }
      }
    }
  }
`;

interface AssignedItem {
  readonly id: string;
  readonly itemTemplate?: { readonly id: string } | null;
}

/** Assigns an item to a person, in this list or also in all later ones, or takes it from them. */
export const useAssignItem = () => {
  const { authedPersonId } = useAuth();
  // The time is read when the mutation is committed, whereas the assigner is whoever was signed in
  // at the last render.
  const { save } = useSave(
    (
      commit,
      { id, itemTemplate }: AssignedItem,
      selectedPersonId: string,
      assignmentAction: "TEMPORARY" | "PERMANENT" | "REMOVE",
    ) =>
      commit<Mutation>({
        mutation: assignListItem,
        variables: {
          resultId: id,
          itemTemplateId: itemTemplate?.id ?? "",
          selectedPersonId,
          assignerId: authedPersonId,
          assignedTimestamp: nowInSeconds(),
          assignmentConfig: { assignmentAction },
        },
      }),
    {
      isTap: true,
      event: "ITEM_NOT_ASSIGNED",
      text: t("The item was not assigned."),
      log: logLists,
    },
  );
  return save;
};
