/*
 * Lists the requests of the location's people, page by page, under three buttons for their status
 * and a row of filter chips. The chosen button, chip and people are state of `ManagerView`, and
 * `getVariables` turns them into the variables of the query. The events of the loaded pages are
 * joined, made into rows by `getRequestRows` and drawn by `ManagerRequestItem`, which opens a
 * request when pressed.
 */
import { useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { ROWS_COLUMN, useAppTheme, usePromisePortal } from "../../../components";
import { SegmentedButtonGroup } from "../../../components/SegmentedButtonGroup";
import { useToday } from "../../../components/useToday";
import { t } from "../../../core/translator";
import { getConnectionNodes, QueryState } from "../../../graphql/client";
import { usePages } from "../../../graphql/client/usePages";
import { PullToRefresh } from "../../../platform/pullToRefresh";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { RequestItem } from "../../components/RequestItem";
import {
  getBadgeIconBackgroundColor,
  getBadgeIconName,
  getSubtitleColor,
} from "../../components/requestStatus";
import { SomethingWentWrong } from "../../components/SomethingWentWrong";
import { useAnimatedRouter } from "../../router";
import type { ManagerView_online_Query } from "./__generated__/ManagerView_online_Query.graphql";
import { EmployeeSelectDrawer } from "./EmployeeSelectDrawer";
import { FilterChips } from "./FilterChips";
import {
  FilterChipState,
  getVariables,
  type ManagerSegmentedButton,
  ManagerSegmentedButtons,
  QUERY_PAGE_SIZE,
} from "./requestFilter";
import { getRequestRows, type RequestRow } from "./requestRows";

const query = graphql`
  query ManagerView_online_Query(
    $mode: ModeInput!
    $first: Int
    $after: String
    $filter: ScheduleEventsFilter
    $sortOrder: OrderScheduleEventsInput
  ) {
    allScheduleEvents(mode: $mode, first: $first, after: $after, filter: $filter, sortOrder: $sortOrder) {
      edges {
        cursor
        node {
          ...requestFields_event @relay(mask: false)
        }
      }
      pageInfo {
        hasNextPage
        endCursor
      }
    }
  }
`;

const { PENDING, DENIED, APPROVED } = ManagerSegmentedButtons;
/**
 * One text for each button, and the type demands another when a button is added. They are
 * functions so that the translation happens when the text is shown.
 */
const EMPTY: Readonly<Record<ManagerSegmentedButton, () => string>> = {
  [PENDING]: () => t("Nothing waits for you."),
  [DENIED]: () => t("Nothing was denied."),
  [APPROVED]: () => t("Nothing was approved."),
};

/** All requests of the location's people, by whether they wait, were denied or approved. */
const ManagerView = () => {
  const { colors } = useAppTheme();
  const { showPortalAsync } = usePromisePortal();
  const ownPersonId = useSelector(selectAuthedPersonId);
  const [activeButtonIndex, setActiveButtonIndex] = useState<ManagerSegmentedButton>(PENDING);
  const [selectedFilterChip, setSelectedFilterChip] = useState<FilterChipState>(FilterChipState.DEFAULT);
  const [selectedPeopleIds, setSelectedPeopleIds] = useState<readonly string[]>([]);

  // Asks for the new day at midnight.
  useToday();
  // Whatever narrows the list belongs in this object, since the variables of the query are made
  // from it.
  const choice = { activeButtonIndex, selectedFilterChip, selectedPeopleIds, ownPersonId };
  const list = usePages<ManagerView_online_Query>(
    query,
    getVariables(choice),
    ({ allScheduleEvents }) => allScheduleEvents?.pageInfo,
    { pageSize: QUERY_PAGE_SIZE },
  );
  // Decides only what an empty list says. The status buttons don't count as a filter, because each
  // has its own text in `EMPTY`.
  const isFiltered = selectedFilterChip !== FilterChipState.DEFAULT || selectedPeopleIds.length > 0;
  // Tells "no answer yet" from "an answer without requests". No pages, or pages whose connection
  // is null, give false and so `data` is null; one page with no edges gives true and an empty list
  // of rows, for which the `empty` view is meant.
  const isRead = list.pages.some(({ allScheduleEvents }) => allScheduleEvents);
  // Rows are made from the events of all loaded pages together, in the order of the pages, and not
  // page by page.
  const events = list.pages.flatMap(({ allScheduleEvents }) => getConnectionNodes(allScheduleEvents));

  // A second press on the same chip goes back to the default, which has no chip of its own.
  const selectChip = (chip: FilterChipState) =>
    setSelectedFilterChip(chip === selectedFilterChip ? FilterChipState.DEFAULT : chip);
  const choosePeople = async () => {
    // With people chosen, a press only clears them and opens no drawer. Choosing others takes a
    // second press.
    if (selectedPeopleIds.length > 0) {
      setSelectedPeopleIds([]);
      return;
    }
    const { data: ids } = await showPortalAsync(EmployeeSelectDrawer, { title: t("Select person...") });
    // Without ids the filters stay as they are. An empty list of ids is different: it passes, and
    // is set as the new choice.
    if (!ids) return;
    // Choosing people resets the kind, but choosing a kind leaves the people alone. With trades
    // selected, picking two people shows all kinds of their requests; a press on pickups then
    // narrows these two people's requests to pickups.
    if (ids.length > 0) setSelectedFilterChip(FilterChipState.DEFAULT);
    setSelectedPeopleIds(ids);
  };
  // `activeButtonIndex` is also handed to the button group as the active position, so the order
  // here has to follow the values of `ManagerSegmentedButtons`.
  const tabs = [
    { label: t("Pending"), index: PENDING },
    { label: t("Denied"), index: DENIED },
    { label: t("Approved"), index: APPROVED },
  ];
  // Shared by the list and the empty view, so that pulling down also works when there is nothing
  // to show.
  const pull = <PullToRefresh refreshing={list.loading} onRefresh={list.retry} color={colors.primary} />;
  return (
    <View style={styles.fill}>
      <View style={styles.top}>
        <SegmentedButtonGroup
          activeIndex={activeButtonIndex}
          buttons={tabs.map(({ label, index }) => ({ label, onPress: () => setActiveButtonIndex(index) }))}
        />
        <FilterChips
          selectedChip={selectedFilterChip}
          selectedPeopleIds={selectedPeopleIds}
          onSelectChip={selectChip}
          onPeopleSelect={choosePeople}
        />
      </View>
      <QueryState
        query={list}
        data={isRead ? getRequestRows(events) : null}
        empty={
          <SomethingWentWrong
            refreshControl={pull}
            icon={isFiltered ? "filter-variant" : "thumb-up-outline"}
            header={isFiltered ? t("No matches found") : EMPTY[activeButtonIndex]()}
            caption=""
          />
        }
        failed={<SomethingWentWrong caption={t("Unable to load the requests.")} retry={list.retry} />}
      >
        {(rows) => (
          <FlatList
            data={rows}
            keyExtractor={({ id }) => id}
            renderItem={({ item }) => <ManagerRequestItem row={item} />}
            refreshControl={pull}
            onEndReached={list.loadMore}
            ListFooterComponent={list.renderFooter()}
            contentContainerStyle={styles.rows}
          />
        )}
      </QueryState>
    </View>
  );
};
export default ManagerView;

const ManagerRequestItem = ({ row }: { readonly row: RequestRow }) => {
  const theme = useAppTheme();
  const { pushRight } = useAnimatedRouter();
  // The fields left in `texts` go to `RequestItem` as they are, so a field added to `RequestRow`
  // arrives there as a prop unless it is taken out here. `personId` travels in the route's state
  // instead.
  const { status, persons, path, personId, ...texts } = row;
  return (
    <RequestItem
      {...texts}
      requestPersons={persons}
      subtitleColor={getSubtitleColor(status, theme)}
      badgeIconName={getBadgeIconName(status)}
      badgeIconBackgroundColor={getBadgeIconBackgroundColor(status, theme)}
      onPress={() => pushRight(path, { state: { personId } })}
    />
  );
};

/**
 * The top and the rows share `ROWS_COLUMN`, so they line up. It is spread first, which lets the
 * gap and paddings of the top win over it.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  top: { ...ROWS_COLUMN, gap: 4, paddingTop: 12, paddingHorizontal: 16 },
  rows: ROWS_COLUMN,
});
