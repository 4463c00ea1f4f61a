import { useEffect, useRef } from "react";
import { graphql, useFragment } from "react-relay";
import SnackbarManager from "../../../../components/snackbar/SnackbarManager";
import { t } from "../../../../core/translator";
import type { ItemResultRecord } from "../../../../items/components/records/itemResultRecord";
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
  // The header counts the optional ones too, which nobody has to do in a form.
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
 * A checklist submits what is done, as often as wanted, and is over with its last item. A form is submitted once, when
 * nothing required is open.
 */
export const SubmitButton = ({
  listInstance,
  submission: { isSubmitting, submit },
  getItemResults,
  showItem,
  place,
}: Props) => {
  const list = useFragment(fragment, listInstance);
  const counts = list.listInstanceItemCounts;

  // It would speak of the next list, and lie over that one's button.
  const isMissingShown = useRef(false);
  useEffect(
    () => () => {
      if (isMissingShown.current) SnackbarManager.hide();
    },
    [list.id],
  );
  const showWhatIsMissing = () => {
    const items = getItemResults();
    const { blocked, incomplete, pending } = getCounts({ itemResults: items });
    const missing = new Set([...blocked.ids, ...(list.shouldHideComplete ? incomplete : pending).ids]);
    const first = items.find(({ id }) => missing.has(id));
    if (!first) return;
    showItem(first.id);
    SnackbarManager.show(
      t(MISSING[list.shouldHideComplete ? "checklist" : "form"], { count: missing.size }),
      {
        onFinished: () => (isMissingShown.current = false),
      },
    );
    isMissingShown.current = true;
  };
  const props = {
    listInstance: list,
    itemCounts: {
      blocked: { count: counts?.blockedCount ?? 0 },
      incomplete: { count: counts?.incompleteCount ?? 0 },
      pending: { count: counts?.pendingCount ?? 0 },
      unswept: { count: counts?.unsweptCount ?? 0 },
    },
    disabled: isSubmitting || !counts,
    loading: isSubmitting,
    place,
    onPressTooEarly: showWhatIsMissing,
  };
  return list.shouldHideComplete ? (
    <ChecklistSubmitButton {...props} onPress={() => void submit()} />
  ) : (
    <FormSubmitButton {...props} onPress={() => void submit()} />
  );
};
