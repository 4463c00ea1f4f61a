/*
 * Shows on two cards how often a person had approved time off in the last 30 days and since the
 * start of the year. One query fetches the events for both, and `getTotalTimeOffRequests` counts
 * them by the time at which each began. Either card opens the overview of that person's requests.
 */
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { Heading, Text, Touchable, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import { useQuery } from "../../../graphql/client";
import { stringifyQuery } from "../../../router/queryString";
import { CARD_RADIUS } from "../../components/cardSheet";
import { ScheduleEventDataType, ScheduleEventRequestStatusType, ScheduleEventRequestType } from "../../enums";
import { SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import type { TimeOffRequestsSummary_online_Query } from "./__generated__/TimeOffRequestsSummary_online_Query.graphql";
import { getSummaryStart, getTotalTimeOffRequests } from "./countTimeOff";

const query = graphql`
  query TimeOffRequestsSummary_online_Query($mode: ModeInput!, $filter: ScheduleEventsFilter) {
    allScheduleEvents(mode: $mode, filter: $filter) {
      edges {
        node {
          scheduleAvailability {
            id
            startTimestamp
          }
        }
      }
    }
  }
`;

/** How often the person has been off lately. A press shows their requests. */
export const TimeOffRequestsSummary = ({ personId }: { readonly personId: string }) => {
  const { colors } = useAppTheme();
  const { push } = useAnimatedRouter();
  // `getSummaryStart` gives the earlier of the two starts, so one answer covers both cards. On 10
  // January that is 11 December, 30 days back; in June it is 1 January. The filter has no end, so
  // approved time off that is still to come arrives too and is dropped in the count.
  const { data } = useQuery<TimeOffRequestsSummary_online_Query>(query, {
    filter: {
      personIds: [personId],
      startTimestamp: getSummaryStart(),
      dataType: [ScheduleEventDataType.AVAILABILITY],
      requestStatus: [ScheduleEventRequestStatusType.APPROVED],
      requestType: [ScheduleEventRequestType.TIMEOFF],
    },
  });
  // The two numbers are independent. On 10 January, time off that began on 20 December adds 1 to
  // the last 30 days and nothing to the year.
  const totals = getTotalTimeOffRequests(data?.allScheduleEvents);
  // There are no totals until the events arrive. Somebody without time off does get totals, and
  // both cards show 0.
  if (!totals) return null;
  // The person goes into the query string and not into the route's state, so the address alone
  // says whose requests to show.
  const openOverview = () =>
    push(
      `${SCHEDULING_ROUTES.TIME_OFF_PROXY_OVERVIEW}?${stringifyQuery({ proxyModeForPersonId: personId })}`,
    );
  // The labels also serve as keys, so they have to differ.
  const cards = [
    { count: totals.totalRequestsThisMonth, label: t("last 30 days") },
    { count: totals.totalRequestsThisYear, label: t("year to date") },
  ];
  return (
    <View style={styles.section}>
      <Heading level={2} variant="h6">
        {t("Time off requests")}
      </Heading>
      <View style={styles.row}>
        {cards.map(({ count, label }) => (
          <Touchable
            key={label}
            onPress={openOverview}
            style={[styles.card, { backgroundColor: colors.gray100 }]}
          >
            <Text variant="h3">{count}</Text>
            <Text>{label}</Text>
          </Touchable>
        ))}
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  section: { gap: 12 },
  row: { flexDirection: "row", gap: 12 },
  card: { flex: 1, alignItems: "center", padding: 16, borderRadius: CARD_RADIUS },
});
