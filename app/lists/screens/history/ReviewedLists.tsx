import { FlatList, StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { GroupHeader } from "../../../components/SideColumn";
import { inZone } from "../../../core/time";
import { t } from "../../../core/translator";
import { getConnectionNodes } from "../../../graphql/client";
import { usePages } from "../../../graphql/client/usePages";
import { injectAdditionalParams, LIST_REVIEW_BY_GROUP } from "../../../items/navigation/paths";
import { MODES } from "../../../listEngine/constants";
import { useHistory } from "../../../router";
import { ListInstanceRow } from "../../components/listInstance/ListInstanceRow";
import { getPastTime } from "../../components/listTimes";
import { useContentLanguages } from "../../components/useContentLanguages";
import type { ReviewedListsQuery } from "./__generated__/ReviewedListsQuery.graphql";
import { ColumnHeader } from "./ColumnHeader";
import { writeDay } from "./locationDays";
import { ReviewPageColumnLayout } from "./ReviewPageColumnLayout";
import { useHistoryRoute } from "./useHistoryRoute";

const query = graphql`
  query ReviewedListsQuery(
    $filter: ListInstancesFilter
    $sortOrder: OrderListInstancesInput
    $languageCodes: [String!]
    $mode: ModeInput
    $first: Int
    $after: String
  ) {
    allListInstances(filter: $filter, sortOrder: $sortOrder, mode: $mode, first: $first, after: $after) {
      edges {
        node {
          id
          displayTimestamp
          deadlineTimestamp
          completionTimestamp
          listTemplate {
            title
          }
          ...ListInstanceRow_listInstance
        }
      }
      pageInfo {
        totalCount
        hasNextPage
        endCursor
      }
    }
  }
`;

const ORDER = {
  DAY: { orderBy: "deadlineTimestamp", orderDirection: "DESC" },
  LIST: { orderBy: "displayTimestamp", orderDirection: "DESC" },
} as const;

/** The past lists of one day, of one template or of the whole window. */
export const ReviewedLists = () => {
  const history = useHistory();
  const { route, isSignedIn, filter, timezone, windowText: days } = useHistoryRoute();
  const { assignedPersonIds, ...others } = filter;
  const languageCodes = useContentLanguages();
  const { pages, loadMore, renderFooter, ...result } = usePages<ReviewedListsQuery>(
    query,
    {
      filter: { ...others, ...(assignedPersonIds && { assigneeIds: assignedPersonIds }), isActive: true },
      sortOrder: ORDER[route.groupBy],
      languageCodes,
    },
    ({ allListInstances }) => allListInstances?.pageInfo,
    { online: true, skip: !isSignedIn },
  );
  const lists = pages.flatMap((page) => getConnectionNodes(page.allListInstances));
  const count = pages[0]?.allListInstances?.pageInfo.totalCount ?? lists.length;

  const isOfTemplate = route.selectedListTemplateId !== null;
  const isOfDay = !isOfTemplate && route.selectedDateRange !== null;
  /** The day as a heading, since rows tell only the hour. */
  const getDay = (list: (typeof lists)[number] | undefined): string | null => {
    if (!list || isOfDay) return null;
    const time = getPastTime(list, ORDER[route.groupBy].orderBy);
    return time ? writeDay(inZone(time, timezone)) : t("No Deadline");
  };
  const number = `${count} ${count === 1 ? t("List") : t("Lists")}`;
  const showGroups = () => {
    const path = isOfTemplate ? LIST_REVIEW_BY_GROUP.LIST : LIST_REVIEW_BY_GROUP[route.groupBy];
    const { search } = history.location;
    const queryParams = { selectedDateRange: null, selectedListTemplateId: null };
    const groups = injectAdditionalParams({ path, search, mode: MODES.REVIEW, queryParams });
    // Goes back to the groups if they were open before, so that the next Back restores earlier filters. After a link
    // there are none to go back to.
    const past = history.way.findLast(({ pathname }) => pathname === path);
    if (past) history.reopen(past, groups);
    else history.goUp(groups);
  };
  return (
    <ReviewPageColumnLayout query={result} rows={lists}>
      {(rows) => (
        <View style={styles.fill}>
          <ColumnHeader
            title={isOfTemplate ? (rows[0]?.listTemplate?.title ?? "") : days}
            subtitle={isOfTemplate ? `${days}, ${number}` : number}
            onBack={showGroups}
          />
          <FlatList
            data={rows}
            keyExtractor={({ id }) => id}
            renderItem={({ item, index }) => {
              const day = getDay(item);
              return (
                <>
                  {day !== null && day !== getDay(rows[index - 1]) && <GroupHeader text={day} />}
                  <ListInstanceRow listInstance={item} position={index} />
                </>
              );
            }}
            onEndReached={loadMore}
            ListFooterComponent={renderFooter()}
            showsVerticalScrollIndicator={false}
            bounces={false}
          />
        </View>
      )}
    </ReviewPageColumnLayout>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
