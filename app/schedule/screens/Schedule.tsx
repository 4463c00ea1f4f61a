import { Activity, useContext, useMemo, useState } from "react";
import { useSelector } from "react-redux";
import { useUnsaved } from "../../components/useUnsaved";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { useIsOffline } from "../../graphql/client";
import { UnsavedContext } from "../../router";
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

/** Who loses the connection, or is signed out, finds what they had begun when they are back. Nobody else sees it. */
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
          <AnimatedRouter personId={owner.personId} routes={routes} />
        </Activity>
      )}
    </>
  );
};

/** What is hidden asks nobody before it is lost. */
const useKeptQuestion = (isOpen: boolean): void => {
  const unsaved = useContext(UnsavedContext);
  const [wasOpen, setWasOpen] = useState(isOpen);
  const [isHeld, setIsHeld] = useState(false);
  if (isOpen !== wasOpen) {
    setWasOpen(isOpen);
    setIsHeld(!isOpen && unsaved.isThere());
  }
  useUnsaved(isHeld);
};

export default Schedule;
