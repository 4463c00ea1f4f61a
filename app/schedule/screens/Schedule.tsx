import { useMemo } from "react";
import { useSelector } from "react-redux";
import { OwnArea } from "../../auth/components/OwnArea";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { useIsOffline } from "../../graphql/client";
import { selectIsSchedulingAdminAndUp } from "../../state/auth/personAuth";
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
      <OwnArea locked={<ScheduleLocked />} unavailable={useIsOffline() && <YouAreOffline />}>
        <AnimatedRouter routes={routes} />
      </OwnArea>
    </ErrorBoundary>
  );
};

export default Schedule;
