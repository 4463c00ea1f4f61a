/*
 * Maps the paths of the work order area to their screens and hands that table to ListsFrame, along
 * with the main path, a function for the default route and a selector for error reports. The open
 * work orders and the main screen are imported directly and so load with this module. The other
 * five screens are wrapped in lazyScreen, each with a function that imports its module on demand.
 */
import type { State } from "../../core/store/state";
import { selectWorkOrderInstanceIdFromRoute } from "../../items/navigation/openList";
import {
  CREATE_WORK_ORDER,
  EDIT_WORK_ORDER,
  EMAIL_WORK_ORDER,
  WORK_ORDER_HISTORY,
  WORK_ORDER_INSTANCES,
  WORK_ORDER_MAIN,
  WORK_ORDER_TEMPLATES,
} from "../../items/navigation/paths";
import { ListsFrame } from "../../lists/components/ListsFrame";
import { lazyScreen, type RouteEntry } from "../../router";
import { WorkOrderInstancesContainer } from "./open/WorkOrderInstancesContainer";
import { WorkOrdersMain } from "./WorkOrdersMain";

/**
 * The module has a named export, so the loader repacks it under the key default. The lazy screens
 * below follow the same pattern.
 */
const WorkOrderHistoryContainer = lazyScreen(async () => ({
  default: (await import("./history/WorkOrderHistoryContainer")).WorkOrderHistoryContainer,
}));
const CreateWorkOrder = lazyScreen(async () => ({
  default: (await import("./configuration/CreateWorkOrder")).CreateWorkOrder,
}));
const EditWorkOrder = lazyScreen(async () => ({
  default: (await import("./configuration/EditWorkOrder")).EditWorkOrder,
}));
const EmailWorkOrderContainer = lazyScreen(async () => ({
  default: (await import("./email/EmailWorkOrderContainer")).EmailWorkOrderContainer,
}));
const WorkOrderTemplates = lazyScreen(async () => ({
  default: (await import("./templates/WorkOrderTemplates")).WorkOrderTemplates,
}));

/**
 * The entries that end in /:id pass that segment to their screen, which reads it with useParams. A
 * path that ends in /freezer on the e-mail route, for example, gives the id "freezer".
 */
const ROUTES: readonly RouteEntry[] = [
  { path: WORK_ORDER_INSTANCES, component: WorkOrderInstancesContainer },
  { path: WORK_ORDER_HISTORY, component: WorkOrderHistoryContainer },
  { path: `${CREATE_WORK_ORDER}/:id`, component: CreateWorkOrder },
  { path: `${EDIT_WORK_ORDER}/:id`, component: EditWorkOrder },
  { path: `${EMAIL_WORK_ORDER}/:id`, component: EmailWorkOrderContainer },
  { path: WORK_ORDER_TEMPLATES, component: WorkOrderTemplates },
  { path: WORK_ORDER_MAIN, component: WorkOrdersMain },
];

/** Added to the report of a screen that has failed. */
const mapStateToErrors = (state: State) => ({ listInstanceId: selectWorkOrderInstanceIdFromRoute(state) });

const getOpenWorkOrdersRoute = () => WORK_ORDER_INSTANCES;

/** Its screens are built like those of lists, since a work order is a kind of list. */
const WorkOrders = () => (
  <ListsFrame
    routes={ROUTES}
    main={WORK_ORDER_MAIN}
    getDefaultRoute={getOpenWorkOrdersRoute}
    mapStateToErrors={mapStateToErrors}
  />
);
export default WorkOrders;
