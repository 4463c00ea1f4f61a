import { Activity, useState } from "react";
import { StoreModules } from "../../components/StoreModules";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { findRoute, Routes, useHistory, useLocation } from "../../router";
import { sensorsModules } from "../modules";
import { SENSORS_PATH } from "../paths";
import { dashboardRoutes, pageRoutes } from "./routes";

/**
 * Keeps the dashboard behind the other pages, so that people who look at one sensor after the other come back to the
 * same place.
 */
const Screens = () => {
  const isDashboard = findRoute(pageRoutes, useLocation().pathname) === null;
  const [wasDashboard, setWasDashboard] = useState(isDashboard);
  if (isDashboard && !wasDashboard) setWasDashboard(true);
  return (
    <>
      {wasDashboard && (
        <Activity mode={isDashboard ? "visible" : "hidden"}>
          <Routes routes={dashboardRoutes} />
        </Activity>
      )}
      <Routes routes={pageRoutes} />
    </>
  );
};

const Sensors = () => {
  const history = useHistory();
  return (
    <ErrorBoundary componentName="Sensors" disableDataDumps onReset={() => history.replace(SENSORS_PATH)}>
      <StoreModules modules={sensorsModules}>
        <Screens />
      </StoreModules>
    </ErrorBoundary>
  );
};

export default Sensors;
