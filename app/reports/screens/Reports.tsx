/*
 * Links the paths under the reports section to their screens, with the lists store module loaded
 * around them and an error boundary between the module and the routes. When the boundary is reset,
 * the person lands on the index path and the boundary receives a fresh timestamp as its sign to
 * try again.
 */
import { useState } from "react";
import { StoreModules } from "../../components/StoreModules";
import { nowInSeconds } from "../../core/time";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { REPORTS_PATH } from "../../items/navigation/reportsPaths";
import { ListsModule } from "../../lists/state/ListsModule";
import { type RouteEntry, Routes, useHistory } from "../../router";
import { ItemResultsReport } from "./ItemResultsReport";
import { ListInstancesReport } from "./ListInstancesReport";
import { PointsReport } from "./points/PointsReport";
import { ReportContainer } from "./ReportContainer";
import { ReportedItemAudits, ReportedList } from "./ReportedList";
import { SavedFilters } from "./SavedFilters";

const MODULES = [ListsModule];

/**
 * An exact match keeps `:filterId` from also claiming the longer path that ends in
 * `/listInstances`.
 */
const exactly = (path: string, component: RouteEntry["component"]): RouteEntry => ({
  path,
  component,
  exact: true,
});
const ROUTES: readonly RouteEntry[] = [
  exactly(REPORTS_PATH.INDEX, SavedFilters),
  exactly(`${REPORTS_PATH.FILTER}:filterId`, ReportContainer),
  exactly(`${REPORTS_PATH.FILTER}:filterId/listInstances`, ListInstancesReport),
  exactly(`${REPORTS_PATH.MAIN_LIST_INSTANCE}:listInstanceId`, ReportedList),
  exactly(`${REPORTS_PATH.SUB_LIST_INSTANCE}:listInstanceId`, ReportedList),
  exactly(`${REPORTS_PATH.ITEM_AUDITS}:itemId`, ReportedItemAudits),
  exactly(`${REPORTS_PATH.ITEM_RESULTS}:filterId`, ItemResultsReport),
  exactly(REPORTS_PATH.POINTS_REPORT, PointsReport),
];

const Reports = () => {
  const history = useHistory();
  const [lastRetryTimestamp, setLastRetryTimestamp] = useState(0);
  // The path changes before the timestamp, so that the next attempt draws the index and not the
  // screen that has just crashed. `replace` drops the crashed path from the history, so going back
  // does not return to it.
  const reset = () => {
    history.replace(REPORTS_PATH.INDEX);
    setLastRetryTimestamp(nowInSeconds());
  };
  return (
    <StoreModules modules={MODULES}>
      <ErrorBoundary
        componentName="Reports"
        disableDataDumps
        lastRetryTimestamp={lastRetryTimestamp}
        onReset={reset}
      >
        <Routes routes={ROUTES} />
      </ErrorBoundary>
    </StoreModules>
  );
};

export default Reports;
