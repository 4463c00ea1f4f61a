import { graphql } from "react-relay";
import { useQuery } from "../../../graphql/client";
import { useListInstanceEnvironment } from "../../../graphql/client/useListInstanceEnvironment";
import { getPayload, type ItemRules } from "../../../listEngine/items";
import {
  CorrectiveActionButton,
  FollowUpCorrectiveActionButton,
  HistoricalCorrectiveActionButton,
} from "../correctiveAction/buttons";
import type { ItemResultRecord } from "../records/itemResultRecord";
import type { ListInstanceRecord } from "../records/listInstanceRecord";
import type { CorrectiveActionRuleQuery } from "./__generated__/CorrectiveActionRuleQuery.graphql";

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

interface Props {
  readonly itemResult: ItemResultRecord;
  readonly listInstance: ListInstanceRecord;
  readonly rules: ItemRules;
  readonly isReadOnly: boolean;
  readonly goToListInstance: (listInstanceId: string) => void;
}

/** Leads to the list that an answer called for, and shows how far it has come. */
export const CorrectiveAction = ({ isReadOnly, ...props }: Props) => {
  const raised = props.itemResult.correctiveActions?.at(-1);
  if (!raised) return null;
  if (isReadOnly || props.listInstance.completionTimestamp)
    return <PastCorrectiveAction {...props} raisedId={raised.id} />;
  const { rules, ...rest } = props;
  const correctiveAction = rules.createCorrectiveActionListInstance;
  if (!correctiveAction) return null;
  const Button = correctiveAction.data.isFollowUp ? FollowUpCorrectiveActionButton : CorrectiveActionButton;
  return <Button {...rest} correctiveAction={correctiveAction} />;
};

interface PastProps extends Omit<Props, "isReadOnly"> {
  readonly raisedId: string;
}

/** Goes by the rule that called for the list, since the office may have withdrawn it or made another one. */
const PastCorrectiveAction = ({ rules, raisedId, ...rest }: PastProps) => {
  const environment = useListInstanceEnvironment(raisedId);
  const { data, loading } = useQuery<CorrectiveActionRuleQuery>(
    graphql`
      query CorrectiveActionRuleQuery($id: ID!) {
        listInstance(id: $id) {
          id
          ruleAction {
            id
            isRequired
            variables
          }
        }
      }
    `,
    { id: raisedId },
    { online: environment === "online", skip: !environment },
  );
  if (!environment || loading) return null;
  const ruleAction = data?.listInstance?.ruleAction;
  const correctiveAction = ruleAction
    ? getPayload(rest.itemResult, ruleAction)
    : rules.createCorrectiveActionListInstance;
  return (
    correctiveAction && <HistoricalCorrectiveActionButton {...rest} correctiveAction={correctiveAction} />
  );
};
