import type { State } from "../../core/store/state";
import {
  getListInstanceIdFromPath,
  START_TIME_TEMP_LOG,
  TIME_TEMP_INSTANCES,
  TIME_TEMP_LOG_HISTORY,
  TIME_TEMP_MAIN,
} from "../../items/navigation/paths";
import { ListInstances } from "../../lists/components/ListInstances";
import { ListsFrame } from "../../lists/components/ListsFrame";
import { lazyScreen, type RouteEntry, selectRouteLocation } from "../../router";
import { ProcessMain } from "./ProcessMain";
import { getAllProcessesRoute } from "./processSections";

const StartTimeTempLogContainer = lazyScreen(async () => ({
  default: (await import("./start/StartTimeTempLogContainer")).StartTimeTempLogContainer,
}));
const TimeTempLogHistoryContainer = lazyScreen(async () => ({
  default: (await import("./history/TimeTempLogHistoryContainer")).TimeTempLogHistoryContainer,
}));

const ROUTES: readonly RouteEntry[] = [
  { path: START_TIME_TEMP_LOG, component: StartTimeTempLogContainer },
  { path: TIME_TEMP_LOG_HISTORY, component: TimeTempLogHistoryContainer },
  { path: TIME_TEMP_INSTANCES, component: ListInstances },
  { path: TIME_TEMP_MAIN, component: ProcessMain },
];

/** Adds the open list to the log when a screen crashes. */
const mapStateToErrors = (state: State) => ({
  listInstanceId: getListInstanceIdFromPath(selectRouteLocation(state).pathname),
});

/**
 * For food that is cooled, heated or kept at a temperature. A running process is a list, so the screens for lists show
 * it.
 */
const TimeTemperature = () => (
  <ListsFrame
    routes={ROUTES}
    main={TIME_TEMP_MAIN}
    getDefaultRoute={getAllProcessesRoute}
    mapStateToErrors={mapStateToErrors}
  />
);
export default TimeTemperature;
