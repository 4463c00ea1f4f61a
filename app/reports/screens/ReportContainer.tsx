/*
 * Loads a saved report together with the start of the company's week and hands both to the page
 * for its type. Until that is possible it shows a general page with the state of the query. A
 * report of another type is logged as a failed opening, and the user is taken back to the start of
 * the reports.
 */
import { useEffect } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { t } from "../../core/translator";
import { QueryState, useQuery } from "../../graphql/client";
import { REPORTS_PATH } from "../../items/navigation/reportsPaths";
import { useHistory, useParams } from "../../router";
import { selectSettings } from "../../state/settings/companySettings";
import { ReportPage } from "../components/ReportPage";
import { REPORT_TYPES } from "../constants";
import { REPORTS_ROUTE_FLOW_METRIC } from "../flowMetric";
import { useReportMetric } from "../useReportMetric";
import type { ReportContainer_online_Query } from "./__generated__/ReportContainer_online_Query.graphql";
import { ItemsCompletionReport, ListsCompletionReport } from "./CompletionReports";

const query = graphql`
  query ReportContainer_online_Query($id: ID!, $mode: ModeInput!, $settingsFilter: SettingsFilter!) {
    reportFilter(id: $id, mode: $mode) {
      id
      name
      reportType
      fields {
        id
        name
        values
      }
    }
    settings(filter: $settingsFilter) {
      weekStartsOn
      id
    }
  }
`;

/** Opens a saved report with the page for its type. */
export const ReportContainer = () => {
  const { filterId = "" } = useParams<"filterId">();
  const history = useHistory();
  const result = useQuery<ReportContainer_online_Query>(query, { id: filterId });
  const { data, error } = result;
  const { timezone } = useSelector(selectSettings);
  const report = data?.reportFilter;
  const type = report?.reportType;
  const isKnown = type === REPORT_TYPES.COMPLETION || type === REPORT_TYPES.LIST_COMPLETION;
  // Decided only when there is data and no error. While the query runs the type is undefined too,
  // and without these checks the user would be sent away at once. A report that is null counts as
  // unknown.
  const isUnknown = data !== null && !error && !isKnown;
  // Only the error is passed on, as the page for the type judges for itself whether the report is
  // empty.
  useReportMetric(error);
  useEffect(() => {
    if (!isUnknown) return;
    // Not awaited, so the redirect does not wait for the log.
    void REPORTS_ROUTE_FLOW_METRIC.fail(JSON.stringify({ reportType: `${type} unknown` }));
    history.replace(REPORTS_PATH.INDEX);
  }, [isUnknown, type, history]);

  // Without the settings we don't know where the week begins, and might count the lists of other days.
  if (report && isKnown && (data.settings || !error)) {
    const Report = type === REPORT_TYPES.COMPLETION ? ItemsCompletionReport : ListsCompletionReport;
    // The week comes from this query and the time zone from the store. Spreading settings that are
    // null adds nothing.
    return <Report report={report} settings={{ ...data.settings, timezone }} />;
  }
  return (
    <ReportPage title={t("Reports")}>
      <QueryState query={result} data={null} />
    </ReportPage>
  );
};
