/*
 * Loads the requests around the signed-in person and shows them as a list. The query's events are
 * turned into activities, and `QueryState` picks between the list, the empty notice and the
 * failure notice. Pressing a row moves on through the router function that was handed to the
 * builder.
 */
import { useMemo, useState } from "react";
import { FlatList } from "react-native";
import { useSelector } from "react-redux";
import { ROWS_COLUMN, useAppTheme } from "../../../components";
import { Page } from "../../../components/Page";
import { t } from "../../../core/translator";
import { QueryState, useQuery } from "../../../graphql/client";
import { PullToRefresh } from "../../../platform/pullToRefresh";
import { selectAuthedPerson } from "../../../state/auth/personAuth";
import { SomethingWentWrong } from "../../components/SomethingWentWrong";
import { OrderByScheduleEvents } from "../../enums";
import { getStartOfMinuteTimestamp } from "../../model/dates";
import { useAnimatedRouter } from "../../router";
import type { recentActivityQuery_online_Query } from "./__generated__/recentActivityQuery_online_Query.graphql";
import { buildRecentActivityData } from "./buildRecentActivityData";
import { getRecentActivityVariables, query } from "./recentActivityQuery";
import { RecentActivityThread } from "./RecentActivityThread";

/** The requests of the last months that somebody takes part in. */
const RecentActivityView = () => {
  const { colors } = useAppTheme();
  const { goBackLeft, pushRight } = useAnimatedRouter();
  const { id: personId = "" } = useSelector(selectAuthedPerson);
  // The getter is passed uncalled, so React runs it for the first render and keeps the result. A
  // time read at each render would change the variables from one minute to the next, and with them
  // the query.
  const [now] = useState(getStartOfMinuteTimestamp);
  const result = useQuery<recentActivityQuery_online_Query>(
    query,
    getRecentActivityVariables(personId, now, OrderByScheduleEvents.SUBMIT_TIME),
  );
  const { data, loading, retry } = result;
  const events = data?.allScheduleEvents;
  // Stays undefined until there are events, which is not the same as an empty list: the first
  // means that nothing is known yet, the second that there is no activity. Remembering the result
  // also spares new press handlers for all rows at each render.
  const activities = useMemo(
    () => events && buildRecentActivityData(events, personId, pushRight),
    [events, personId, pushRight],
  );
  // Shared by the list and the empty notice, so that somebody without any activity can pull to
  // refresh too. The failure notice has a retry button in its place.
  const pull = <PullToRefresh refreshing={loading} onRefresh={retry} color={colors.primary} />;
  // The page itself must not scroll, because the list scrolls and draws just the rows near the
  // visible part.
  return (
    <Page title={t("Recent Activity")} parent={goBackLeft} parentLabel={t("Go back")} scrolls={false}>
      <QueryState
        query={result}
        data={activities}
        empty={
          <SomethingWentWrong
            refreshControl={pull}
            showIcon={false}
            header={t("No recent activity.")}
            caption={t("This space will track shift changes once you start making requests.")}
          />
        }
        failed={<SomethingWentWrong caption={t("Unable to load recent activity.")} retry={retry} />}
      >
        {(shown) => (
          <FlatList
            data={shown}
            keyExtractor={({ id }) => id}
            renderItem={({ item }) => <RecentActivityThread {...item} />}
            refreshControl={pull}
            windowSize={12}
            contentContainerStyle={ROWS_COLUMN}
          />
        )}
      </QueryState>
    </Page>
  );
};
export default RecentActivityView;
