/*
 * Chooses between the submit button of a checklist and that of a form, and feeds both with the
 * same counts. These come from the stored list, or are worked out here as long as answers are
 * entered but not yet saved. A press that comes too early leads to the first missing item and
 * shows a message, which a ref tracks so that it can be hidden when the list changes.
 */
import { useEffect, useRef } from "react";
import { graphql, useFragment, useRelayEnvironment } from "react-relay";
import SnackbarManager from "../../../../components/snackbar/SnackbarManager";
import { t } from "../../../../core/translator";
import type { ItemResultRecord } from "../../../../items/components/records/itemResultRecord";
import { saveAllAnswers } from "../../../../items/saving/saveAllAnswers";
import { useEntered, withEntered } from "../../../../items/saving/unsavedAnswers";
import { checkIsDone } from "../../../../items/saving/useLeaveWhenDone";
import { getCounts } from "../../../../listEngine/counts/getCounts";
import type { SubmitButton_listInstance$key } from "./__generated__/SubmitButton_listInstance.graphql";
import { ChecklistSubmitButton, FormSubmitButton, type SubmitPlace } from "./buttons";
import type { ListSubmission } from "./useSubmitList";

const fragment = graphql`
  fragment SubmitButton_listInstance on ListInstance {
    id
    shouldHideComplete
    ruleAction {
      id
      variables
    }
    # The same record comes back with every answer, so that the button follows it.
    listInstanceItemCounts {
      id
      blockedCount
      incompleteCount
      pendingCount
      unsweptCount
    }
  }
`;

const MISSING = {
  checklist: { one: "1 item is not done yet.", other: "%{count} items are not done yet." },
  // Says "required", since the header's count includes the optional items, which a form doesn't need.
  form: { one: "1 required item is not done yet.", other: "%{count} required items are not done yet." },
};

interface Props {
  readonly listInstance: SubmitButton_listInstance$key;
  readonly submission: ListSubmission;
  readonly getItemResults: () => readonly ItemResultRecord[];
  readonly showItem: (itemResultId: string) => void;
  readonly place: SubmitPlace;
}

/**
 * People submit the finished items of a checklist as often as they want, and it is completed with the last one. A form
 * is submitted once, when no required item is open.
 */
export const SubmitButton = ({
  listInstance,
  submission: { isSubmitting, submit },
  getItemResults,
  showItem,
  place,
}: Props) => {
  const list = useFragment(fragment, listInstance);
  const environment = useRelayEnvironment();
  const stored = list.listInstanceItemCounts;
  const entered = useEntered();
  // Puts the entered answers over the stored ones. Reading the items on each call keeps the result
  // up to date when a press comes later.
  const getItems = () => withEntered(getItemResults(), entered);

  // The message about missing items goes with its list: it would cover the next list's button and seem to be about that
  // one.
  const isMissingShown = useRef(false);
  // Does its work only in the cleanup, which runs when another list's id arrives or the button
  // unmounts. The ref keeps it from hiding a message that came from elsewhere.
  useEffect(
    () => () => {
      if (isMissingShown.current) SnackbarManager.hide();
    },
    [list.id],
  );
  const showWhatIsMissing = () => {
    const items = getItems();
    const { blocked, incomplete, pending } = getCounts({ itemResults: items });
    // A set, because an item can be both blocked and open: blocked a with incomplete a and b gives
    // a count of 2, not 3.
    const missing = new Set([...blocked.ids, ...(list.shouldHideComplete ? incomplete : pending).ids]);
    // Searches the items instead of the set, so people are led to the topmost missing one in list
    // order.
    const first = items.find(({ id }) => missing.has(id));
    if (!first) return;
    showItem(first.id);
    SnackbarManager.show(
      t(MISSING[list.shouldHideComplete ? "checklist" : "form"], { count: missing.size }),
      {
        onFinished: () => (isMissingShown.current = false),
      },
    );
    // Set after show, so that an onFinished which show may trigger for an earlier message can't
    // leave it false.
    isMissingShown.current = true;
  };
  // Without stored counts the zeros below would look like a finished list, so the button stays
  // disabled until they are there.
  const props = {
    listInstance: list,
    itemCounts:
      entered.size > 0
        ? getCounts({ itemResults: getItems() })
        : {
            blocked: { count: stored?.blockedCount ?? 0 },
            incomplete: { count: stored?.incompleteCount ?? 0 },
            pending: { count: stored?.pendingCount ?? 0 },
            unswept: { count: stored?.unsweptCount ?? 0 },
          },
    disabled: isSubmitting || !stored,
    loading: isSubmitting,
    place,
    onPressTooEarly: showWhatIsMissing,
  };
  // Only the form gets the means to save all answers and to check whether the list is already
  // done, as it is submitted just once.
  return list.shouldHideComplete ? (
    <ChecklistSubmitButton {...props} onPress={() => void submit()} />
  ) : (
    <FormSubmitButton
      {...props}
      saveAnswers={() => saveAllAnswers(getItemResults)}
      checkIsSubmitted={() => checkIsDone(environment, list.id)}
      onPress={() => void submit()}
    />
  );
};
