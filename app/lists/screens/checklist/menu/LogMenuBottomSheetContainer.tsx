import { useEffect, useRef, useState } from "react";
import { type PopupProps, usePromisePortal } from "../../../../components";
import { AlertModal } from "../../../../components/AlertModal";
import { ErrorModal, OfflineModal } from "../../../../components/notices";
import { pause } from "../../../../core/async/pause";
import { getContextInfo } from "../../../../core/context";
import { logLists } from "../../../../core/logging";
import { t } from "../../../../core/translator";
import { type Commit, orUnknown, useIsOffline, useLiveQuery, useSave } from "../../../../graphql/client";
import { ERRORS, WorkflowInstanceStatus, WorkflowStateType } from "../../../../listEngine/constants";
import { ITEM_TYPES } from "../../../../listEngine/itemTypes";
import { sendLastChanges } from "../../../../sync/sendLastChanges";
import { confirmProcessDeletion } from "../../../components/confirmations";
import {
  ListMenuBottomSheetComponent,
  type SheetOption,
} from "../../../components/ListMenuBottomSheetComponent";
import type { LogMenuBottomSheet_deleteWorkflow_Mutation as DeleteMutation } from "./__generated__/LogMenuBottomSheet_deleteWorkflow_Mutation.graphql";
import type { LogMenuBottomSheet_stopWorkflowInstance_Mutation as StopMutation } from "./__generated__/LogMenuBottomSheet_stopWorkflowInstance_Mutation.graphql";
import type { LogMenuBottomSheetQuery } from "./__generated__/LogMenuBottomSheetQuery.graphql";
import type { LogMenuBottomSheetQuery_duplicateWorkflow_Mutation as StartMutation } from "./__generated__/LogMenuBottomSheetQuery_duplicateWorkflow_Mutation.graphql";
import { ListProductOptions } from "./ListProductOptions";
import {
  deleteWorkflowMutation,
  query,
  startWorkflowMutation,
  stopWorkflowInstanceMutation,
} from "./LogMenuBottomSheet";

type OptionKey = "deleteLog" | "logCopy" | "newProduct" | "soldOut";

/** Until then the sync has brought what the server made of it. */
const TIME_FOR_SYNC = 3000;

/** What another device did meanwhile, by the server's word for it. */
const REFUSALS: Readonly<Record<string, () => { readonly title: string; readonly text: string }>> = {
  [ERRORS.PROCESS_HAS_TEMPERATURE]: () => ({
    title: t("This process has a temperature already"),
    text: t("A process can only be deleted if no temperature has been recorded."),
  }),
  [ERRORS.PROCESS_HAS_ENDED]: () => ({
    title: t("This process has ended already"),
    text: t("The history shows how."),
  }),
};

/**
 * "Something went wrong" tells no more than that: the option can be pressed again. `finish` also follows a save by "Try
 * again", for which no option waits.
 */
const useProcessSave = (
  operation: string,
  write: (commit: Commit) => Promise<unknown>,
  finish: () => Promise<void>,
) => {
  const { showPortal } = usePromisePortal();
  const text = ({ message }: Error) => {
    const refusal = REFUSALS[message]?.();
    if (refusal) showPortal(AlertModal, refusal);
    else showPortal(ErrorModal);
    return null;
  };
  const writeAndFinish = async (commit: Commit) => {
    await write(commit);
    // Not awaited: the sync, for which it leaves time, begins when this is done.
    void finish();
  };
  return useSave(writeAndFinish, {
    event: "Time Temp Log Error",
    fields: { operation },
    text: orUnknown(
      text,
      t("No answer has come. Nobody can tell whether it was done: have a look before you try again."),
    ),
    log: logLists,
  }).save;
};

interface Props extends PopupProps {
  readonly listInstanceId: string;
  readonly listTitle: string;
  /** Leaves the list. */
  readonly goToListInstance: () => void;
}

/** What can be done with a process as a whole. The server does it, one thing at a time. */
export const LogMenuBottomSheetContainer = ({
  listInstanceId,
  listTitle,
  goToListInstance,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const { showPortal, showPortalAsync } = usePromisePortal();
  const isOffline = useIsOffline();
  const { data } = useLiveQuery<LogMenuBottomSheetQuery>(query, { instanceId: listInstanceId });
  const latest = data?.listInstance?.workflowInstance;
  // The process itself has it only once the server has heard of it.
  const hasTemperature = data?.listInstance?.itemResults?.some(
    (answer) => answer?.itemTemplate?.type === ITEM_TYPES.MEASUREMENT && answer.resultDouble != null,
  );
  const [running, setRunning] = useState<{ readonly key: OptionKey; readonly process: typeof latest }>();
  // The sync may end the process while the sheet still shows what it does, which would then be no option any more.
  const process = running ? running.process : latest;

  const isShown = useRef(true);
  useEffect(() => {
    isShown.current = true;
    return () => void (isShown.current = false);
  }, []);

  /** `save` answers false when it failed, or the person thought better of it. */
  const run = async (key: OptionKey, save: () => Promise<boolean>) => {
    if (isOffline) return showPortal(OfflineModal);
    setRunning({ key, process });
    if (!(await save())) setRunning(undefined);
  };
  const close = async (goOn?: () => void) => {
    await pause(TIME_FOR_SYNC);
    // Whoever has closed the sheet meanwhile is somewhere else by now.
    if (!isShown.current) return;
    complete();
    goOn?.();
  };
  const leaveList = () => close(goToListInstance);

  const { id = "", product, sensorDevice, workflow } = process ?? {};
  const start = (commit: Commit, productId = "", sensorDeviceId?: string) =>
    commit<StartMutation>({
      mutation: startWorkflowMutation,
      variables: { productId, workflowId: workflow?.id ?? "", sensorDeviceId },
      online: true,
    });
  const copy = useProcessSave(
    "startWorkflow",
    (commit) => start(commit, product?.id, sensorDevice?.id),
    close,
  );

  const otherProductId = useRef<string>(undefined);
  const startChosen = useProcessSave(
    "startWorkflow",
    (commit) => start(commit, otherProductId.current),
    close,
  );
  const startOther = async () => {
    const { data: chosen } = await showPortalAsync(ListProductOptions, {
      workflowParentId: workflow?.parent?.id,
    });
    otherProductId.current = chosen?.value;
    return chosen !== undefined && startChosen();
  };

  const removeSurely = useProcessSave(
    "deleteWorkflow",
    (commit) =>
      commit<DeleteMutation>({
        mutation: deleteWorkflowMutation,
        variables: { workflowInstanceId: id },
        online: true,
      }),
    leaveList,
  );
  const remove = async () => (await confirmProcessDeletion()) && removeSurely();

  const sellOut = useProcessSave(
    "stopWorkflow",
    async (commit) => {
      const { personId } = getContextInfo();
      // What was measured a moment ago has to be there before the server closes the list.
      await sendLastChanges();
      // Nobody ends a process in another person's name.
      if (getContextInfo().personId !== personId) return;
      await commit<StopMutation>({
        mutation: stopWorkflowInstanceMutation,
        variables: { workflowInstanceId: id, status: WorkflowInstanceStatus.EarlyTerminationSoldOut },
        online: true,
      });
    },
    leaveList,
  );

  const getOptions = (): readonly SheetOption[] => {
    const canBeDeleted =
      !hasTemperature && process?.lastValue == null && process?.status !== WorkflowInstanceStatus.Fail;
    const isHeld = workflow?.states?.some(({ type }) => type === WorkflowStateType.Hold);
    const state = (key: OptionKey) => ({
      key,
      busy: running?.key === key,
      disabled: running !== undefined || !process,
    });
    return [
      ...(canBeDeleted
        ? [
            {
              ...state("deleteLog"),
              text: t("Delete process"),
              description: t("A process can only be deleted if no temperature has been recorded."),
              iconName: "trash-can-outline" as const,
              onPress: () => void run("deleteLog", remove),
            },
          ]
        : []),
      {
        ...state("logCopy"),
        text: t("Make a copy"),
        description: t("Start the same process with the same product."),
        iconName: "content-copy",
        onPress: () => void run("logCopy", copy),
      },
      {
        ...state("newProduct"),
        text: t("Start new %{workflowName} process", { workflowName: workflow?.name ?? "" }),
        description: t("Start the same process with a different product."),
        iconName: "plus-box-multiple-outline",
        onPress: () => void run("newProduct", startOther),
      },
      ...(process && process.endTimestamp == null && isHeld
        ? [
            {
              ...state("soldOut"),
              text: t("Product sold out"),
              description: t("End the process when the product has sold out."),
              iconName: "currency-usd" as const,
              onPress: () => void run("soldOut", sellOut),
            },
          ]
        : []),
    ];
  };

  return (
    <ListMenuBottomSheetComponent {...{ listTitle, open, requestClose, cancel }} options={getOptions()} />
  );
};
