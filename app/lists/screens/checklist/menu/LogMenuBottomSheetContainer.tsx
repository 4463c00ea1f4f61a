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
import { useHistory } from "../../../../router";
import { sendLastChanges } from "../../../../sync/sendLastChanges";
import { confirmProcessDeletion } from "../../../components/confirmations";
import {
  ListMenuBottomSheetComponent,
  type SheetOption,
} from "../../../components/ListMenuBottomSheetComponent";
import { showStarted } from "../../../components/startedProcess";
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

/** Milliseconds in which the sync usually brings what the server has done. */
const TIME_FOR_SYNC = 3000;

/** Texts for what another device did meanwhile, by the server's error. */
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
 * Saves one option. After a failure people press the option again. `finish` closes the sheet, and also follows a save
 * by "Try again", when no option waits for it.
 */
const useProcessSave = <Result,>(
  operation: string,
  write: (commit: Commit) => Promise<Result>,
  finish: (result: Result) => Promise<unknown>,
) => {
  const { showPortal } = usePromisePortal();
  const text = ({ message }: Error) => {
    const refusal = REFUSALS[message]?.();
    if (refusal) showPortal(AlertModal, refusal);
    else showPortal(ErrorModal);
    return null;
  };
  const writeAndFinish = async (commit: Commit) => {
    const result = await write(commit);
    // Not awaited: `finish` leaves time for the sync, which begins only when this save has ended.
    void finish(result);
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
  /** Closes the list. */
  readonly goToListInstance: () => void;
}

/** The menu of an open process. The server carries out its options, one at a time. */
export const LogMenuBottomSheetContainer = ({
  listInstanceId,
  listTitle,
  goToListInstance,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const history = useHistory();
  const { showPortal, showPortalAsync } = usePromisePortal();
  const isOffline = useIsOffline();
  const { data } = useLiveQuery<LogMenuBottomSheetQuery>(query, { instanceId: listInstanceId });
  const latest = data?.listInstance?.workflowInstance;
  // Looks at the answers too: the process has its temperature only after the server has received it.
  const hasTemperature = data?.listInstance?.itemResults?.some(
    (answer) => answer?.itemTemplate?.type === ITEM_TYPES.MEASUREMENT && answer.resultDouble != null,
  );
  const [running, setRunning] = useState<{ readonly key: OptionKey; readonly process: typeof latest }>();
  // Keeps the process as it was when the option was pressed: the sync may end it while the sheet still shows the
  // option.
  const process = running ? running.process : latest;

  const isShown = useRef(true);
  useEffect(() => {
    isShown.current = true;
    return () => void (isShown.current = false);
  }, []);

  /** `save` gives false when it failed or the person has cancelled. */
  const run = async (key: OptionKey, save: () => Promise<boolean>) => {
    if (isOffline) return showPortal(OfflineModal);
    setRunning({ key, process });
    if (!(await save())) setRunning(undefined);
  };
  const leaveList = async () => {
    await pause(TIME_FOR_SYNC);
    // When the sheet was closed meanwhile, the person is on another screen.
    if (!isShown.current) return false;
    complete();
    goToListInstance();
    return true;
  };
  const openStarted = async (processId: string) => {
    if (!(await leaveList())) return;
    const { pathname, search } = history.location;
    showStarted(history, pathname + search, processId);
  };

  const { id = "", product, sensorDevice, workflow } = process ?? {};
  const start = async (commit: Commit, productId = "", sensorDeviceId?: string) => {
    const { payload } = await commit<StartMutation>({
      mutation: startWorkflowMutation,
      variables: { productId, workflowId: workflow?.id ?? "", sensorDeviceId },
      online: true,
    });
    return payload.workflowInstance?.id ?? "";
  };
  const copy = useProcessSave(
    "startWorkflow",
    (commit) => start(commit, product?.id, sensorDevice?.id),
    openStarted,
  );

  const otherProductId = useRef<string>(undefined);
  const startChosen = useProcessSave(
    "startWorkflow",
    (commit) => start(commit, otherProductId.current),
    openStarted,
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
      // The last measurement has to reach the server before it closes the list.
      await sendLastChanges();
      // Somebody else may have signed in while the answers were sent, and must not end the process in that name.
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
    const state = (key: OptionKey, isClosed: boolean | null = false) => ({
      key,
      busy: running?.key === key,
      disabled: isClosed || running !== undefined || !process,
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
        ...state("logCopy", workflow?.isClosed),
        text: t("Make a copy"),
        description: t("Start the same process with the same product."),
        iconName: "content-copy",
        onPress: () => void run("logCopy", copy),
      },
      {
        ...state("newProduct", workflow?.isClosed),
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
