import { graphql, useFragment } from "react-relay";
import { types } from "../../../../listEngine/constants";
import type { SubmitButton_listInstance$key } from "./__generated__/SubmitButton_listInstance.graphql";
import { ChecklistSubmitButton, FormSubmitButton } from "./buttons";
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

interface Props {
  readonly listInstance: SubmitButton_listInstance$key;
  readonly submission: ListSubmission;
}

/**
 * A checklist submits what is done, as often as wanted, and is over with its last item. A form is submitted once, when
 * nothing required is open.
 */
export const SubmitButton = ({ listInstance, submission: { isSubmitting, submit } }: Props) => {
  const list = useFragment(fragment, listInstance);
  const counts = list.listInstanceItemCounts;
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
  };
  return list.shouldHideComplete ? (
    <ChecklistSubmitButton {...props} onPress={() => void submit({ type: types.USER_SWEEPS_LIST_ITEMS })} />
  ) : (
    <FormSubmitButton {...props} onPress={() => void submit({ type: types.USER_SUBMITS_LIST })} />
  );
};
