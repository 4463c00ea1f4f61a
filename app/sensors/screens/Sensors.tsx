import { Activity, useState } from "react";
import { StoreModules } from "../../components/StoreModules";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { findRoute, Routes, useHistory, useLocation } from "../../router";
import { sensorsModules } from "../modules";
import { SENSORS_PATH } from "../paths";
import { dashboardRoutes, pageRoutes } from "./routes";

/** Whoever looks at one sensor after the other comes back to the same place of the dashboard each time. */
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

/** What is warm, what is cold, and who is told. */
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
