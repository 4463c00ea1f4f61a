/*
 * Keeps the choices for a new process and saves them. The products from the live query are first
 * reduced to what may be started, and the chosen ids are looked up in that list on each render, so
 * a choice that is no longer offered counts as none. Continue checks the choice, then the
 * connection, and then saves; the save is given a check that asks again whether the process is
 * closed. After success the started process is shown.
 */
import { useContext, useState } from "react";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { usePromisePortal } from "../../../components";
import { ErrorModal, OfflineModal } from "../../../components/notices";
import { logLists } from "../../../core/logging";
import { t } from "../../../core/translator";
import {
  EnvironmentContext,
  fetchQueryData,
  orUnknown,
  useIsOffline,
  useLatestAnswer,
  useLiveQuery,
  useSave,
} from "../../../graphql/client";
import { showStarted } from "../../../lists/components/startedProcess";
import { useHistory, useIsStillHere } from "../../../router";
import { getAllProcessesRoute } from "../processSections";
import type { StartTimeTempLogQuery } from "./__generated__/StartTimeTempLogQuery.graphql";
import type { StartTimeTempLogQuery_closed_Query as ClosedQuery } from "./__generated__/StartTimeTempLogQuery_closed_Query.graphql";
import type { StartTimeTempLogQuery_startWorkflow_Mutation as Mutation } from "./__generated__/StartTimeTempLogQuery_startWorkflow_Mutation.graphql";
import type { ChosenSensor } from "./SensorDeviceSelector";
import { closedQuery, query, startWorkflow } from "./StartTimeTempLog";
import { type SnackbarInfo, StartTimeTempLogComponent } from "./StartTimeTempLogComponent";

const ACTIVE = {
  productFilter: { isActive: true },
  productSortOrder: { orderBy: "name", orderDirection: "ASC" },
};

type Products = NonNullable<StartTimeTempLogQuery["response"]["products"]>;

/** What the signed-in person may start. A product goes when all of its processes are for others. */
const getOffered = (products: Products) =>
  products.flatMap((product) => {
    // A product without any processes is kept, and its process drawer then shows the empty state.
    // One that has processes, all of them closed, is dropped.
    const all = product.allowedWorkflows ?? [];
    const allowedWorkflows = all.filter(({ isClosed }) => !isClosed);
    if (all.length > 0 && allowedWorkflows.length === 0) return [];
    // Replaces the default with the full entry from the open processes. If A is closed, B is open
    // and A is the default, the product keeps only B and has no default, so the person is asked
    // for a process.
    const defaultWorkflow = allowedWorkflows.find(({ id }) => id === product.defaultWorkflow?.id);
    return { ...product, allowedWorkflows, defaultWorkflow };
  });

/** Starts a process for a product, if wanted with a sensor. */
export const StartTimeTempLogContainer = () => {
  const history = useHistory();
  const { local: environment } = useContext(EnvironmentContext);
  const isStillHere = useIsStillHere();
  const { showPortal } = usePromisePortal();
  const isOffline = useIsOffline();
  const answer = useLiveQuery<StartTimeTempLogQuery>(query, ACTIVE);
  const products = getOffered(useLatestAnswer(answer)?.products ?? []);
  // Only ids are kept, not the objects, so that names, processes and rights follow the latest
  // answer.
  const [productId, setProductId] = useState<string | null>(null);
  const [workflowId, setWorkflowId] = useState<string | null>(null);
  const [sensor, setSensor] = useState<ChosenSensor | null>(null);
  const [snackbarInfo, setSnackbarInfo] = useState<SnackbarInfo | null>(null);
  const product = products.find(({ id }) => id === productId);
  const workflow = product?.allowedWorkflows.find(({ id }) => id === workflowId);
  // Food that cools is measured itself: a sensor would tell how warm the cooler is.
  const isSensorsEnabled =
    workflow?.states?.some(({ parentItemTemplate }) => parentItemTemplate?.sensorEnabled) ?? true;

  const close = () => {
    // Read before going back, because history.location is read again afterwards to see whether the
    // page has changed.
    const { key } = history.location;
    history.goBack();
    // Nothing changed: the app was opened on this page, so there is no page to go back to.
    if (history.location.key === key) history.replace(getAllProcessesRoute());
  };
  const selectProduct = (id: string) => {
    const chosen = products.find((one) => one.id === id);
    setProductId(id);
    // Resets the process together with the product, since the former one may not belong to the new
    // product. The sensor is kept.
    setWorkflowId(chosen?.defaultWorkflow?.id ?? null);
    setSnackbarInfo(null);
  };
  const refusal = t("You do not have permission to do that.");
  /** Somebody else may have signed in since the process was chosen. */
  const ensureOpen = useEnsureRight(async () => {
    const filter = { workflowIds: [workflowId ?? ""] };
    const data = await fetchQueryData<ClosedQuery>(environment, closedQuery, { filter });
    return !data?.workflows?.some(({ isClosed }) => isClosed);
  }, refusal);
  const { save, isSaving } = useSave(
    async (commit) => {
      // The start function has already checked the choice; here the test also narrows both ids to
      // strings for the mutation.
      if (productId === null || workflowId === null) return;
      // A sensor may still be held from before a process without sensors was chosen. Its row is
      // hidden then, and its id is not sent.
      const { payload } = await commit<Mutation>({
        mutation: startWorkflow,
        variables: { productId, workflowId, sensorDeviceId: isSensorsEnabled ? sensor?.id : undefined },
        online: true,
      });
      // The person may have left the screen while the mutation ran, and shouldn't be pulled away
      // from wherever they are now.
      if (isStillHere()) showStarted(history, getAllProcessesRoute(), payload.workflowInstance?.id ?? "");
    },
    {
      ensure: ensureOpen,
      event: "PROCESS_NOT_STARTED",
      log: logLists,
      text: orUnknown(() => {
        showPortal(ErrorModal);
        return null;
      }, t("The connection was lost, and the process may have started. Trying again starts no second one.")),
    },
  );
  const start = () => {
    // Tests the looked-up objects, not the ids, so a product or process that has gone since it was
    // picked has to be chosen again. The product is asked for first, as the process depends on it.
    if (!product || !workflow) {
      const message = product ? t("Select a process first.") : t("Select a product first.");
      return setSnackbarInfo({ message, iconName: "alert-circle-outline" });
    }
    if (isOffline) return showPortal(OfflineModal);
    void save();
  };

  // An empty list has two reasons: if the answer did contain products, they were all filtered out
  // and the refusal is shown, otherwise there are none yet. The message disappears as soon as a
  // product or process is chosen.
  return (
    <StartTimeTempLogComponent
      query={answer}
      empty={answer.data?.products?.length ? refusal : t("There are no products yet.")}
      isSaving={isSaving}
      isSensorsEnabled={isSensorsEnabled}
      onClose={close}
      onSave={start}
      products={products}
      selectedProduct={product?.id ?? null}
      selectedWorkflow={workflow?.id ?? null}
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
