/*
 * Lists sensor alerts in a drawer, page by page and under a heading for each day. `usePages`
 * fetches the pages, `QueryState` chooses between the list and its empty, failed and offline
 * forms, and `groupByDay` makes the sections. Pressing a row opens `AlertDetails` over the list
 * with the event that is already loaded.
 */
import { SectionList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import {
  Divider,
  EmptyState,
  ErrorState,
  Heading,
  type PopupProps,
  usePromisePortal,
} from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { LoadingLogger } from "../../../components/LoadingLogger";
import { useMinute } from "../../../components/useMinute";
import { t } from "../../../core/translator";
import { getConnectionNodes, QueryState } from "../../../graphql/client";
import { usePages } from "../../../graphql/client/usePages";
import { selectPreferredTemperatureScale } from "../../../state/settings/selectors";
import { LOG_INDICES } from "../../constants";
import type { AlertsHistory_online_Query } from "./__generated__/AlertsHistory_online_Query.graphql";
import { AlertDetails } from "./AlertDetails";
import { AlertRow } from "./AlertRow";
import { groupByDay } from "./historyEvents";

/**
 * `HistoryEvent` is derived from the result type of this query, so the rows, the details and the
 * helpers in `historyEvents` can use only the fields that are asked for here. `first` and `after`
 * are the paging variables, and `pageInfo` is needed to know whether and where to go on.
 */
const query = graphql`
  query AlertsHistory_online_Query(
    $first: Int
    $after: String
    $filter: AllScenarioEventsFilter
    $mode: ModeInput!
  ) {
    allScenarioEvents(first: $first, after: $after, filter: $filter, mode: $mode) {
      edges {
        node {
          id
          startTimestamp
          endTimestamp
          alertType
          readingType
          behavior
          reading
          secondReading
          value
          duration
          isInternalSystemAlert
          scenario {
            id
            isSystemAlert
            conditionType
            window
          }
          sensorDevice {
            id
            name
            userReadableId
            simulation
          }
          sensorHub {
            id
            name
            macAddress
            loRaNodeId
          }
        }
      }
      pageInfo {
        hasNextPage
        endCursor
      }
    }
  }
`;

const ALERTS_PER_PAGE = 10;
/**
 * The tables whose changes concern this list, so that an alert that arrives while it is open
 * appears without a reload.
 */
const TABLES = ["Scenario", "ScenarioEvent"];

interface Props extends PopupProps {
  /** Shows the alerts of this sensor alone. */
  readonly sensorDeviceId?: string;
}

/** All alerts, open and past, the latest first. */
export const AlertsHistory = ({ sensorDeviceId, open, cancel, requestClose }: Props) => (
  <Drawer visible={open} onClose={cancel}>
    <Drawer.Header title={t("Alert History")} onClose={requestClose} />
    <Divider />
    <Alerts sensorDeviceId={sensorDeviceId} />
  </Drawer>
);

const Alerts = ({ sensorDeviceId }: Pick<Props, "sensorDeviceId">) => {
  const { showPortal } = usePromisePortal();
  const temperatureScale = useSelector(selectPreferredTemperatureScale);
  // An undefined `sensorDeviceId` leaves the filter without a sensor, which gives the alerts of
  // all sensors. The callback finds the `pageInfo` from which paging continues: after a first page
  // that ends at cursor "10", the next request has `first: 10, after: "10"`. What remains in
  // `result` is the state for `QueryState` and the logger.
  const { pages, loadMore, renderFooter, ...result } = usePages<AlertsHistory_online_Query>(
    query,
    { filter: { sensorDevice: sensorDeviceId } },
    ({ allScenarioEvents }) => allScenarioEvents?.pageInfo,
    { pageSize: ALERTS_PER_PAGE, tables: TABLES },
  );
  // Open alerts say how long they have lasted.
  useMinute();
  // Pages are joined before they are grouped by day. If ten alerts of today fill the first page
  // and two more start the second, all twelve stand below one "Today"; grouping each page by
  // itself would repeat the heading.
  const events = pages.flatMap((page) => getConnectionNodes(page.allScenarioEvents));
  return (
    <LoadingLogger loggerName="logSensors" signature={LOG_INDICES.ALERTS_HISTORY} isLoading={result.loading}>
      <QueryState
        query={result}
        data={events}
        empty={
          <EmptyState
            icon="bell-ring-outline"
            header={t("No alerts yet.")}
            caption={t("This is where you'll be able to review sensor alerts.")}
          />
        }
        failed={<ErrorState caption={t("Unable to load alert history.")} onRetry={result.retry} />}
        offline={t("Viewing Sensors requires an internet connection.")}
      >
        {(rows) => (
          <SectionList
            style={styles.list}
            sections={groupByDay(rows)}
            keyExtractor={({ id }) => id}
            stickySectionHeadersEnabled={false}
            renderSectionHeader={({ section }) => (
              <View style={styles.header}>
                <Heading variant="body2">{section.title}</Heading>
              </View>
            )}
            renderItem={({ item }) => (
              <AlertRow
                event={item}
                temperatureScale={temperatureScale}
                onPress={() => showPortal(AlertDetails, { event: item, temperatureScale })}
              />
            )}
            onEndReached={loadMore}
            ListFooterComponent={renderFooter()}
          />
        )}
      </QueryState>
    </LoadingLogger>
  );
};

/**
 * `flex: 1` bounds the list to the room left in the drawer, so that it scrolls and `onEndReached`
 * fires near its end, not at once.
 */
const styles = StyleSheet.create({
  list: { flex: 1 },
  header: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 8 },
});
