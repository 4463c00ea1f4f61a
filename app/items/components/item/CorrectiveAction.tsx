/*
 * Decides whether an item gets a button for its corrective action, and which of three. An entry in
 * correctiveActions is needed first; the action's content then comes from that entry's own rule or
 * from the current rules, and without content nothing is drawn. Past lists get the historical
 * button, open ones the follow-up or the ordinary button, depending on isFollowUp.
 */
import { graphql } from "react-relay";
import { getPayload, type ItemRules } from "../../../listEngine/items";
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
    expireTimestamp
    listTemplate {
      id
      title
    }
  }
`;

interface Props {
  readonly itemResult: ItemResultRecord;
  readonly listInstance: ListInstanceRecord;
  readonly rules: ItemRules;
  readonly isReadOnly: boolean;
  readonly goToListInstance: (listInstanceId: string) => void;
}

/** Leads to the list that an answer called for, and shows how far it has come. */
export const CorrectiveAction = ({ rules, isReadOnly, ...rest }: Props) => {
  // The last entry counts when there are several. An empty or absent list gives undefined, and the
  // component draws nothing.
  const raised = rest.itemResult.correctiveActions?.at(-1);
  if (!raised) return null;
  // A completed list counts as past even for someone who may still edit it. If a past entry has no
  // ruleAction, the current rules are used after all.
  const isPast = isReadOnly || rest.listInstance.completionTimestamp != null;
  // The office may have withdrawn the rule since, or made another one.
  const correctiveAction =
    isPast && raised.ruleAction
      ? getPayload(rest.itemResult, raised.ruleAction)
      : rules.createCorrectiveActionListInstance;
  if (!correctiveAction) return null;
  const props = { ...rest, correctiveAction };
  if (isPast) return <HistoricalCorrectiveActionButton {...props} />;
  return correctiveAction.data.isFollowUp ? (
    <FollowUpCorrectiveActionButton {...props} />
  ) : (
    <CorrectiveActionButton {...props} />
  );
};
