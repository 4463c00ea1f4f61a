/*
 * Shows one exception, found by the id in the route among the exceptions of the person being
 * looked at, and offers to edit or delete it. Editing packs the exception into an
 * `AvailabilityFlowState` and hands it to the frequency step as router state; the later steps work
 * from that state and do not load the exception again. Deleting runs a mutation and then goes to
 * the overview.
 */
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { explainFailure } from "../../../graphql/client/explainFailure";
import { useParams } from "../../../router";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import type { AvailabilityFlowState } from "../../availability/flowState";
import type { AvailabilityExceptionItem } from "../../availability/records";
import {
  checkIfAvailabilityIsCurrent,
  checkIfExceptionIsOver,
  getPendingOrApprovedAvailabilityStartTimestamps,
} from "../../availability/requests";
import { SCHEDULING_ROUTES } from "../../paths";
import { useProxyPersonId } from "../../proxyMode";
import { useAnimatedRouter } from "../../router";
import type { ExceptionDetailsView_DeleteScheduleAvailabilityExceptionMutation } from "./__generated__/ExceptionDetailsView_DeleteScheduleAvailabilityExceptionMutation.graphql";
import { AvailabilityDetails } from "./AvailabilityDetails";
import { useOpenOverview } from "./useOpenOverview";
import { usePersonAvailability } from "./usePersonAvailability";

/**
 * Asks for the exception's status and decision fields back, so that Relay can merge them into the
 * stored record with the same id.
 */
const deleteMutation = graphql`
  mutation ExceptionDetailsView_DeleteScheduleAvailabilityExceptionMutation(
    $input: DeleteScheduleAvailabilityExceptionInput!
  ) {
    deleteScheduleAvailabilityException(input: $input) {
      scheduleAvailabilityException {
        id
        approvedTimestamp
        approver {
          id
          firstName
          lastName
        }
        approverReason
        endTimestamp
        reason
        startTimestamp
        status
      }
      clientMutationId
    }
  }
`;

/** One exception from somebody's week. */
const ExceptionDetailsView = () => {
  const { id } = useParams();
  const { pushDown } = useAnimatedRouter();
  const openOverview = useOpenOverview();
  const ownPersonId = useSelector(selectAuthedPersonId);
  const proxyModeForPersonId = useProxyPersonId();
  // The proxied person wins over the signed-in one, so in proxy mode the exceptions of that other
  // person are loaded.
  const { query, availability } = usePersonAvailability(proxyModeForPersonId ?? ownPersonId, {
    hasPast: true,
  });
  // Until `availability` has arrived these defaults apply: `exceptions` is empty, the `find` below
  // yields undefined and `AvailabilityDetails` gets no item.
  const { groups = [], exceptions = [], allowPreferred = false, dayStartHour = 0 } = availability ?? {};

  const onEditMenuItemPress = (exception: AvailabilityExceptionItem) => {
    const { exceptionWeekFrequency, startTimestamp, endTimestamp, status, weekAvailability } = exception;
    // The week frequency goes in twice because the frequency step overwrites
    // `exceptionWeekFrequency`, while the review step still needs the old value in
    // `formerWeekFrequency` to work out a replacement's start. `isCurrentException` needs both
    // checks to hold: the availability is current and the exception is not over. A null end
    // becomes undefined, for which the review step fills in its usual length.
    const state: AvailabilityFlowState = {
      allowPreferred,
      availabilityId: exception.id,
      dayStartHour,
      endTimestamp: endTimestamp ?? undefined,
      exceptionWeekFrequency,
      formerWeekFrequency: exceptionWeekFrequency,
      seenTimes: exception.seenTimes,
      startTimestamp,
      weekAvailability,
      isCurrentException:
        checkIfAvailabilityIsCurrent(startTimestamp, status) && !checkIfExceptionIsOver(exception),
      isEditFlow: true,
      pendingOrApprovedAvailabilityStartTimestamps: getPendingOrApprovedAvailabilityStartTimestamps(groups),
      proxyModeForPersonId,
    };
    pushDown(SCHEDULING_ROUTES.AVAILABILITY_EXCEPTION_FREQUENCY, { state });
  };
  const { save: onDeleteMenuItemPress } = useSave(
    async (commit, { id: exceptionId, seenTimes }: AvailabilityExceptionItem) => {
      // The message and the move to the overview wait for the commit. If it rejects, neither
      // happens and the person stays on the details.
      await commit<ExceptionDetailsView_DeleteScheduleAvailabilityExceptionMutation>({
        mutation: deleteMutation,
        variables: { id: exceptionId },
        seen: { seenTimes },
        online: true,
      });
      SnackbarManager.show(t("Availability exception deleted."));
      openOverview();
    },
    {
      isTap: true,
      event: "AVAILABILITY_EXCEPTION_NOT_DELETED",
      text: explainFailure(t("Unable to delete exception.")),
    },
  );
  return (
    <AvailabilityDetails
      title={t("Exception details")}
      query={query}
      item={exceptions.find((exception) => exception.id === id)}
      onEdit={onEditMenuItemPress}
      onDelete={(exception) => void onDeleteMenuItemPress(exception)}
      allowPreferred={allowPreferred}
      dayStartHour={dayStartHour}
    />
  );
};

export default ExceptionDetailsView;
