/*
 * Lists up to three shifts of the signed-in person that have not ended, with ways to the full
 * schedule and to the details of each shift. `useDashboardQuery` supplies the time for the filter,
 * the answer is turned into formatted shifts, and `DashboardSection` decides between the list, the
 * empty card, the loader and the failure. This section also reports that the first screen is
 * shown, as soon as its query is no longer loading.
 */
import { useEffect } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Button } from "../../../components";
import { firstScreenIsShown } from "../../../core/async/firstScreen";
import { t } from "../../../core/translator";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { EmptyStateCard } from "../../components/EmptyStateCard";
import { WORK_DETAILS } from "../../components/shiftDetails";
import { ShiftSummaryCard } from "../../components/ShiftSummaryCard";
import { LOG_INDICES } from "../../constants";
import { ShiftStatus } from "../../enums";
import { formatRawShiftData } from "../../model/shifts";
import { allowAllShiftStatus } from "../../model/shiftStatus";
import { getRecordPath, SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import { useMultiLocationScheduling } from "../../useMultiLocationScheduling";
import type { NextShiftsSection_online_Query } from "./__generated__/NextShiftsSection_online_Query.graphql";
import { DashboardSection } from "./DashboardSection";
import { useDashboardQuery } from "./useDashboardQuery";

const query = graphql`
  query NextShiftsSection_online_Query(
    $mode: ModeInput!
    $filter: ScheduleShiftsFilter
    $first: Int
    $sortOrder: OrderScheduleShiftsInput
  ) {
    allScheduleShifts(mode: $mode, filter: $filter, first: $first, sortOrder: $sortOrder) {
      edges {
        node {
          ...shift_fields @relay(mask: false)
        }
      }
    }
  }
`;

/** The person's next shifts. */
export const NextShiftsSection = () => {
  const personId = useSelector(selectAuthedPersonId);
  const { pushRight } = useAnimatedRouter();
  const multiLocationSchedulingProps = useMultiLocationScheduling();
  // Filtering by the end keeps a shift that is under way: at 10 AM one from 9 to 5 is in, and one
  // from 6 to 9 is out. The ascending order is what makes the first three the nearest ones. Shifts
  // at other locations count too.
  const result = useDashboardQuery<NextShiftsSection_online_Query>(query, (now) => ({
    filter: { endingAfterTimestamp: now, includeAllLocations: true, personId },
    first: 3,
    sortOrder: { orderBy: "startTime", orderDirection: "ASC" },
  }));
  // True after a failure as well, so a read that fails does not hold back the report of the first
  // screen.
  const isRead = !result.loading;
  // Runs after the render in which loading has ended, when the cards or the failure are in place.
  // Should `loading` turn true and false again later, `firstScreenIsShown` is called again, so it
  // has to bear repeated calls.
  useEffect(() => {
    if (isRead) firstScreenIsShown();
  }, [isRead]);
  // Stays empty while there is no answer, and is then passed on as it is below, so that a missing
  // answer is not taken for an empty list.
  const connection = result.data?.allScheduleShifts;
  // Shared by the header, the empty card and the button below the list, so the three lead to the
  // same place.
  const openSchedule = () => pushRight(SCHEDULING_ROUTES.SCHEDULE);
  return (
    <DashboardSection
      title={t("Next shifts")}
      onPress={openSchedule}
      query={result}
      data={connection && formatRawShiftData(connection, personId, allowAllShiftStatus)}
      signature={LOG_INDICES.DASHBOARD_VIEW_SCHEDULE_LOADING}
      empty={
        <EmptyStateCard
          title={t("No assigned shifts")}
          description={t("If you have questions about the schedule, talk to a Schedule Manager.")}
          iconName="calendar"
          accessibilityLabel={t("View shifts")}
          onPress={openSchedule}
        />
      }
    >
      {(shifts) => (
        <>
          {shifts.map((shift) => (
            <ShiftSummaryCard
              key={shift.id}
              // The card shows no request for the shift, since "Recent activity" does.
              shift={{ ...shift, cardStatus: ShiftStatus.Scheduled }}
              detailsToShow={WORK_DETAILS}
              showDate
              multiLocationSchedulingProps={multiLocationSchedulingProps}
              onPress={() =>
                pushRight(getRecordPath(SCHEDULING_ROUTES.SCHEDULE_SHIFT_DETAILS, shift.parentId ?? ""))
              }
            />
          ))}
          <Button type="blueLight" onPress={openSchedule}>
            {t("View all shifts")}
          </Button>
        </>
      )}
    </DashboardSection>
  );
};
