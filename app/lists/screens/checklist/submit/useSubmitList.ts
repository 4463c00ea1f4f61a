import { useDispatch } from "react-redux";
import { graphql, useFragment } from "react-relay";
import { usePromisePortal } from "../../../../components";
import SnackbarManager from "../../../../components/snackbar/SnackbarManager";
import { getContextInfo } from "../../../../core/context";
import { FlowMetrics, logLists } from "../../../../core/logging";
import { t } from "../../../../core/translator";
import { type Commit, useSave } from "../../../../graphql/client";
import type { ItemResultRecord } from "../../../../items/components/records/itemResultRecord";
import type { GoToListInstance } from "../../../../items/navigation/openList";
import { getListInstanceIdFromPath, LIST_TEMPLATE_CONFIGURATION } from "../../../../items/navigation/paths";
import { saveAllAnswers } from "../../../../items/saving/saveAllAnswers";
import { useListValidation } from "../../../../items/saving/useListValidation";
import { refreshListInstancesDisplay } from "../../../../items/state/lists";
import { ERRORS } from "../../../../listEngine/constants";
import { useHistory } from "../../../../router";
import { stringifyQuery } from "../../../../router/queryString";
import { confirmFollowUp } from "../../../components/confirmations";
import { type OfferedList, useEnsureCanEndList } from "../../../components/listRights";
import type {
  useSubmitList_listInstance$data,
  useSubmitList_listInstance$key,
} from "./__generated__/useSubmitList_listInstance.graphql";
import type { withListMutations_submitListItems_Mutation as Mutation } from "./__generated__/withListMutations_submitListItems_Mutation.graphql";
import { FlaggedItemSummary } from "./FlaggedItemSummary";

const fragment = graphql`
  fragment useSubmitList_listInstance on ListInstance {
    id
    shouldHideComplete
    listTemplate {
      id
      title
      displayListSummary
      shouldPromptAdhocOnCompletion
      onCompletionAdHocPromptDueDuration
      onCompletionAdHocPromptDueDurationInterval
      defaultAdHocExpirationDuration
      defaultAdHocExpirationDurationInterval
    }
  }
`;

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

type Template = NonNullable<useSubmitList_listInstance$data["listTemplate"]>;

/** Path of the form for another list from the same template. */
const getFollowUpPath = (template: Template): string => {
  const query = stringifyQuery({
    dueTime: template.onCompletionAdHocPromptDueDuration,
    dueTimeInterval: template.onCompletionAdHocPromptDueDurationInterval,
    expireTime: template.defaultAdHocExpirationDuration,
    expireTimeInterval: template.defaultAdHocExpirationDurationInterval,
  });
  return `${LIST_TEMPLATE_CONFIGURATION}/${template.id}?${query}`;
};

type SubmittedList = NonNullable<Mutation["response"]["submitListItems"]>["listInstance"];

interface Options {
  /** Completes the list even when items are open. */
  readonly forceComplete?: boolean;
}

export interface ListSubmission {
  readonly isSubmitting: boolean;
  readonly submit: (options?: Options) => Promise<unknown>;
}

interface Screen {
  readonly listInstance: useSubmitList_listInstance$key;
  readonly getItemResults: () => readonly ItemResultRecord[];
  readonly goToListInstance: GoToListInstance;
}

/** Submits the finished items of a list. When this completes the list, leads on to what follows it. */
export const useSubmitList = ({ listInstance, getItemResults, goToListInstance }: Screen): ListSubmission => {
  const { id, shouldHideComplete, listTemplate } = useFragment(fragment, listInstance);
  const dispatch = useDispatch();
  const history = useHistory();
  const { showPortalAsync } = usePromisePortal();
  const { errorOnCreatingListInstance } = useListValidation();
  const ensureCanEndList = useEnsureCanEndList(listTemplate?.id ?? "");

  const finish = async (source: NonNullable<SubmittedList>["sourceItemResult"]): Promise<void> => {
    const { personId } = getContextInfo();
    dispatch(refreshListInstancesDisplay());
    FlowMetrics.end("list_submit", { endId: id });
    // Not for a sub-list: the list around it is still open, and its item shows what has been done.
    if (!source) SnackbarManager.show(t("List submitted"));
    if (listTemplate?.displayListSummary) await showPortalAsync(FlaggedItemSummary, { listInstanceId: id });
    // The summary also closes when its person is signed out, and the next one has submitted nothing.
    const isAsked = listTemplate?.shouldPromptAdhocOnCompletion && getContextInfo().personId === personId;
    if (isAsked && (await confirmFollowUp(listTemplate.title ?? ""))) {
      const offer: OfferedList = { offeredTo: personId };
      return history.push(getFollowUpPath(listTemplate), offer);
    }
    if (getListInstanceIdFromPath(history.location.pathname) !== id) return;
    if (source?.listInstance) goToListInstance(source.listInstance.id, { sourceItemResultId: source.id });
    else goToListInstance();
  };

  const submitItems = async (commit: Commit, { forceComplete }: Options = {}): Promise<void> => {
    // A checklist goes on with its open items.
    if (!(await saveAllAnswers(getItemResults, forceComplete || !shouldHideComplete))) return;
    const { payload } = await commit<Mutation>({
      mutation: submitListItems,
      variables: { listInstanceId: id, forceComplete },
    });
    const list = payload.listInstance;
    if (list?.completionTimestamp) void finish(list.sourceItemResult);
  };
  const { save: submit, isSaving: isSubmitting } = useSave(submitItems, {
    isTap: true,
    ensure: async ({ forceComplete } = {}) => !forceComplete || ensureCanEndList(),
    event: "LIST_NOT_SUBMITTED",
    text: (error) => {
      if (error.message === ERRORS.STOPWATCH_RUNS)
        return t("A stopwatch is still running in a sub-list. Stop it first.");
      return errorOnCreatingListInstance(error) ? null : t("The list was not submitted.");
    },
    log: logLists,
  });
  return { isSubmitting, submit };
};
