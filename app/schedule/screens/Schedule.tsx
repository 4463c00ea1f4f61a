import { useMemo } from "react";
import { useSelector } from "react-redux";
import { OwnArea } from "../../auth/components/OwnArea";
import { t } from "../../core/translator";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { SyncSubscriptionRegistry, useIsOffline, useReadAgain } from "../../graphql/client";
import { selectIsSchedulingAdminAndUp } from "../../state/auth/personAuth";
import { DASHBOARD_POLLING_INTERVAL_SECONDS } from "../constants";
import { EXTERNAL_ROOT_PATH } from "../paths";
import { AnimatedRouter } from "../router";
import { getScheduleRoutes } from "./routes";
import { ScheduleLocked } from "./ScheduleLocked";
import { YouAreOffline } from "./YouAreOffline";

/** The area of the schedule: for whoever is signed in, while there is a connection. */
const Schedule = () => {
  const isManager = useSelector(selectIsSchedulingAdminAndUp);
  const routes = useMemo(() => getScheduleRoutes(isManager), [isManager]);
  return (
    <ErrorBoundary componentName="Schedule" disableDataDumps>
      <OwnArea
        title={t("Schedule")}
        locked={<ScheduleLocked />}
        unavailable={useIsOffline() && <YouAreOffline />}
        // Its pages are about somebody: a shift, or whoever a manager acts for.
        start={EXTERNAL_ROOT_PATH}
      >
        <AskingAgain />
        <AnimatedRouter routes={routes} />
      </OwnArea>
    </ErrorBoundary>
  );
};

/** Others ask and decide meanwhile, and nothing tells this device of it. So each open screen asks the server again. */
const AskingAgain = () => {
  useReadAgain(
    { refresh: () => SyncSubscriptionRegistry.askServerAgain() },
    DASHBOARD_POLLING_INTERVAL_SECONDS,
  );
  return null;
};

export default Schedule;
