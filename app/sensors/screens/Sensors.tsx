import { Activity, useState } from "react";
import { OwnArea } from "../../auth/components/OwnArea";
import { StoreModules } from "../../components/StoreModules";
import { t } from "../../core/translator";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { findRoute, Routes, useHistory, useLocation } from "../../router";
import { sensorsModules } from "../modules";
import { SENSORS_PATH } from "../paths";
import { SensorsGate } from "./dashboard/SensorsGate";
import { dashboardRoutes, guideRoutes, pageRoutes } from "./routes";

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

/** For whoever is signed in. What somebody has begun here waits for them, and the next person begins anew. */
const OwnScreens = () => (
  <OwnArea
    title={t("Sensors")}
    locked={<SensorsGate title={t("Sensors")}>{null}</SensorsGate>}
    start={SENSORS_PATH}
  >
    <Screens />
  </OwnArea>
);

const Sensors = () => {
  const history = useHistory();
  const isGuide = findRoute(guideRoutes, useLocation().pathname) !== null;
  return (
    <ErrorBoundary componentName="Sensors" disableDataDumps onReset={() => history.replace(SENSORS_PATH)}>
      <StoreModules modules={sensorsModules}>
        {isGuide ? <Routes routes={guideRoutes} /> : <OwnScreens />}
      </StoreModules>
    </ErrorBoundary>
  );
};

export default Sensors;
