/*
 * Lists requests for time off that another screen has already loaded, and opens one when pressed.
 * It runs no query: the connection is read from the route's state, and the chosen request is
 * passed on in the same way.
 */
import { Page } from "../../../components/Page";
import { t } from "../../../core/translator";
import { getConnectionNodes } from "../../../graphql/client";
import { type TimeOff, TimeoffRow } from "../../components/TimeoffRow";
import { getRecordPath, SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";

interface RelatedTimeOffsState {
  readonly allScheduleEvents?: Parameters<
    typeof getConnectionNodes<{ readonly scheduleAvailability?: TimeOff | null }>
  >[0];
}

/** The requests of others for the same time. They come in the route's state from the screen that counted them. */
const RelatedTimeOffs = () => {
  const { goBackLeft, pushRight, location } = useAnimatedRouter();
  // The state is missing when the path is opened directly. The list is then empty, but the title
  // and the way back remain. The cast checks nothing at run time, so the sender has to keep to
  // this shape.
  const { allScheduleEvents } = (location.state ?? {}) as RelatedTimeOffsState;
  const open = (scheduleAvailability: TimeOff) =>
    pushRight(getRecordPath(SCHEDULING_ROUTES.MANAGE_TIMEOFF, scheduleAvailability.id), {
      state: { scheduleAvailability },
    });
  return (
    <Page title={t("Related requests")} parent={goBackLeft} parentLabel={t("Go back")}>
      {getConnectionNodes(allScheduleEvents).map(
        ({ scheduleAvailability: timeOff }) =>
          timeOff && (
            <TimeoffRow key={timeOff.id} scheduleAvailability={timeOff} onPress={() => open(timeOff)} />
          ),
      )}
    </Page>
  );
};

export default RelatedTimeOffs;
