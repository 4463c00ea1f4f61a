/*
 * The logbook's screen: who is signed in sees the entries, others are asked to log in first. It
 * also ties the filter and the open entry to a visit and a person. The date range is set back when
 * the screen goes away, and an open entry is closed when another person takes over. The entries
 * stand inside an error boundary that can set the logbook's state back.
 */
import { useEffect, useRef } from "react";
import { useDispatch, useSelector } from "react-redux";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { OwnArea } from "../../auth/components/OwnArea";
import { Page } from "../../components/Page";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { useHistory } from "../../router";
import { LOGBOOK_ROOT } from "../../router/paths";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import {
  revertState,
  selectLogbookFilter,
  selectLogbookRevertTime,
  updateLogbookDateRangeFilter,
} from "../state/logbook";
import { LogbookEntries } from "./LogbookEntries";
import { LogbookPage } from "./LogbookPage";

/**
 * Gives the error boundary the person and the filters, with the date range taken apart into its
 * start and end. The search text is not among them.
 */
const mapStateToErrors = (state: State) => {
  const { logbookDateRange, logbookFlagStatusFilter, logbookReadStatusFilter } = selectLogbookFilter(state);
  return {
    authedPersonId: selectAuthedPersonId(state),
    createAfterTimestamp: logbookDateRange[0],
    createBeforeTimestamp: logbookDateRange[1],
    logbookFlagStatusFilter,
    logbookReadStatusFilter,
  };
};

const Logbook = () => {
  const dispatch = useDispatch();
  const history = useHistory();
  const personId = useSelector(selectAuthedPersonId);
  // A range is for one visit: the number in the menu counts within it, and the next visit begins with the last sixty days.
  useEffect(() => () => void dispatch(updateLogbookDateRangeFilter()), [dispatch]);
  // The open entry is kept for a person who signs in again. For another one it is closed, or it would count as read by
  // them.
  const lastPersonId = useRef(personId);
  // Say A has an entry open and signs out: the ref still holds A. If A comes back nothing happens,
  // but if B signs in the two differ and the entry closes.
  useEffect(() => {
    // A sign-out must not touch the ref, or the next person couldn't be compared with the last
    // one.
    if (personId === undefined) return;
    // If nobody was signed in before, the address stays, so a link to an entry still opens it
    // after the login. The entry is closed with `replace`, so going back doesn't lead to it again.
    if (lastPersonId.current !== undefined && lastPersonId.current !== personId)
      history.replace(LOGBOOK_ROOT);
    lastPersonId.current = personId;
  }, [personId, history]);
  return (
    <OwnArea
      title={t("Logbook")}
      frame={(content) => (
        <Page title={t("Logbook")} scrolls={false}>
          {content}
        </Page>
      )}
      locked={
        <LoginFirst
          icon="book-open-variant"
          header={t("Log in to access Logbook")}
          caption={t("Viewing entries requires you to log in with your PIN.")}
          buttonText={t("LOG IN")}
        />
      }
      start={LOGBOOK_ROOT}
    >
      <LogbookPage>
        <ErrorBoundary
          componentName="Logbook"
          mapStateToErrors={mapStateToErrors}
          lastRetryTimestamp={useSelector(selectLogbookRevertTime)}
          onReset={() => dispatch(revertState())}
        >
          <LogbookEntries />
        </ErrorBoundary>
      </LogbookPage>
    </OwnArea>
  );
};

export default Logbook;
