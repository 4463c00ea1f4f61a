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

/** For as soon as there are work orders to choose from, so that none opens late. */
export const preloadOpenWorkOrder = (): void => void WorkOrderInstanceContainer.preload();

const CONTENT: readonly RouteEntry[] = [
  // No work order has such an id.
  { path: `${WORK_ORDER_INSTANCES}/items/:itemId`, exact: true, component: WorkOrderPropertyHistory },
  { path: `${WORK_ORDER_INSTANCES}/:workOrderInstanceId`, component: WorkOrderInstanceContainer },
];

/** What stands beside the column of open work orders: whatever the route has opened. */
export const ContentRoute = () => (
  <Suspense fallback={<ListDisplayPlaceholder />}>
    <Routes routes={CONTENT} fallback={<NoSelectedState />} />
  </Suspense>
);
