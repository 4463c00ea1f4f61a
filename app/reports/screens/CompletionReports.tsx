/*
 * Shows the completion figures of a saved report with a row for each list template, counted by
 * items or by lists. Two thin components each run their own query and hand the summary and the
 * rows to one shared view, since the answers differ in field names but not in shape. That view
 * picks the counts that suit finished or running lists, adds percentages and draws the table.
 * Pressing a row opens the lists behind it, with the time window of the figures carried in the
 * address.
 */
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useToday } from "../../components/useToday";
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
import { GROUP_BY_TYPE } from "../constants";
import {
  type CalendarSettings,
  type FilterFields,
  getCompletionFilter,
  getLocationIds,
  getSortOrder,
  getStatsType,
} from "../savedFilter";
import {
  appendCalculatedPercentagesToList,
  getAdjustedStats,
  getCompletionColumnDefs,
  type ReportRow,
  type Summary,
} from "../statistics";
import { useReportMetric } from "../useReportMetric";
import type { CompletionReports_items_online_Query } from "./__generated__/CompletionReports_items_online_Query.graphql";
import type { CompletionReports_lists_online_Query } from "./__generated__/CompletionReports_lists_online_Query.graphql";

// Both queries spread this with masking off, so its fields lie directly on their results and can
// be read without a fragment hook. A count added here reaches the summaries and the rows of both.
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

/**
 * Has no variable for a sort order, unlike the query for lists, so the saved order is not sent
 * here.
 */
const itemsQuery = graphql`
  query CompletionReports_items_online_Query(
    $allItemCompletionStatsSummaryFilter: CompletionStatsFilter!
    $allItemCompletionStatsFilter: CompletionStatsFilter!
    $mode: ModeInput
  ) {
    allItemCompletionStatsSummary(filter: $allItemCompletionStatsSummaryFilter, mode: $mode) {
      ...CompletionReports_counts @relay(mask: false)
    }
    allItemCompletionStatsByList(filter: $allItemCompletionStatsFilter, mode: $mode) {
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
    $allListsCompletionStatsSummaryFilter: CompletionStatsFilter!
    $allListsCompletionStatsFilter: CompletionStatsFilter!
    $sortOrder: ReportSortOrder
    $mode: ModeInput
  ) {
    allListsCompletionStatsSummary(filter: $allListsCompletionStatsSummaryFilter, mode: $mode) {
      ...CompletionReports_counts @relay(mask: false)
    }
    allListsCompletionStats(filter: $allListsCompletionStatsFilter, sortOrder: $sortOrder, mode: $mode) {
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
  readonly settings: CalendarSettings;
}

/** `mode` is the open location, or null in queries about several locations. */
const useVariables = ({ report: { fields }, settings }: Props) => {
  // This one flag decides both the locations in the filter and the mode, so that they agree. If it
  // is on, the saved locations go with a null mode; if it is off, the open location is used in
  // both.
  const allLocationsEnabled = useSelector(selectAllLocationsEnabled);
  const location = getCurrentModeInput();
  // Asks for the new day at midnight, or whoever comes in the morning would take yesterday's figures for today's.
  useToday();
  // Built again at each render, so a named range moves on when the day changes, and the query gets
  // new variables with it.
  const filter = getCompletionFilter({ fields, settings, locationId: location.id, allLocationsEnabled });
  return { filter, mode: allLocationsEnabled ? null : location };
};

/** Counts the answered items of lists, by template. */
export const ItemsCompletionReport = (props: Props) => {
  const { filter, mode } = useVariables(props);
  // Summary and rows get the same filter, so the totals above the table and the lines in it are
  // about the same lists.
  const result = useQuery<CompletionReports_items_online_Query>(itemsQuery, {
    allItemCompletionStatsSummaryFilter: filter,
    allItemCompletionStatsFilter: filter,
    mode,
  });
  return (
    <TemplatesReport
      report={props.report}
      filter={filter}
      result={result}
      summary={result.data?.allItemCompletionStatsSummary}
      templates={result.data?.allItemCompletionStatsByList}
    />
  );
};

/** Counts the submitted lists, by template. */
export const ListsCompletionReport = (props: Props) => {
  const { filter, mode } = useVariables(props);
  // The order is read from the fields again, because getCompletionFilter leaves it out of its
  // result.
  const result = useQuery<CompletionReports_lists_online_Query>(listsQuery, {
    allListsCompletionStatsSummaryFilter: filter,
    allListsCompletionStatsFilter: filter,
    mode,
    sortOrder: getSortOrder(props.report.fields),
  });
  return (
    <TemplatesReport
      report={props.report}
      filter={filter}
      result={result}
      summary={result.data?.allListsCompletionStatsSummary}
      templates={result.data?.allListsCompletionStats}
    />
  );
};

interface TemplateCounts extends Summary {
  readonly listTemplate?: { readonly id: string; readonly title?: string | null } | null;
}

interface TemplatesReportProps extends Pick<Props, "report"> {
  readonly filter: ReturnType<typeof getCompletionFilter>;
  readonly result: Query<unknown>;
  readonly summary: Summary | null | undefined;
  /**
   * Typed after the parameter of getConnectionNodes, so that the connections of both queries fit
   * without naming their generated types.
   */
  readonly templates: Parameters<typeof getConnectionNodes<TemplateCounts>>[0];
}

const TemplatesReport = ({ report, filter, result, summary, templates }: TemplatesReportProps) => {
  const history = useHistory();
  const { fields } = report;
  // The same value picks the counts and the column headings. If they differed, past due lists
  // could stand under "Missed %".
  const statsType = getStatsType(fields);
  // The second argument is undefined until there is data, then tells whether anything was done. A
  // missing summary gives false, just as a count of 0 does.
  useReportMetric(result.error, result.data ? Boolean(summary?.totalDoneCount) : undefined);

  const rows = getConnectionNodes(templates).flatMap(({ listTemplate, ...counts }): readonly ReportRow[] => {
    // Without a template there is no id for the row or for the link to its lists, so the node is
    // left out. The summary comes separately from the server and is not reduced by this.
    if (!listTemplate) return [];
    const { id, title } = listTemplate;
    return [
      appendCalculatedPercentagesToList({ id, title: title ?? "" }, getAdjustedStats(counts, statsType)),
    ];
  });
  // The lists page reads these names from the address, so a rename has to be made there too. The
  // saved locations are passed on in any case, and that page ignores them unless all locations are
  // enabled.
  const showLists = ({ id, title }: ReportRow) => {
    const query = stringifyQuery(
      {
        listTemplateIds: id,
        // Not calculated anew: after midnight "today" would lead to other lists than those counted.
        start: filter.displayAfterTimestamp,
        end: filter.displayBeforeTimestamp,
        groupByType: GROUP_BY_TYPE.LIST,
        title,
        locationIds: getLocationIds(fields),
      },
      { sort: false },
    );
    // Added to the current path, so the id of the report stays in it for the lists page to read.
    history.push(`${history.location.pathname}/listInstances?${query}`);
  };
  return (
    <ReportPage title={report.name ?? ""} hasLocations>
      <QueryState query={result} data={result.data} mustBeNew>
        {() => (
          <CompletionReport
            fields={fields}
            counts={getAdjustedStats(summary, statsType)}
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
