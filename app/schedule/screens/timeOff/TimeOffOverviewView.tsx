/*
 * Lists one person's time off requests page by page and leads on to a single request or to a new
 * one. The person is the proxied one if there is one, otherwise whoever is signed in, and that
 * choice runs through the filter, the links and the empty state's text. `usePages` collects the
 * pages, their nodes are flattened and formatted for the cards, and `QueryState` chooses between
 * the list, the empty state and the error with its retry.
 */
import { useState } from "react";
import { FlatList, StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Button, EmptyState, useAppTheme } from "../../../components";
import { Page } from "../../../components/Page";
import { useMinute } from "../../../components/useMinute";
import { now } from "../../../core/time";
import { t } from "../../../core/translator";
import { getConnectionNodes, QueryState } from "../../../graphql/client";
import { usePages } from "../../../graphql/client/usePages";
import { useEmployees } from "../../../people/EmployeesContext";
import { stringifyQuery } from "../../../router/queryString";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { LinkWidget } from "../../components/LinkWidget";
import { SomethingWentWrong } from "../../components/SomethingWentWrong";
import { TimeOffRequestCard } from "../../components/TimeOffRequestCard";
import { ScheduleAvailabilityType } from "../../enums";
import { SCHEDULING_ROUTES } from "../../paths";
import { useProxyPersonId } from "../../proxyMode";
import { useAnimatedRouter } from "../../router";
import {
  formatRawAvailabilitiesData,
  getReadableTimeOffStatus,
  onRequestCardPress,
  type TimeOffRequest,
} from "../../timeOff/requests";
import { ProxyBar } from "../frame/ProxyBar";
import type { TimeOffOverviewView_online_Query } from "./__generated__/TimeOffOverviewView_online_Query.graphql";

/**
 * The component passes only `filter`. The required `mode` and the paging variables are left to
 * `usePages`, which is given a callback that picks `pageInfo` out of an answer. Without
 * `hasNextPage` and `endCursor` here, there would be nothing to continue from.
 */
const query = graphql`
  query TimeOffOverviewView_online_Query(
    $mode: ModeInput!
    $first: Int
    $after: String
    $filter: ScheduleAvailabilitiesFilter
  ) {
    allScheduleAvailabilities(mode: $mode, first: $first, after: $after, filter: $filter) {
      edges {
        cursor
        node {
          ...timeOffFields_request @relay(mask: false)
        }
      }
      pageInfo {
        hasNextPage
        endCursor
      }
    }
  }
`;

/** Somebody's requests for time off, from a year ago on. */
const TimeOffOverviewView = () => {
  const theme = useAppTheme();
  const ownPersonId = useSelector(selectAuthedPersonId);
  // Undefined means that people look at their own requests, and then no `ProxyBar` appears. The
  // bar's `getPath` follows the same rule: no person leads back to the plain overview, and an id
  // leads to the proxy overview with that id in its query.
  const proxyModeForPersonId = useProxyPersonId();
  const { goBackLeft, push } = useAnimatedRouter();
  // Fixed when the screen mounts. Computed in each render, it would change every second, and with
  // it the filter that the loaded pages belong to.
  const [lastYear] = useState(() => now().subtract(1, "year").unix());
  const list = usePages<TimeOffOverviewView_online_Query>(
    query,
    {
      filter: {
        personId: proxyModeForPersonId ?? ownPersonId,
        startTimestamp: lastYear,
        types: [ScheduleAvailabilityType.Timeoff],
      },
    },
    ({ allScheduleAvailabilities }) => allScheduleAvailabilities?.pageInfo,
    { online: true },
  );
  // Joins the pages in the order in which they were loaded, so the list sees one continuous run of
  // requests.
  const records = list.pages.flatMap(({ allScheduleAvailabilities }) =>
    getConnectionNodes(allScheduleAvailabilities),
  );
  useMinute();
  const open = (timeOffRequest: TimeOffRequest) =>
    onRequestCardPress({ push, timeOffRequest, proxyModeForPersonId });
  // Takes the proxied person along in the address, so the request form can tell whom the time off
  // is for. Both the list's header and the empty state use it, since the header belongs to the
  // list and isn't there when the list is empty.
  const ask = () => push(`${SCHEDULING_ROUTES.TIME_OFF_REQUEST}?${stringifyQuery({ proxyModeForPersonId })}`);
  // The page itself doesn't scroll because the `FlatList` does. Inside another scrolling container
  // it couldn't tell which rows are in view, and `onEndReached` would lose its meaning for loading
  // more.
  return (
    <Page title={t("Time off")} parent={goBackLeft} parentLabel={t("Go back")} scrolls={false}>
      {proxyModeForPersonId !== undefined && (
        <ProxyBar
          personId={proxyModeForPersonId}
          getPath={(personId) =>
            personId === undefined
              ? SCHEDULING_ROUTES.TIME_OFF_OVERVIEW
              : `${SCHEDULING_ROUTES.TIME_OFF_PROXY_OVERVIEW}?${stringifyQuery({ proxyModeForPersonId: personId })}`
          }
        />
      )}
      <QueryState
        query={list}
        data={formatRawAvailabilitiesData(records, theme)}
        empty={<NoTimeOffRequests onRequestTimeOffPress={ask} proxyModeForPersonId={proxyModeForPersonId} />}
        failed={<SomethingWentWrong caption={t("Unable to load time off.")} retry={list.retry} />}
      >
        {(requests) => (
          <FlatList
            data={requests}
            keyExtractor={({ scheduleAvailabilityId }) => scheduleAvailabilityId}
            ListHeaderComponent={
              <LinkWidget
                leftIconName="plus"
                title={t("Request time off")}
                subtitle={t("Time off requests are temporary changes to your availability.")}
                onPress={ask}
              />
            }
            renderItem={({ item }) => {
              // Used twice, as the card's title and within its accessibility label, so that what
              // is read aloud matches what is seen.
              const title = getReadableTimeOffStatus(item.status);
              return (
                <TimeOffRequestCard
                  {...item}
                  title={title}
                  accessibilityLabel={t("Time off request card for %{status}", { status: title })}
                  onPress={() => open(item)}
                />
              );
            }}
            onEndReached={list.loadMore}
            ListFooterComponent={list.renderFooter()}
            contentContainerStyle={styles.list}
          />
        )}
      </QueryState>
    </Page>
  );
};
export default TimeOffOverviewView;

interface NoRequestsProps {
  readonly onRequestTimeOffPress: () => void;
  readonly proxyModeForPersonId: string | undefined;
}

/**
 * Without a proxied person the id is undefined, no employee matches, and the caption speaks to the
 * reader directly. With a match it names that employee. The constant is defined below the screen
 * that uses it, which works because the screen reads it only when it renders, after the module has
 * loaded.
 */
const NoTimeOffRequests = ({ onRequestTimeOffPress, proxyModeForPersonId }: NoRequestsProps) => {
  const person = useEmployees()?.find(({ id }) => id === proxyModeForPersonId);
  return (
    <EmptyState
      icon="bike"
      header={t("No time off requests.")}
      caption={
        person
          ? t("This is where you will see the status of %{firstName}'s time off requests.", {
              firstName: person.firstName ?? "",
            })
          : t("This is where you will see the status of your time off requests.")
      }
    >
      <Button onPress={onRequestTimeOffPress}>{t("Request time off")}</Button>
    </EmptyState>
  );
};

/**
 * Applied to the list's content and not to its scrolling area, so the cards stay in a centered
 * column while the whole width still scrolls. At a width of 1000, the 720 column leaves 140 on
 * either side.
 */
const styles = StyleSheet.create({
  list: { width: "100%", maxWidth: 720, alignSelf: "center", gap: 12, padding: 16 },
});
