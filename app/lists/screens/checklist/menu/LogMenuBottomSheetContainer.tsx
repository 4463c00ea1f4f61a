import { useEffect, useRef, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import type { RecordSourceSelectorProxy } from "relay-runtime";
import { type PopupProps, usePromisePortal } from "../../../../components";
import { ErrorModal, OfflineModal } from "../../../../components/notices";
import { pause } from "../../../../core/async/pause";
import { getContextInfo } from "../../../../core/context";
import { logLists } from "../../../../core/logging";
import { t } from "../../../../core/translator";
import { commitForPayload, useLiveQuery } from "../../../../graphql/client";
import { WorkflowInstanceStatus, WorkflowStateType } from "../../../../listEngine/constants";
import { ITEM_TYPES } from "../../../../listEngine/itemTypes";
import { selectIsDeviceOnline, syncManual } from "../../../../state/syncInfo";
import { sendLastChanges } from "../../../../sync/sendLastChanges";
import { confirmProcessDeletion } from "../../../components/confirmations";
import {
  ListMenuBottomSheetComponent,
  type SheetOption,
} from "../../../components/ListMenuBottomSheetComponent";
import { useColumnArguments } from "../../overview/useListInstances";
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

/** Takes the process out of the open column before the sync does. */
const listInstancesUpdater =
  (listInstanceId: string, args: ReturnType<typeof useColumnArguments>) =>
  (store: RecordSourceSelectorProxy): void => {
    const root = store.getRoot();
    const lists = root.getLinkedRecords("listInstances", args);
    const others = lists?.filter((list) => list && list.getDataID() !== listInstanceId);
    if (others) root.setLinkedRecords(others, "listInstances", args);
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
  const dispatch = useDispatch();
  const { showPortal, showPortalAsync } = usePromisePortal();
  const isOnline = useSelector(selectIsDeviceOnline);
  const { data } = useLiveQuery<LogMenuBottomSheetQuery>(query, { instanceId: listInstanceId });
  const latest = data?.listInstance?.workflowInstance;
  // The process itself has it only once the server has heard of it.
  const hasTemperature = data?.listInstance?.itemResults?.some(
    (answer) => answer?.itemTemplate?.type === ITEM_TYPES.MEASUREMENT && answer.resultDouble != null,
  );
  const updater = listInstancesUpdater(listInstanceId, useColumnArguments());
  const [running, setRunning] = useState<{ readonly key: OptionKey; readonly process: typeof latest }>();
  // The sync may end the process while the sheet still shows what it does, which would then be no option any more.
  const process = running ? running.process : latest;

  const isShown = useRef(true);
  useEffect(() => {
    isShown.current = true;
    return () => void (isShown.current = false);
  }, []);

  /** `work` answers false when the person thought better of it. */
  const run = async (key: OptionKey, operation: string, work: () => Promise<boolean>, endsList = false) => {
    if (!isOnline) return showPortal(OfflineModal);
    setRunning({ key, process });
    try {
      if (!(await work())) return;
      dispatch(syncManual());
      await pause(TIME_FOR_SYNC);
      // Whoever has closed the sheet meanwhile is somewhere else by now.
      if (!isShown.current) return;
      complete();
      if (endsList) goToListInstance();
    } catch (error) {
      logLists.error("Time Temp Log Error", error, { operation });
      showPortal(ErrorModal);
    } finally {
      setRunning(undefined);
    }
  };

  const getOptions = (): readonly SheetOption[] => {
    const { id = "", workflow } = process ?? {};
    const start = async (productId = "", sensorDeviceId?: string) => {
      await commitForPayload<StartMutation>({
        mutation: startWorkflowMutation,
        variables: { productId, workflowId: workflow?.id ?? "", sensorDeviceId },
        online: true,
      });
      return true;
    };
    const remove = async () => {
      if (!(await confirmProcessDeletion())) return false;
      const variables = { workflowInstanceId: id };
      await commitForPayload<DeleteMutation>({
        mutation: deleteWorkflowMutation,
        variables,
        updater,
        online: true,
      });
      return true;
    };
    const sellOut = async () => {
      const { personId } = getContextInfo();
      // What was measured a moment ago has to be there before the server closes the list.
      await sendLastChanges();
      // Nobody ends a process in another person's name.
      if (getContextInfo().personId !== personId) return false;
      await commitForPayload<StopMutation>({
        mutation: stopWorkflowInstanceMutation,
        variables: { workflowInstanceId: id, status: WorkflowInstanceStatus.EarlyTerminationSoldOut },
        updater,
        online: true,
      });
      return true;
    };
    const startOther = async () => {
      const { data: product } = await showPortalAsync(ListProductOptions, {
        workflowParentId: workflow?.parent?.id,
      });
      return product ? start(product.value) : false;
    };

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
              onPress: () => void run("deleteLog", "deleteWorkflow", remove, true),
            },
          ]
        : []),
      {
        ...state("logCopy"),
        text: t("Make a copy"),
        description: t("Start the same process with the same product."),
        iconName: "content-copy",
        onPress: () =>
          void run("logCopy", "startWorkflow", () => start(process?.product?.id, process?.sensorDevice?.id)),
      },
      {
        ...state("newProduct"),
        text: t("Start new %{workflowName} process", { workflowName: workflow?.name ?? "" }),
        description: t("Start the same process with a different product."),
        iconName: "plus-box-multiple-outline",
        onPress: () => void run("newProduct", "startWorkflow", startOther),
      },
      ...(process && process.endTimestamp == null && isHeld
        ? [
            {
              ...state("soldOut"),
              text: t("Product sold out"),
              description: t("End the process when the product has sold out."),
              iconName: "currency-usd" as const,
              onPress: () => void run("soldOut", "stopWorkflow", sellOut, true),
            },
          ]
        : []),
    ];
  };

  return (
    <ListMenuBottomSheetComponent {...{ listTitle, open, requestClose, cancel }} options={getOptions()} />
  );
};
