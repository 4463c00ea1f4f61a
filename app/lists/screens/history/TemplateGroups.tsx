/*
 * Draws the history's column of templates, a row for each with the number of its lists. The
 * filters come out of the route through useHistoryRoute, and a pressed row puts its template into
 * the route through openGroup, so nothing about the choice is kept here. What usePages returns is
 * split: the paging goes to GroupList, and the rest to the layout as the state of the query.
 */
import { graphql } from "react-relay";
import { t } from "../../../core/translator";
import { getConnectionNodes } from "../../../graphql/client";
import { usePages } from "../../../graphql/client/usePages";
import { useHistory } from "../../../router";
import type { TemplateGroupsQuery } from "./__generated__/TemplateGroupsQuery.graphql";
import { GroupList } from "./GroupList";
import { ReviewPageColumnLayout } from "./ReviewPageColumnLayout";
import { openGroup, useHistoryRoute } from "./useHistoryRoute";

const query = graphql`
  query TemplateGroupsQuery(
    $filter: ListInstanceStatsFilter
    $sortOrder: OrderListInstanceStatsInput
    $mode: ModeInput
    $first: Int
    $after: String
  ) {
    allListInstanceStats(filter: $filter, sortOrder: $sortOrder, mode: $mode, first: $first, after: $after) {
      edges {
        node {
          instanceCount
          listTemplate {
            id
            title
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

const BY_TITLE = { orderBy: "title", orderDirection: "ASC" };

/** The templates that have lists within the chosen range. */
export const TemplateGroups = () => {
  const history = useHistory();
  const { isSignedIn, groupsFilter } = useHistoryRoute();
  // The query is skipped while nobody is signed in. The callback hands over the `pageInfo` of a
  // page, which tells whether more templates follow and from which cursor.
  const { pages, loadMore, renderFooter, ...result } = usePages<TemplateGroupsQuery>(
    query,
    { filter: { ...groupsFilter, groupByType: "LIST" }, sortOrder: BY_TITLE },
    ({ allListInstanceStats }) => allListInstanceStats?.pageInfo,
    { online: true, skip: !isSignedIn },
  );
  const templates = pages.flatMap((page) => getConnectionNodes(page.allListInstanceStats));
  return (
    <ReviewPageColumnLayout query={result} rows={templates}>
      {(rows) => (
        <GroupList
          groups={rows.map(({ instanceCount, listTemplate }) => ({
            id: listTemplate?.id ?? "",
            title: listTemplate?.title ?? "",
            count: `${instanceCount ?? 0} ${(instanceCount ?? 0) > 1 ? t("display times") : t("display time")}`,
            // A row whose template is null still shows its count, but pressing it does nothing, as
            // there is no id to open.
            open: () => listTemplate && openGroup(history, { selectedListTemplateId: listTemplate.id }),
          }))}
          {...{ loadMore, renderFooter }}
        />
      )}
    </ReviewPageColumnLayout>
  );
};
