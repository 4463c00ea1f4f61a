import { Suspense, useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Loader } from "../../components";
import { StoreModules } from "../../components/StoreModules";
import type { State } from "../../core/store/state";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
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
import { revertListState, selectStateRevertedTimestamp } from "../../items/state/lists";
import { lazyScreen, type RouteEntry, Routes, selectRouteLocation, useHistory } from "../../router";
import { ListsModule } from "../state/ListsModule";
import { selectModeKey } from "../state/routeSelectors";
import { ListInstancesContainer } from "./overview/ListInstancesContainer";
import { ModuleSelection } from "./overview/ModuleSelection";

const ReviewContainer = lazyScreen(async () => ({
  default: (await import("./history/ReviewContainer")).ReviewContainer,
}));
const AddList = lazyScreen(async () => ({ default: (await import("./create/AddList")).AddList }));
const CreateList = lazyScreen(async () => ({
  default: (await import("./builder/CreateList")).CreateList,
}));
const ListTemplateConfiguration = lazyScreen(async () => ({
  default: (await import("./create/ListTemplateConfiguration")).ListTemplateConfiguration,
}));
const ListInstanceConfiguration = lazyScreen(async () => ({
  default: (await import("./create/ListInstanceConfiguration")).ListInstanceConfiguration,
}));

const MODULES = [ListsModule];
const ROUTES: readonly RouteEntry[] = [
  { path: ADD, component: AddList },
  { path: CREATE, component: CreateList },
  { path: `${LIST_TEMPLATE_CONFIGURATION}/:id`, component: ListTemplateConfiguration },
  { path: `${LIST_INSTANCE_CONFIGURATION}/:id`, component: ListInstanceConfiguration },
  { path: LIST_HISTORY, component: ReviewContainer },
  { path: LIST_INSTANCES, component: ListInstancesContainer },
  { path: LIST_MAIN, component: ModuleSelection },
];

/** The area of the lists. */
const Lists = () => (
  <StoreModules modules={MODULES}>
    <FrameContainer />
  </StoreModules>
);

/** For the report of a screen that failed. */
const mapStateToErrors = (state: State) => ({
  listInstanceId: getListInstanceIdFromPath(selectRouteLocation(state).pathname),
  modeKey: selectModeKey(state),
});

/** Whatever path it does not know leads to all lists. */
const FrameContainer = () => {
  const history = useHistory();
  const dispatch = useDispatch();
  const reset = () => {
    dispatch(revertListState());
    history.push(LIST_MAIN);
  };
  return (
    <ErrorBoundary
      componentName="Lists"
      mapStateToErrors={mapStateToErrors}
      lastRetryTimestamp={useSelector(selectStateRevertedTimestamp)}
      onReset={reset}
    >
      <Suspense fallback={<Loader delay={300} />}>
        <Routes routes={ROUTES} fallback={<ToAllLists />} />
      </Suspense>
    </ErrorBoundary>
  );
};

const ToAllLists = () => {
  const history = useHistory();
  useEffect(() => history.replace(`${LIST_INSTANCES}?mode=ALL`), [history]);
  return null;
};

export default Lists;
