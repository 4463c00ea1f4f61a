import { Suspense } from "react";
import { WORK_ORDER_INSTANCES } from "../../../items/navigation/paths";
import { ListDisplayPlaceholder } from "../../../lists/components/ListDisplayPlaceholder";
import { lazyScreen, type RouteEntry, Routes } from "../../../router";
import { NoSelectedState } from "../../components/NoSelectedState";

const WorkOrderPropertyHistory = lazyScreen(async () => ({
  default: (await import("../properties/WorkOrderPropertyHistory")).WorkOrderPropertyHistory,
}));
const WorkOrderInstanceContainer = lazyScreen(async () => ({
  default: (await import("./WorkOrderInstanceContainer")).WorkOrderInstanceContainer,
}));

/**
 * Loads the screen of an open work order as soon as there are some to choose from, so that the first one opens fast.
 */
export const preloadOpenWorkOrder = (): void => void WorkOrderInstanceContainer.preload();

const CONTENT: readonly RouteEntry[] = [
  // Comes before the next route, which would take "items" for an id.
  { path: `${WORK_ORDER_INSTANCES}/items/:itemId`, exact: true, component: WorkOrderPropertyHistory },
  { path: `${WORK_ORDER_INSTANCES}/:workOrderInstanceId`, component: WorkOrderInstanceContainer },
];

/** What the route has opened beside the column of open work orders. */
export const ContentRoute = () => (
  <Suspense fallback={<ListDisplayPlaceholder />}>
    <Routes routes={CONTENT} fallback={<NoSelectedState />} />
  </Suspense>
);
