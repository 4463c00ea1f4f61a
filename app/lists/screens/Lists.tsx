import type { State } from "../../core/store/state";
import {
  ADD,
  CREATE,
  getListInstanceIdFromPath,
  LIST_HISTORY,
  LIST_INSTANCE_CONFIGURATION,
  LIST_INSTANCES,
  LIST_MAIN,
  LIST_TEMPLATE_CONFIGURATION,
} from "../../items/navigation/paths";
import { lazyScreen, type RouteEntry, selectRouteLocation } from "../../router";
import { ListsFrame } from "../components/ListsFrame";
import { selectModeKey } from "../state/routeSelectors";
import { ListInstancesContainer } from "./overview/ListInstancesContainer";
import { ModuleSelection } from "./overview/ModuleSelection";

const ReviewContainer = lazyScreen(async () => ({
  default: (await import("./history/ReviewContainer")).ReviewContainer,
}));
const AddList = lazyScreen(async () => ({ default: (await import("./fromTemplate/AddList")).AddList }));
const CreateList = lazyScreen(async () => ({
  default: (await import("./fromScratch/CreateList")).CreateList,
}));
const ListTemplateConfiguration = lazyScreen(async () => ({
  default: (await import("./fromTemplate/ListTemplateConfiguration")).ListTemplateConfiguration,
}));
const ListInstanceConfiguration = lazyScreen(async () => ({
  default: (await import("./fromTemplate/ListInstanceConfiguration")).ListInstanceConfiguration,
}));

const ROUTES: readonly RouteEntry[] = [
  { path: ADD, component: AddList },
  { path: CREATE, component: CreateList },
  { path: `${LIST_TEMPLATE_CONFIGURATION}/:id`, component: ListTemplateConfiguration },
  { path: `${LIST_INSTANCE_CONFIGURATION}/:id`, component: ListInstanceConfiguration },
  { path: LIST_HISTORY, component: ReviewContainer },
  { path: LIST_INSTANCES, component: ListInstancesContainer },
  { path: LIST_MAIN, component: ModuleSelection },
];

/** Added to the report of a screen that has failed. */
const mapStateToErrors = (state: State) => ({
  listInstanceId: getListInstanceIdFromPath(selectRouteLocation(state).pathname),
  modeKey: selectModeKey(state),
});

const getAllListsRoute = () => `${LIST_INSTANCES}?mode=ALL`;

const Lists = () => (
  <ListsFrame
    routes={ROUTES}
    main={LIST_MAIN}
    getDefaultRoute={getAllListsRoute}
    mapStateToErrors={mapStateToErrors}
  />
);
export default Lists;
