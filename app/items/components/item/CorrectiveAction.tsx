import { graphql } from "react-relay";
import { getPayload, isPristine, type ItemRules } from "../../../listEngine/items";
import {
  CorrectiveActionButton,
  FollowUpCorrectiveActionButton,
  HistoricalCorrectiveActionButton,
} from "../correctiveAction/buttons";
import type { ItemResultRecord } from "../records/itemResultRecord";
import type { ListInstanceRecord } from "../records/listInstanceRecord";

graphql`
  fragment CorrectiveAction_itemResult on ItemResult {
    id
    isSwept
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
    itemTemplate {
      text
      parentId
    }
  }
`;

graphql`
  fragment CorrectiveAction_listInstance on ListInstance {
    id
    instanceTitle
    completionTimestamp
    listTemplate {
      id
      title
    }
  }
`;

type RaisedList = NonNullable<ItemResultRecord["correctiveActions"]>[number];

/**
 * A past list goes by the rule that called for the action, since the office may have withdrawn it or made another one.
 * What was required and is not begun had lost its rule while people could still answer.
 */
const getPastAction = (itemResult: ItemResultRecord, { ruleAction, ...raised }: RaisedList) =>
  ruleAction && !(ruleAction.isRequired && isPristine(raised))
    ? getPayload(itemResult, ruleAction)
    : undefined;

interface Props {
  readonly itemResult: ItemResultRecord;
  readonly listInstance: ListInstanceRecord;
  readonly rules: ItemRules;
  readonly isReadOnly: boolean;
  readonly goToListInstance: (listInstanceId: string) => void;
}

/** Leads to the list that an answer called for, and shows how far it has come. */
export const CorrectiveAction = ({ rules, isReadOnly, ...rest }: Props) => {
  const raised = rest.itemResult.correctiveActions?.at(-1);
  if (!raised) return null;
  const isPast = isReadOnly || rest.listInstance.completionTimestamp != null;
  const correctiveAction =
    (isPast && getPastAction(rest.itemResult, raised)) || rules.createCorrectiveActionListInstance;
  if (!correctiveAction) return null;
  const props = { ...rest, correctiveAction };
  if (isPast) return <HistoricalCorrectiveActionButton {...props} />;
  return correctiveAction.data.isFollowUp ? (
    <FollowUpCorrectiveActionButton {...props} />
  ) : (
    <CorrectiveActionButton {...props} />
  );
};
