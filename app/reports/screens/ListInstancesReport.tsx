/*
 * Shows the lists behind one line of a report, with their percentages and outstanding counts. The
 * query string says which lists: template, time window, locations and grouping; the path gives the
 * id of the saved report, whose fields go to the table. One filter made from these serves both the
 * totals and the lists, so they match. An address without a known grouping asks the server for
 * nothing and leads back to the start of the reports.
 */
import { useEffect } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { toFormattedDate } from "../../core/time";
import { t } from "../../core/translator";
import { getCurrentModeInput, QueryState, useQuery } from "../../graphql/client";
import { REPORTS_PATH } from "../../items/navigation/reportsPaths";
import { createListInstanceHeaderText } from "../../listEngine/kit/texts";
import { getPastTime } from "../../lists/components/listTimes";
import { useHistory, useLocation, useParams } from "../../router";
import { parseQuery, type QueryValue } from "../../router/queryString";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { CompletionReport } from "../components/CompletionReport";
import { ReportPage } from "../components/ReportPage";
import { selectAllLocationsEnabled } from "../components/ReportsMenuButton";
import { GROUP_BY_TYPE } from "../constants";
import {
  appendCalculatedPercentagesToList,
  type ColumnDef,
  percentColumn,
  type ReportRow,
} from "../statistics";
import { useReportMetric } from "../useReportMetric";
import type { ListInstancesReport_online_Query } from "./__generated__/ListInstancesReport_online_Query.graphql";

const query = graphql`
  query ListInstancesReport_online_Query(
    $id: ID!
    $allLocationStatsFilter: CompletionStatsFilter!
    $listInstancesFilter: ListInstancesFilter
  ) {
    reportFilter(id: $id) {
      id
      name
      reportType
      fields {
        id
        name
        values
      }
    }
    allLocationStats(filter: $allLocationStatsFilter) {
      edges {
        node {
          totalCount
          onTimeCount
          lateCount
          incompleteCount
          outstandingCount
        }
      }
    }
    listInstances(filter: $listInstancesFilter) {
      id
      displayTimestamp
      deadlineTimestamp
      completionTimestamp
      instanceTitle
      listTemplate {
        id
        title
      }
      incompleteCount
      lateCount
      onTimeCount
      stats {
        outstandingCount
      }
    }
  }
`;

/**
 * A missing limit has to stay null, because Number(undefined) would be NaN.
 */
const toSeconds = (value: QueryValue | undefined): number | null =>
  value === undefined ? null : Number(value);
/**
 * A missing value gives an empty list. The elements are made strings again, since ids are strings
 * while a parsed query value may have another type.
 */
const toIds = (value: QueryValue | undefined): readonly string[] =>
  Array.isArray(value) ? value.map(String) : [];

/** Shows the lists that were counted in one line of a report. */
export const ListInstancesReport = () => {
  const { filterId = "" } = useParams<"filterId">();
  const history = useHistory();
  // The report page writes these names when a row is pressed, so a rename has to be made at both
  // ends.
  const { listTemplateIds, start, end, locationIds, title, groupByType } = parseQuery(useLocation().search);
  const allLocationsEnabled = useSelector(selectAllLocationsEnabled);
  const personId = useSelector(selectAuthedPersonId);
  // Follows the rules of getCompletionFilter, so that the lists found are those that were counted.
  // With a template, sublists are not ruled out; without one, isSublist is false. The locations in
  // the address matter only if all locations are enabled, otherwise the open location takes their
  // place.
  const filter = {
    displayAfterTimestamp: toSeconds(start),
    displayBeforeTimestamp: toSeconds(end),
    locationIds: allLocationsEnabled ? toIds(locationIds) : [getCurrentModeInput().id],
    isActive: true,
    ...(listTemplateIds ? { listTemplateIds: [String(listTemplateIds)] } : { isSublist: false }),
    ...(personId !== undefined && { personId }),
  };
  const isByDay = groupByType === GROUP_BY_TYPE.DAY;
  // After a switch of location the app opens this path without its query, which would ask for all lists ever.
  const isOfLine = isByDay || groupByType === GROUP_BY_TYPE.LIST;
  useEffect(() => {
    // Replaces the entry in the history, as going back to this address would only redirect again.
    if (!isOfLine) history.replace(REPORTS_PATH.INDEX);
  }, [isOfLine, history]);
  // The effect above runs after the render, so without skip the query for all lists could still go
  // out before the redirect.
  const result = useQuery<ListInstancesReport_online_Query>(
    query,
    { id: filterId, allLocationStatsFilter: filter, listInstancesFilter: filter },
    { skip: !isOfLine },
  );
  const { data, error } = result;
  // The totals come as a connection, of which the first node alone is read. They serve just to
  // tell whether the report is empty, for which 0 and a missing node count the same.
  const totalCount = data?.allLocationStats?.edges?.[0]?.node?.totalCount;
  useReportMetric(error, data ? Boolean(totalCount) : undefined);

  const lists = data?.listInstances;
  // The rows below are built from an id, a title and counts, so the times are kept here and looked
  // up by id. A list without a time gets 0.
  const times = new Map(lists?.map((list) => [list.id, getPastTime(list) ?? 0]));
  const titleColumn: ColumnDef = isByDay
    ? { key: "title", text: t("List Title"), getValue: (row) => row.title }
    : {
        key: "title",
        text: t("Display Time"),
        // The value stays a number and becomes text only in the formatter, so times can be
        // compared as numbers and not as written dates.
        getValue: ({ id }) => times.get(id) ?? 0,
        formatter: (time) => toFormattedDate(Number(time)),
      };
  return (
    <ReportPage title={String(title ?? "")} hasLocations>
      <QueryState query={result} data={lists} mustBeNew empty={t("No lists in this time")}>
        {(found) => (
          <CompletionReport
            fields={data?.reportFilter?.fields}
            columnDefs={[
              titleColumn,
              percentColumn("completePercent", t("Complete %")),
              percentColumn("onTimePercent", t("On-Time %")),
              percentColumn("latePercent", t("Late %")),
              percentColumn("incompletePercent", t("Incomplete %")),
              {
                key: "stats.outstandingCount",
                text: t("Outstanding"),
                // A plain count beside the percentages, and no part of the total that they are
                // based on.
                getValue: ({ stats }) => stats.outstandingCount,
              },
            ]}
            rows={found.map((list): ReportRow => {
              // Hides the title from the address within this callback: this one belongs to the
              // single list.
              const title = createListInstanceHeaderText(list.instanceTitle, list.listTemplate?.title ?? "");
              // Missing counts become 0, since adding undefined would turn the total into NaN.
              const [incompleteCount, lateCount, onTimeCount] = [
                list.incompleteCount ?? 0,
                list.lateCount ?? 0,
                list.onTimeCount ?? 0,
              ];
              // The total is the sum of the three counts, without the outstanding ones. With 2
              // incomplete, 1 late and 5 on time it is 8, so on time is 62.5 %, however many are
              // outstanding.
              return appendCalculatedPercentagesToList(
                { id: list.id, title },
                {
                  incompleteCount,
                  lateCount,
                  onTimeCount,
                  outstandingCount: list.stats?.outstandingCount ?? 0,
                  totalCount: incompleteCount + lateCount + onTimeCount,
                },
              );
            })}
            onRowPressed={({ id }) =>
              history.push(
                `${REPORTS_PATH.MAIN_LIST_INSTANCE}${id}?groupByType=${isByDay ? GROUP_BY_TYPE.DAY : GROUP_BY_TYPE.LIST}`,
              )
            }
          />
        )}
      </QueryState>
    </ReportPage>
  );
};
