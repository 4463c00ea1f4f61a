/*
 * Shows up to three of the person's times off from today on, each as a card that opens its
 * request. The query result goes through getConnectionNodes and formatRawAvailabilitiesData to
 * become card props, and DashboardSection gives them to the render function. A button under the
 * cards leads to the overview, as do the section itself and its empty card.
 */
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Button, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import { getConnectionNodes } from "../../../graphql/client";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { EmptyStateCard } from "../../components/EmptyStateCard";
import { TimeOffRequestCard } from "../../components/TimeOffRequestCard";
import { LOG_INDICES } from "../../constants";
import { ScheduleAvailabilityType } from "../../enums";
import { getDayTimestamp } from "../../model/dates";
import { SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import {
  formatRawAvailabilitiesData,
  getReadableTimeOffStatus,
  onRequestCardPress,
} from "../../timeOff/requests";
import type { TimeOffSection_online_Query } from "./__generated__/TimeOffSection_online_Query.graphql";
import { DashboardSection } from "./DashboardSection";
import { useDashboardQuery } from "./useDashboardQuery";

const MAX_CARDS_TO_LOAD = 3;

/**
 * `mask: false` puts the fragment's fields straight into the query's result, so the nodes can be
 * formatted as plain data without a fragment hook.
 */
const query = graphql`
  query TimeOffSection_online_Query($mode: ModeInput!, $first: Int, $filter: ScheduleAvailabilitiesFilter) {
    allScheduleAvailabilities(mode: $mode, first: $first, filter: $filter) {
      edges {
        node {
          ...timeOffFields_request @relay(mask: false)
        }
      }
    }
  }
`;

/** The person's next times off, and how the requests for them stand. */
export const TimeOffSection = () => {
  const theme = useAppTheme();
  const personId = useSelector(selectAuthedPersonId);
  // A single request opens with `push`, the overview with `pushRight`.
  const { push, pushRight } = useAnimatedRouter();
  // The filter starts at the day, not at the minute, so a time off that began earlier today isn't
  // left out for that. It also keeps the variables equal until midnight, and polls in between run
  // the same query again.
  const result = useDashboardQuery<TimeOffSection_online_Query>(query, (now) => ({
    first: MAX_CARDS_TO_LOAD,
    filter: { personId, startTimestamp: getDayTimestamp(now), types: [ScheduleAvailabilityType.Timeoff] },
  }));
  const connection = result.data?.allScheduleAvailabilities;
  const openOverview = () => pushRight(SCHEDULING_ROUTES.TIME_OFF_OVERVIEW);
  // The formatted list is undefined as long as there is no connection, so a missing answer isn't
  // shown as an empty one. It is made anew on each draw, since the theme takes part in it.
  return (
    <DashboardSection
      title={t("Time off")}
      onPress={openOverview}
      query={result}
      data={connection && formatRawAvailabilitiesData(getConnectionNodes(connection), theme)}
      signature={LOG_INDICES.DASHBOARD_VIEW_TIMEOFF_LOADING}
      empty={
        <EmptyStateCard
          title={t("Manage your time off")}
          description={t("Time off requests are temporary changes to your availability.")}
          iconName="routes"
          accessibilityLabel={t("View time off")}
          onPress={openOverview}
        />
      }
    >
      {(requests) => (
        <>
          {requests.map((timeOffRequest) => {
            // Serves as the visible title and inside the spoken label: APPROVED reads "Approved"
            // in both.
            const status = getReadableTimeOffStatus(timeOffRequest.status);
            // The spread comes first, so the title, label and handler given here win over fields
            // of the same name in the request.
            return (
              <TimeOffRequestCard
                {...timeOffRequest}
                key={timeOffRequest.scheduleAvailabilityId}
                title={status}
                accessibilityLabel={t("Time off request card for %{status}", { status })}
                onPress={() => onRequestCardPress({ push, timeOffRequest })}
              />
            );
          })}
          <Button type="blueLight" onPress={openOverview}>
            {t("View all time off")}
          </Button>
        </>
      )}
    </DashboardSection>
  );
};
