import { useEffect, useState } from "react";
import { useHistory } from "../../../router";
import { useStartingQuery } from "../../components/useStartingQuery";
import { SENSOR_ROUTES } from "../../paths";
import { readStart } from "./setup";
import { SetupContent } from "./SetupContent";

/** Adds and replaces sensors, and shows the page of one. The address says which of these it begins with. */
export const SensorSetup = () => {
  const history = useHistory();
  const query = useStartingQuery();
  const [start] = useState(() => readStart(query));
  useEffect(() => {
    if (!start) history.replace(SENSOR_ROUTES.DASHBOARD);
  }, [history, start]);
  return start && <SetupContent start={start} />;
};
