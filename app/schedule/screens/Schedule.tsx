import { Activity, useMemo, useState } from "react";
import { useSelector } from "react-redux";
import { useKeptQuestion } from "../../components/useUnsaved";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { OwnerContext, useIsOffline } from "../../graphql/client";
import { selectAuthedPersonId, selectIsSchedulingAdminAndUp } from "../../state/auth/personAuth";
import { AnimatedRouter } from "../router";
import { getScheduleRoutes } from "./routes";
import { ScheduleLocked } from "./ScheduleLocked";
import { YouAreOffline } from "./YouAreOffline";

/** The area of the schedule: for whoever is signed in, while there is a connection. */
const Schedule = () => (
  <ErrorBoundary componentName="Schedule" disableDataDumps>
    <Gates />
  </ErrorBoundary>
);

/**
 * Hides the screens while the person is signed out or offline, so that they find unsaved text again. For anybody else
 * they start anew.
 */
const Gates = () => {
  const personId = useSelector(selectAuthedPersonId);
  const isManager = useSelector(selectIsSchedulingAdminAndUp);
  const isOffline = useIsOffline();
  const isOpen = personId !== undefined && !isOffline;

  const [owner, setOwner] = useState({ personId, isManager });
  const isChanged = personId !== owner.personId || isManager !== owner.isManager;
  if (personId !== undefined && isChanged) setOwner({ personId, isManager });
  const routes = useMemo(() => getScheduleRoutes(owner.isManager), [owner.isManager]);
  useKeptQuestion(isOpen);

  return (
    <>
      {isOffline ? <YouAreOffline /> : personId === undefined && <ScheduleLocked />}
      {owner.personId !== undefined && (
        <Activity key={owner.personId} mode={isOpen ? "visible" : "hidden"}>
          <OwnerContext value={owner.personId}>
            <AnimatedRouter personId={owner.personId} routes={routes} />
          </OwnerContext>
        </Activity>
      )}
    </>
  );
};

export default Schedule;
