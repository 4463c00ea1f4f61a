/*
 * Looks up the shift of the route's id in the signed-in person's schedule and shows it between an
 * app bar and a footer. One schedule feeds all three: the frame's title and menu, the sliding
 * body, and the list of ids that the footer steps through. A step to another shift is a navigation
 * to its URL, which brings a new id, so no current shift is kept in state.
 */
import { useSelector } from "react-redux";
import { logScheduling } from "../../../core/logging";
import { t } from "../../../core/translator";
import { QueryState } from "../../../graphql/client";
import { useParams } from "../../../router";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { SomethingWentWrong } from "../../components/SomethingWentWrong";
import { useSchedule } from "../../components/weeks/useSchedule";
import { extractShiftIdsFromSchedule, getScheduleShiftById } from "../../model/weeks";
import { buildSchedulingUrl, SCHEDULING_ROUTES } from "../../paths";
import { AnimationStyle, SlidingContent, useAnimatedRouter } from "../../router";
import { useMultiLocationScheduling } from "../../useMultiLocationScheduling";
import { NextPreviousFooter } from "./NextPreviousFooter";
import { ShiftDetailsContent } from "./ShiftDetailsContent";
import { ShiftDetailsFrame } from "./ShiftDetailsFrame";
import { useShiftOrigin } from "./useShiftOrigin";

/** The screen of a shift in the person's own schedule, with the way to the shifts before and after it. */
const ScheduleShiftDetails = () => {
  const { id } = useParams<"id">();
  const { pushLeft, pushRight } = useAnimatedRouter();
  const { query, myStructuredSchedule } = useSchedule(useSelector(selectAuthedPersonId));
  // Passed down unchanged as far as the header, which uses it for the location badge.
  const multiLocationSchedulingProps = useMultiLocationScheduling();
  const params = useShiftOrigin();
  // Until the schedule is there, an empty list stands in, so that the lookups and the footer don't
  // have to handle undefined.
  const schedule = myStructuredSchedule ?? [];

  // Takes the direction first and returns the handler that the footer calls with an id. The params
  // from useShiftOrigin go into each new URL, so they aren't lost while somebody steps from shift
  // to shift. The type is only for the log.
  const move = (push: typeof pushLeft, type: "NEXT" | "PREVIOUS") => (shiftId: string) => {
    push(buildSchedulingUrl({ routePath: SCHEDULING_ROUTES.SCHEDULE_SHIFT_DETAILS, shiftId, params }), {
      animationStyle: AnimationStyle.SUBTLE_SLIDE,
    });
    logScheduling("SHIFT_DETAILS_FOOTER_BUTTON_PRESSED", { type });
  };
  // The frame looks up the route's id, but the body looks up shownId, the one that SlidingContent
  // hands to its child. Keep the two lookups apart, or the body would ignore what SlidingContent
  // wants shown.
  return (
    <>
      <ShiftDetailsFrame
        shift={getScheduleShiftById(id, schedule)}
        render={({ scrollProps }) => (
          <SlidingContent id={id ?? ""}>
            {(shownId) => (
              <QueryState
                query={query}
                data={getScheduleShiftById(shownId, schedule)}
                empty={
                  <SomethingWentWrong header={t("This shift is not in your schedule any more.")} caption="" />
                }
                failed={<SomethingWentWrong retry={query.retry} />}
              >
                {(shift) => (
                  <ShiftDetailsContent
                    shift={shift}
                    multiLocationSchedulingProps={multiLocationSchedulingProps}
                    scrollProps={scrollProps}
                  />
                )}
              </QueryState>
            )}
          </SlidingContent>
        )}
      />
      <NextPreviousFooter
        currentId={id}
        allIds={extractShiftIdsFromSchedule(schedule)}
        onNextPress={move(pushRight, "NEXT")}
        onPreviousPress={move(pushLeft, "PREVIOUS")}
      />
    </>
  );
};
export default ScheduleShiftDetails;
