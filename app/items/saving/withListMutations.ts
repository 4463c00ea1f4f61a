/*
 * Sends the mutations for whole lists through one generic committer. An event's type picks the
 * GraphQL document from a table and, through a matching type map, fixes which payload and response
 * the compiler accepts. The outcome comes back only through the event's callbacks: a response goes
 * to onCompleted, while a failure is logged and then goes to onError.
 */
import { useMemo } from "react";
import { graphql, type GraphQLTaggedNode } from "relay-runtime";
import { logLists } from "../../core/logging";
import { type CommitConfig, useMutation } from "../../graphql/client";
import { types } from "../../listEngine/constants";
import type { withListMutations_assignItem_Mutation as AssignItem } from "./__generated__/withListMutations_assignItem_Mutation.graphql";
import type { withListMutations_createListInstance_Mutation as CreateList } from "./__generated__/withListMutations_createListInstance_Mutation.graphql";
import type { withListMutations_createNewListFromScratch_Mutation as CreateFromScratch } from "./__generated__/withListMutations_createNewListFromScratch_Mutation.graphql";
import type { withListMutations_retry_Mutation as Retry } from "./__generated__/withListMutations_retry_Mutation.graphql";
import type { withListMutations_submitListItems_Mutation as SubmitItems } from "./__generated__/withListMutations_submitListItems_Mutation.graphql";

/**
 * Three event types share this document, so a field added here is fetched for each of them. The
 * ids are selected beside the changing fields because Relay merges a response into its stored
 * records by id, which redraws the components that read those fields.
 */
const submitListItems = graphql`
  mutation withListMutations_submitListItems_Mutation($input: SubmitListItemsInput!) {
    submitListItems(input: $input) {
      listInstance {
        id
        completionTimestamp
        unsweptCount
        incompleteCount
        shouldHideComplete
        itemResults {
          id
          isSwept
          completionTimestamp
        }
        sourceItemResult {
          id
          listInstance {
            id
          }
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

/**
 * Has no entry in the table of mutations, so makeCommitter can't send it; code that needs it has
 * to import the document and commit it itself.
 */
export const updateListInstance = graphql`
  mutation withListMutations_title_Mutation($input: UpdateListInstanceInput!) {
    updateListInstance(input: $input) {
      listInstance {
        id
        instanceTitle
        deadlineTimestamp
        expireTimestamp
        completionTimestamp
      }
    }
  }
`;

/**
 * Selects the assignment of the result and also that of its template, so one response updates the
 * links on both records.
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

export const createListInstance = graphql`
  mutation withListMutations_createListInstance_Mutation($input: CreateListInstanceInput!) {
    createListInstance(input: $input) {
      listInstance {
        id
        displayTimestamp
      }
    }
  }
`;

const createNewListFromScratch = graphql`
  mutation withListMutations_createNewListFromScratch_Mutation($input: CreateNewListFromScratchInput!) {
    createNewListFromScratch(input: $input) {
      listInstance {
        id
        displayTimestamp
      }
    }
  }
`;

const retryListInstanceMutation = graphql`
  mutation withListMutations_retry_Mutation($input: RetryListInstanceInput!) {
    retryListInstance(input: $input) {
      listInstance {
        id
      }
    }
  }
`;

/** By the type of what people do. Items are answered through `useItemValueChange`, which asks first. */
interface Operations {
  readonly [types.USER_SUBMIT_LIST_ITEMS]: SubmitItems;
  readonly [types.USER_SWEEPS_LIST_ITEMS]: SubmitItems;
  readonly [types.USER_SUBMITS_LIST]: SubmitItems;
  readonly [types.USER_ASSIGNS_ITEM]: AssignItem;
  readonly [types.CREATES_LIST_INSTANCE]: CreateList;
  readonly [types.CREATES_LIST_FROM_SCRATCH]: CreateFromScratch;
  readonly [types.RETRY_LIST_INSTANCE]: Retry;
}

/**
 * The Record type demands a document for every key of Operations, so a new operation without one
 * doesn't compile. GraphQLTaggedNode says nothing about variables or response, however, so whoever
 * edits a pair has to keep it in step with Operations by hand.
 */
const mutations: Readonly<Record<keyof Operations, GraphQLTaggedNode>> = {
  [types.USER_SUBMIT_LIST_ITEMS]: submitListItems,
  [types.USER_SWEEPS_LIST_ITEMS]: submitListItems,
  [types.USER_SUBMITS_LIST]: submitListItems,
  [types.USER_ASSIGNS_ITEM]: assignListItem,
  [types.CREATES_LIST_INSTANCE]: createListInstance,
  [types.CREATES_LIST_FROM_SCRATCH]: createNewListFromScratch,
  [types.RETRY_LIST_INSTANCE]: retryListInstanceMutation,
};

/**
 * Type ties the three parts together: with USER_ASSIGNS_ITEM, for example, the payload has to be
 * the input of AssignItem, and onCompleted receives its response.
 */
interface ListEvent<Type extends keyof Operations> {
  readonly type: Type;
  /** The fields of the input. */
  readonly payload: NonNullable<CommitConfig<Operations[Type]>["variables"]>;
  readonly onCompleted?: (response: Operations[Type]["response"]) => void;
  /** Nothing was changed. */
  readonly onError?: (error: unknown) => void;
}

type ListCommitter = <Type extends keyof Operations>(event: ListEvent<Type>) => void;

/** Writes what people do with a list as a whole. */
export const useListMutations = (): { readonly makeCommitter: ListCommitter } => {
  const mutate = useMutation();
  // Keeps makeCommitter the same function until mutate changes, so it can stand in dependency
  // lists of hooks without triggering them on each render.
  return useMemo(() => {
    const commit = async <Type extends keyof Operations>({
      type,
      payload,
      onCompleted,
      onError,
    }: ListEvent<Type>): Promise<void> => {
      // A rejected promise is turned into the shape of a normal result, so both kinds of failure
      // take the one path below.
      const { response, error } = await mutate
        .commitMutationAsync<Operations[Type]>({ mutation: mutations[type], variables: payload })
        .catch((failure: unknown) => ({ response: undefined, error: failure }));
      // Stands after the catch, so an exception thrown inside onCompleted is neither logged here
      // nor passed to onError.
      if (response) return onCompleted?.(response);
      logLists.error("LIST_MUTATION_FAILED", error, { type });
      onError?.(error);
    };
    // Drops the promise: callers can't await the write and have to continue in the callbacks.
    return { makeCommitter: (event) => void commit(event) };
  }, [mutate]);
};
