import { useDispatch } from "react-redux";
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { usePromisePortal } from "../../../components";
import { logLists } from "../../../core/logging";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { type CorrectiveActionPayload, isListEmpty } from "../../../listEngine/items";
import { REPEAT_TYPE } from "../../../listEngine/items/correctiveActionVariables";
import { refreshListInstancesDisplay } from "../../state/lists";
import type { ItemResultRecord } from "../records/itemResultRecord";
import type { ListInstanceRecord } from "../records/listInstanceRecord";
import type { buttons_configureFollowUpCorrectiveActionMutation as Mutation } from "./__generated__/buttons_configureFollowUpCorrectiveActionMutation.graphql";
import { ActionButton } from "./ActionButton";
import { CreateCorrectiveActionDrawer } from "./CreateCorrectiveActionDrawer";

const configureFollowUp = graphql`
  mutation buttons_configureFollowUpCorrectiveActionMutation(
    $input: ConfigureFollowUpCorrectiveActionInput!
  ) {
    configureFollowUpCorrectiveAction(input: $input) {
      listInstance {
        id
        location {
          id
        }
        deadlineTimestamp
        expireTimestamp
        completionTimestamp
        incompleteCount
        lateCount
        unresolvedNoteCount
        updateTimestamp
        assignedPerson {
          id
        }
        wasDeletedByServer
        onTimeCount
        isActive
        instanceTitle
        createPerson {
          id
        }
        displayTimestamp
        shouldUseForScoring
      }
    }
  }
`;

interface CorrectiveActionProps {
  readonly correctiveAction: CorrectiveActionPayload;
  readonly itemResult: ItemResultRecord;
  readonly listInstance: ListInstanceRecord;
  readonly goToListInstance: (listInstanceId: string) => void;
}

/** The button in an open list. It goes when the corrective action is done, unless that one repeats. */
export const CorrectiveActionButton = ({
  correctiveAction: { data },
  itemResult,
  goToListInstance,
}: CorrectiveActionProps) => {
  const last = itemResult.correctiveActions?.at(-1);
  if (!last) return null;
  const isComplete = last.completionTimestamp != null;
  if (isComplete && data.repeatType !== REPEAT_TYPE.LIST) return null;
  return (
    <ActionButton
      isRequired={data.isRequired}
      isComplete={isComplete}
      onPress={() => goToListInstance(last.id)}
    />
  );
};

/** The button in a list that is completed or can only be read. */
export const HistoricalCorrectiveActionButton = ({
  correctiveAction: { data },
  itemResult,
  listInstance,
  goToListInstance,
}: CorrectiveActionProps) => {
  const last = itemResult.correctiveActions?.at(-1);
  if (!last) return null;
  const isComplete = last.completionTimestamp != null || (Boolean(data.isFollowUp) && !isListEmpty(last));
  const { completionTimestamp, expireTimestamp } = listInstance;
  const isOver = completionTimestamp != null || (expireTimestamp ?? Infinity) <= nowInSeconds();
  const isShown = isComplete ? data.repeatType !== REPEAT_TYPE.ITEM : itemResult.isSwept || isOver;
  if (!isShown) return null;
  return (
    <ActionButton
      isRequired={data.isRequired}
      isComplete={isComplete}
      onPress={() => goToListInstance(last.id)}
    />
  );
};

type ListData = Mutation["variables"]["input"]["listData"];

/** Opens the form in which people plan the corrective action themselves. */
export const FollowUpCorrectiveActionButton = ({
  correctiveAction: { data },
  itemResult,
  listInstance,
}: CorrectiveActionProps) => {
  const dispatch = useDispatch();
  const { ifAuthedPersonDo } = useAuth();
  const { showPortalAsync } = usePromisePortal();
  const { save } = useSave(
    async (commit, listData: ListData) => {
      await commit<Mutation>({
        mutation: configureFollowUp,
        variables: { itemResultId: itemResult.id, listData },
      });
      dispatch(refreshListInstancesDisplay());
    },
    {
      isTap: true,
      event: "FOLLOW_UP_NOT_SAVED",
      text: t("The follow-up could not be saved."),
      log: logLists,
    },
  );
  const last = itemResult.correctiveActions?.at(-1);
  if (!last) return null;

  const showFollowUpModal = async () => {
    const { data: listData } = await showPortalAsync(CreateCorrectiveActionDrawer, {
      itemTemplateText: itemResult.itemTemplate?.text ?? "",
      listInstanceTitle: listInstance.instanceTitle || (listInstance.listTemplate?.title ?? ""),
    });
    if (listData) await save(listData);
  };
  const isComplete = !isListEmpty(last);
  return (
    <ActionButton
      isRequired={data.isRequired}
      isComplete={isComplete}
      isDisabled={isComplete}
      onPress={() => ifAuthedPersonDo(showFollowUpModal)}
    />
  );
};
