import { StoreModules } from "../../components/StoreModules";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { Routes, useHistory } from "../../router";
import { sensorsModules } from "../modules";
import { SENSORS_PATH } from "../paths";
import { sensorsRoutes } from "./routes";

/** What is warm, what is cold, and who is told. */
const Sensors = () => {
  const history = useHistory();
  return (
    <ErrorBoundary componentName="Sensors" disableDataDumps onReset={() => history.replace(SENSORS_PATH)}>
      <StoreModules modules={sensorsModules}>
        <Routes routes={sensorsRoutes} />
      </StoreModules>
    </ErrorBoundary>
  );
};

export default Sensors;
