import { useEffect, useMemo } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import {
  getConnectionNodes,
  getCurrentModeInput,
  type Query,
  QueryState,
  useQuery,
} from "../../graphql/client";
import { useHistory } from "../../router";
import { stringifyQuery } from "../../router/queryString";
import { CompletionReport } from "../components/CompletionReport";
import { ReportPage } from "../components/ReportPage";
import { selectAllLocationsEnabled } from "../components/ReportsMenuButton";
import { REPORTS_ROUTE_FLOW_METRIC } from "../flowMetric";
import {
  type FilterFields,
  getCompletionFilter,
  getLocationIds,
  getSortOrder,
  getStatsType,
  getTimeWindow,
} from "../savedFilter";
import {
  getAdjustedStats,
  getCompletionColumnDefs,
  getStats,
  type ReportRow,
  type Summary,
} from "../statistics";
import type { CompletionReports_items_online_Query } from "./__generated__/CompletionReports_items_online_Query.graphql";
import type { CompletionReports_lists_online_Query } from "./__generated__/CompletionReports_lists_online_Query.graphql";

graphql`
  fragment CompletionReports_counts on CompletionStats {
    missedCount
    completeLateCount
    completeOnTimeCount
    totalDoneCount
    inProgressToDoCount
    inProgressPastDueCount
    inProgressDoneLateCount
    inProgressDoneOnTimeCount
    totalInProgressCount
  }
`;

const itemsQuery = graphql`
  query CompletionReports_items_online_Query($filter: CompletionStatsFilter!, $mode: ModeInput) {
    allItemCompletionStatsSummary(filter: $filter, mode: $mode) {
      ...CompletionReports_counts @relay(mask: false)
    }
    allItemCompletionStatsByList(filter: $filter, mode: $mode) {
      edges {
        node {
          ...CompletionReports_counts @relay(mask: false)
          listTemplate {
            id
            title
          }
        }
      }
    }
  }
`;

const listsQuery = graphql`
  query CompletionReports_lists_online_Query(
    $filter: CompletionStatsFilter!
    $sortOrder: ReportSortOrder
    $mode: ModeInput
  ) {
    allListsCompletionStatsSummary(filter: $filter, mode: $mode) {
      ...CompletionReports_counts @relay(mask: false)
    }
    allListsCompletionStats(filter: $filter, sortOrder: $sortOrder, mode: $mode) {
      edges {
        node {
          ...CompletionReports_counts @relay(mask: false)
          listTemplate {
            id
            title
          }
        }
      }
    }
  }
`;

interface Props {
  readonly report: { readonly id: string; readonly name?: string | null; readonly fields?: FilterFields };
  readonly timezone: string | null;
}

/** The company's locations are asked together, this one by its name. */
const useVariables = ({ report: { fields }, timezone }: Props) => {
  const allLocationsEnabled = useSelector(selectAllLocationsEnabled);
  const location = getCurrentModeInput();
  // "Today" is that of the moment when the report was opened.
  const filter = useMemo(
    () => getCompletionFilter({ fields, timezone, locationId: location.id, allLocationsEnabled }),
    [fields, timezone, location.id, allLocationsEnabled],
  );
  return { filter, mode: allLocationsEnabled ? null : location };
};

/** How the items of lists were answered, for each template. */
export const ItemsCompletionReport = (props: Props) => {
  const result = useQuery<CompletionReports_items_online_Query>(itemsQuery, useVariables(props));
  return (
    <TemplatesReport
      {...props}
      result={result}
      summary={result.data?.allItemCompletionStatsSummary}
      nodes={getConnectionNodes(result.data?.allItemCompletionStatsByList)}
    />
  );
};

/** How lists were submitted, for each template. */
export const ListsCompletionReport = (props: Props) => {
  const result = useQuery<CompletionReports_lists_online_Query>(listsQuery, {
    ...useVariables(props),
    sortOrder: getSortOrder(props.report.fields),
  });
  return (
    <TemplatesReport
      {...props}
      result={result}
      summary={result.data?.allListsCompletionStatsSummary}
      nodes={getConnectionNodes(result.data?.allListsCompletionStats)}
    />
  );
};

interface TemplatesReportProps extends Props {
  readonly result: Query<unknown>;
  readonly summary: Summary | null | undefined;
  readonly nodes: readonly (Summary & {
    readonly listTemplate?: { readonly id: string; readonly title?: string | null } | null;
  })[];
}

const TemplatesReport = ({ report, timezone, result, summary, nodes }: TemplatesReportProps) => {
  const history = useHistory();
  const { fields } = report;
  const statsType = getStatsType(fields);
  const { error } = result;
  useEffect(() => {
    const { end, failWithEmpty, failWithNetworkError } = REPORTS_ROUTE_FLOW_METRIC;
    if (error) void failWithNetworkError(error);
    else if (summary) void (summary.totalDoneCount ? end() : failWithEmpty());
  }, [error, summary]);

  const rows = nodes.flatMap(({ listTemplate, ...counts }): readonly ReportRow[] =>
    listTemplate
      ? [
          {
            id: listTemplate.id,
            title: listTemplate.title ?? "",
            stats: getStats(getAdjustedStats(counts, statsType)),
          },
        ]
      : [],
  );
  const showLists = ({ id, title }: ReportRow) => {
    const { displayAfterTimestamp, displayBeforeTimestamp } = getTimeWindow(fields, timezone);
    const query = stringifyQuery({
      listTemplateIds: id,
      start: displayAfterTimestamp,
      end: displayBeforeTimestamp,
      groupByType: "LIST",
      title,
      locationIds: getLocationIds(fields),
    });
    history.push(`${history.location.pathname}/listInstances?${query}`);
  };
  return (
    <ReportPage title={report.name ?? ""} hasLocations>
      <QueryState query={result} data={summary}>
        {(found) => (
          <CompletionReport
            fields={fields}
            counts={getAdjustedStats(found, statsType)}
            statsType={statsType}
            rows={rows}
            columnDefs={getCompletionColumnDefs(statsType)}
            onRowPressed={showLists}
          />
        )}
      </QueryState>
    </ReportPage>
  );
};
