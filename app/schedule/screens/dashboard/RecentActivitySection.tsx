/*
 * Shows the latest schedule events of the signed-in person as a strip of cards. The variables come
 * from the recent activity screen's own helper and go through useDashboardQuery, which keeps them
 * up to date. Each new answer is turned into card props, and DashboardSection hands these back to
 * the render function at the end.
 */
import { useMemo } from "react";
import { useSelector } from "react-redux";
import { t } from "../../../core/translator";
import { selectAuthedPerson } from "../../../state/auth/personAuth";
import { EmptyStateCard } from "../../components/EmptyStateCard";
import { LOG_INDICES } from "../../constants";
import { OrderByScheduleEvents } from "../../enums";
import { SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import type { recentActivityQuery_online_Query } from "../recentActivity/__generated__/recentActivityQuery_online_Query.graphql";
import { buildRecentActivityData } from "../recentActivity/buildRecentActivityData";
import { getRecentActivityVariables, query } from "../recentActivity/recentActivityQuery";
import { CardStrip } from "./CardStrip";
import { DashboardSection } from "./DashboardSection";
import { RecentActivityCard, RecentActivityFillerCard } from "./RecentActivityCard";
import { useDashboardQuery } from "./useDashboardQuery";

/**
 * Goes to the server as `first`, so further events aren't even loaded.
 */
const MAX_EVENTS_TO_DISPLAY = 5;

/** The latest changes in requests that the person takes part in. */
export const RecentActivitySection = () => {
  const { id: personId = "" } = useSelector(selectAuthedPerson);
  const { pushRight } = useAnimatedRouter();
  // `first` stands after the spread, so it wins over a limit that the shared variables may hold.
  const result = useDashboardQuery<recentActivityQuery_online_Query>(query, (now) => ({
    ...getRecentActivityVariables(personId, now, OrderByScheduleEvents.UPDATE_TIME),
    first: MAX_EVENTS_TO_DISPLAY,
  }));
  const events = result.data?.allScheduleEvents;
  // Without an answer this stays undefined rather than becoming an empty list, which keeps "not
  // known yet" apart from "nothing happened". The memo spares rebuilding the cards on redraws that
  // bring no new events.
  const activities = useMemo(
    () => events && buildRecentActivityData(events, personId, pushRight),
    [events, personId, pushRight],
  );
  const goToRecentActivity = () => pushRight(SCHEDULING_ROUTES.RECENT_ACTIVITY);
  // A single activity gets a filler card beside it; two or more stand alone.
  return (
    <DashboardSection
      title={t("Recent activity")}
      onPress={goToRecentActivity}
      signature={LOG_INDICES.DASHBOARD_VIEW_RECENT_ACTIVITY_LOADING}
      query={result}
      data={activities}
      empty={
        <EmptyStateCard
          iconName="lightbulb-on"
          title={t("No recent activity")}
          description={t("This space will track shift changes once you start making requests.")}
          accessibilityLabel={t("View recent activity")}
          onPress={goToRecentActivity}
        />
      }
    >
      {(shown) => (
        <CardStrip onViewAllPress={goToRecentActivity}>
          {shown.map((activity) => (
            <RecentActivityCard key={activity.id} {...activity} />
          ))}
          {shown.length === 1 && <RecentActivityFillerCard />}
        </CardStrip>
      )}
    </DashboardSection>
  );
};
