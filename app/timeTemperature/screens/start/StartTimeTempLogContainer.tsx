import { useState } from "react";
import { useAuth } from "../../../auth/components/AuthProvider";
import { usePromisePortal } from "../../../components";
import { ErrorModal, OfflineModal } from "../../../components/notices";
import { logLists } from "../../../core/logging";
import { t } from "../../../core/translator";
import { orUnknown, useIsOffline, useLatestAnswer, useLiveQuery, useSave } from "../../../graphql/client";
import { showStarted } from "../../../lists/components/startedProcess";
import { useHistory, useIsStillHere } from "../../../router";
import { getAllProcessesRoute } from "../processSections";
import type { StartTimeTempLogQuery } from "./__generated__/StartTimeTempLogQuery.graphql";
import type { StartTimeTempLogQuery_startWorkflow_Mutation as Mutation } from "./__generated__/StartTimeTempLogQuery_startWorkflow_Mutation.graphql";
import type { ChosenSensor } from "./SensorDeviceSelector";
import { query, startWorkflow } from "./StartTimeTempLog";
import { type SnackbarInfo, StartTimeTempLogComponent } from "./StartTimeTempLogComponent";

const ACTIVE = {
  productFilter: { isActive: true },
  productSortOrder: { orderBy: "name", orderDirection: "ASC" },
};

/** Starts a process for a product, if wanted with a sensor. */
export const StartTimeTempLogContainer = () => {
  const history = useHistory();
  const { ifAuthedPersonDo } = useAuth();
  const isStillHere = useIsStillHere();
  const { showPortal } = usePromisePortal();
  const isOffline = useIsOffline();
  const answer = useLiveQuery<StartTimeTempLogQuery>(query, ACTIVE);
  const products = useLatestAnswer(answer)?.products ?? [];
  const [productId, setProductId] = useState<string | null>(null);
  const [workflowId, setWorkflowId] = useState<string | null>(null);
  const [sensor, setSensor] = useState<ChosenSensor | null>(null);
  const [snackbarInfo, setSnackbarInfo] = useState<SnackbarInfo | null>(null);
  const workflow = products
    .find(({ id }) => id === productId)
    ?.allowedWorkflows?.find(({ id }) => id === workflowId);
  // Food that cools is measured itself: a sensor would tell how warm the cooler is.
  const isSensorsEnabled =
    workflow?.states?.some(({ parentItemTemplate }) => parentItemTemplate?.sensorEnabled) ?? true;

  const close = () => {
    const { key } = history.location;
    history.goBack();
    // Nothing changed: the app was opened on this page, so there is no page to go back to.
    if (history.location.key === key) history.replace(getAllProcessesRoute());
  };
  const selectProduct = (id: string) => {
    const product = products.find((one) => one.id === id);
    setProductId(id);
    setWorkflowId(product?.defaultWorkflow?.id ?? null);
    setSnackbarInfo(null);
  };
  const { save, isSaving } = useSave(
    async (commit) => {
      if (productId === null || workflowId === null) return;
      const { payload } = await commit<Mutation>({
        mutation: startWorkflow,
        variables: { productId, workflowId, sensorDeviceId: isSensorsEnabled ? sensor?.id : undefined },
        online: true,
      });
      if (isStillHere()) showStarted(history, getAllProcessesRoute(), payload.workflowInstance?.id ?? "");
    },
    {
      event: "PROCESS_NOT_STARTED",
      log: logLists,
      text: orUnknown(() => {
        showPortal(ErrorModal);
        return null;
      }, t("The connection was lost, and the process may have started. Trying again starts no second one.")),
    },
  );
  const start = () => {
    if (productId === null || workflowId === null) {
      const message = productId === null ? t("Select a product first.") : t("Select a process first.");
      return setSnackbarInfo({ message, iconName: "alert-circle-outline" });
    }
    if (isOffline) return showPortal(OfflineModal);
    ifAuthedPersonDo(() => void save());
  };

  return (
    <StartTimeTempLogComponent
      query={answer}
      isSaving={isSaving}
      isSensorsEnabled={isSensorsEnabled}
      onClose={close}
      onSave={start}
      products={products}
      selectedProduct={productId}
      selectedWorkflow={workflowId}
      selectedSensorDevice={sensor}
      onSelectProduct={selectProduct}
      onSelectWorkflow={(id) => {
        setWorkflowId(id);
        setSnackbarInfo(null);
      }}
      onSelectSensorDevice={setSensor}
      snackbarInfo={snackbarInfo}
    />
  );
};
