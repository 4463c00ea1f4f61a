/*
 * Sets up the shared `StartDateStep` for a new or edited week: it adds a hint about the notice
 * period, blocks the days on which a pending or approved week starts, and goes on to the step for
 * the hours. Leaving leads to one of three places, depending on how the person came to this step.
 */
import { useSelector } from "react-redux";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";
import { useLeaving } from "../../../router";
import {
  selectDaysBeforeTimeOff,
  selectShouldShowAvailabilityExceptions,
} from "../../../state/settings/selectors";
import { type AvailabilityFlowState, getTypeStepState } from "../../availability/flowState";
import { getRecordPath, SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import { FlowStep } from "./FlowStep";
import { Hint } from "./Hint";
import { StartDateStep } from "./StartDateStep";
import { useOpenOverview } from "./useOpenOverview";

/** The step in which people choose the first day of a new week. */
const StartDateView = () => <FlowStep>{(flow) => <StartDate flow={flow} />}</FlowStep>;

const StartDate = ({ flow }: { readonly flow: AvailabilityFlowState }) => {
  const { pushLeft, pushRight, pushUp } = useAnimatedRouter();
  const openOverview = useOpenOverview();
  const shouldShowAvailabilityExceptions = useSelector(selectShouldShowAvailabilityExceptions);
  // A setting that hasn't been given counts as no notice, and the hint is then left out.
  const daysBeforeTimeOff = useSelector(selectDaysBeforeTimeOff) ?? 0;
  // The order of the checks matters. An edit returns to the details of its record even if
  // exceptions are switched on, because it never passed the choice of a type. A new week goes back
  // to that choice if there is one, and otherwise straight to the overview.
  const leave = useLeaving(() => {
    SnackbarManager.hide();
    // Only the person is passed back to the details, not the flow, so changes entered in the steps
    // end here.
    const { availabilityId, proxyModeForPersonId } = flow;
    if (flow.isEditFlow && availabilityId !== undefined)
      return pushUp(getRecordPath(SCHEDULING_ROUTES.AVAILABILITY_DETAILS, availabilityId), {
        state: { proxyModeForPersonId },
      });
    if (shouldShowAvailabilityExceptions)
      return pushLeft(SCHEDULING_ROUTES.AVAILABILITY_TYPE, { state: getTypeStepState(flow) });
    openOverview();
  });
  // `state` already holds the chosen day when it arrives in `onContinue`, so it can be pushed
  // unchanged.
  return (
    <StartDateStep
      flow={flow}
      title={t("Availability starts on")}
      onBack={leave}
      onContinue={(state) => pushRight(SCHEDULING_ROUTES.AVAILABILITY_TIMES, { state })}
      invalidTimestamps={flow.pendingOrApprovedAvailabilityStartTimestamps}
    >
      {daysBeforeTimeOff > 0 && (
        <Hint
          text={t(
            {
              one: "Availability updates require %{count} day advance notice before the week of the request so that the scheduling admin has enough time to finalize the schedule",
              other:
                "Availability updates require %{count} days advance notice before the week of the request so that the scheduling admin has enough time to finalize the schedule",
            },
            { count: daysBeforeTimeOff },
          )}
        />
      )}
    </StartDateStep>
  );
};

export default StartDateView;
