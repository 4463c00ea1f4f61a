import { Suspense, useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Loader } from "../../components";
import { StoreModules } from "../../components/StoreModules";
import type { State } from "../../core/store/state";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import {
  getListInstanceIdFromPath,
  START_TIME_TEMP_LOG,
  TIME_TEMP_INSTANCES,
  TIME_TEMP_LOG_HISTORY,
  TIME_TEMP_MAIN,
} from "../../items/navigation/paths";
import { revertListState, selectStateRevertedTimestamp } from "../../items/state/lists";
import { ListInstances } from "../../lists/components/ListInstances";
import { ListsModule } from "../../lists/state/ListsModule";
import { lazyScreen, type RouteEntry, Routes, selectRouteLocation, useHistory } from "../../router";
import { ProcessMain } from "./ProcessMain";
import { getAllProcessesRoute } from "./processSections";

const StartTimeTempLogContainer = lazyScreen(async () => ({
  default: (await import("./start/StartTimeTempLogContainer")).StartTimeTempLogContainer,
}));
const TimeTempLogHistoryContainer = lazyScreen(async () => ({
  default: (await import("./history/TimeTempLogHistoryContainer")).TimeTempLogHistoryContainer,
}));

const MODULES = [ListsModule];
const ROUTES: readonly RouteEntry[] = [
  { path: START_TIME_TEMP_LOG, component: StartTimeTempLogContainer },
  { path: TIME_TEMP_LOG_HISTORY, component: TimeTempLogHistoryContainer },
  { path: TIME_TEMP_INSTANCES, component: ListInstances },
  { path: TIME_TEMP_MAIN, component: ProcessMain },
];

/** Food that cools, heats or is held. A process that runs is a list, so the screens of the lists show it. */
const TimeTemperature = () => (
  <StoreModules modules={MODULES}>
    <FrameContainer />
  </StoreModules>
);

/** For the report of a screen that failed. */
const mapStateToErrors = (state: State) => ({
  listInstanceId: getListInstanceIdFromPath(selectRouteLocation(state).pathname),
});

const FrameContainer = () => {
  const history = useHistory();
  const dispatch = useDispatch();
  const reset = () => {
    dispatch(revertListState());
    history.push(TIME_TEMP_MAIN);
  };
  return (
    <ErrorBoundary
      componentName="Lists"
      mapStateToErrors={mapStateToErrors}
      lastRetryTimestamp={useSelector(selectStateRevertedTimestamp)}
      onReset={reset}
    >
      <Suspense fallback={<Loader delay={300} />}>
        <Routes routes={ROUTES} fallback={<ToAllProcesses />} />
      </Suspense>
    </ErrorBoundary>
  );
};

const ToAllProcesses = () => {
  const history = useHistory();
  useEffect(() => history.replace(getAllProcessesRoute()), [history]);
  return null;
};

export default TimeTemperature;
