/*
 * Shows the saved reports as a grid of cards, together with the points report and the sanitization
 * dashboard if their feature toggles are on. One query delivers the saved reports; its outcome
 * goes to the flow metric and decides between cards, empty state, error and offline text. Pressing
 * a card starts the metric anew and opens a route, except for the dashboard, which opens as a
 * popup over the page.
 */
import { type ReactNode, useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { EmptyState, ErrorState, usePromisePortal } from "../../components";
import { Page } from "../../components/Page";
import { ResponsiveGrid } from "../../components/ResponsiveGrid";
import { getComparator } from "../../core/records/comparator";
import { t } from "../../core/translator";
import { QueryState, useQuery } from "../../graphql/client";
import { REPORTS_PATH } from "../../items/navigation/reportsPaths";
import { useHistory } from "../../router";
import { selectFeatureToggleEnabled } from "../../state/featureToggles";
import { SavedFilterCard, type SavedReport } from "../components/SavedFilterCard";
import { REPORT_TYPES } from "../constants";
import { REPORTS_ROUTE_FLOW_METRIC } from "../flowMetric";
import type { SavedFiltersContainer_online_Query } from "./__generated__/SavedFiltersContainer_online_Query.graphql";
import { SanitizationDashboard } from "./SanitizationDashboard";

const query = graphql`
  query SavedFiltersContainer_online_Query(
    $reportTypes: [ReportType]
    $shouldDisplayInApp: Boolean
    $mode: ModeInput!
  ) {
    reportFilters(mode: $mode, reportTypes: $reportTypes, shouldDisplayInApp: $shouldDisplayInApp) {
      id
      name
      reportType
      fields {
        id
        isActive
        name
        values
      }
    }
  }
`;

const ASKED = {
  reportTypes: [REPORT_TYPES.COMPLETION, REPORT_TYPES.LIST_COMPLETION],
  shouldDisplayInApp: true,
};
/**
 * Stands in the place of a saved report's id, and `open` compares against it to choose the path.
 */
const POINTS_REPORT = "points-report";
const BREAKPOINTS = { 0: 1, 414: 2, 1024: 3 };

const selectHasPointsReport = selectFeatureToggleEnabled("POINTS_REPORT");
const selectHasSanitizationDashboard = selectFeatureToggleEnabled("SHOW_SANITIZATION_DASHBOARD");
/**
 * Needs a name for each report, which is why missing names become empty texts before sorting.
 */
const byName = getComparator(({ name }: SavedReport) => name);

export const SavedFilters = () => (
  <Page title={t("Reports")} scrolls={false}>
    <Content />
  </Page>
);

const Content = (): ReactNode => {
  const history = useHistory();
  const { showPortal } = usePromisePortal();
  const hasPointsReport = useSelector(selectHasPointsReport);
  const hasSanitizationDashboard = useSelector(selectHasSanitizationDashboard);
  const result = useQuery<SavedFiltersContainer_online_Query>(query, ASKED);
  const { data, loading, error, offline } = result;
  const saved = data?.reportFilters;
  // The order of the checks decides which outcome is recorded: being offline wins over an error,
  // and while the query is loading nothing is recorded. Only the saved reports count here, so an
  // answer without them is recorded as empty even if a toggle adds a card.
  useEffect(() => {
    const { end, fail, failWithEmpty, failWithNetworkError } = REPORTS_ROUTE_FLOW_METRIC;
    if (offline) void fail("network not connected");
    else if (error) void failWithNetworkError(error);
    else if (!loading) void (saved?.length ? end() : failWithEmpty());
  }, [saved, loading, error, offline]);

  // The metric starts before the route changes, so the change itself falls within the measured
  // time.
  const open = (id: string) => {
    void REPORTS_ROUTE_FLOW_METRIC.start();
    history.push(id === POINTS_REPORT ? REPORTS_PATH.POINTS_REPORT : REPORTS_PATH.FILTER + id);
  };
  // The points report is sorted in among the saved ones by its translated name. The reports are
  // copied to fill in missing names, which leaves the data of the query untouched.
  const ordered = [
    ...(saved ?? []).map((report) => ({ ...report, name: report.name ?? "" })),
    ...(hasPointsReport
      ? [{ id: POINTS_REPORT, name: t("Points Report"), reportType: REPORT_TYPES.POINTS_REPORT, fields: [] }]
      : []),
  ].toSorted(byName);
  // The dashboard is added after sorting and so stays last whatever its name. With saved reports
  // "Weekly" and "Audit" and both toggles on, the English order is Audit, Points Report, Weekly,
  // Daily Sanitization Report.
  const cards: readonly SavedReport[] = hasSanitizationDashboard
    ? [
        ...ordered,
        {
          id: "sanitization",
          name: t("Daily Sanitization Report"),
          reportType: REPORT_TYPES.SANITIZATION,
          // A card with its own `onPress` never reaches `open`, so its id does not have to lead to
          // a route.
          onPress: () => showPortal(SanitizationDashboard),
        },
      ]
    : ordered;
  // `saved && cards` holds the cards back until the query has delivered. Otherwise the cards from
  // the toggles would pass for the whole list while the saved reports are still loading or have
  // failed. An empty answer does count: with the points toggle on, it gives a grid of one card.
  return (
    <QueryState
      query={result}
      data={saved && cards}
      empty={
        <EmptyState
          icon="chart-bar"
          header={t("No reports available.")}
          caption={t("Admins can create saved reports in the Kevra Web Portal and make them available here.")}
        />
      }
      failed={
        <ErrorState
          caption={t(
            "There was a problem loading reports. Contact customer support if the problem persists.",
          )}
          onRetry={result.retry}
        />
      }
      offline={t("Viewing Reports requires an internet connection.")}
      needsConnection
    >
      {(shown) => (
        <ResponsiveGrid
          data={shown}
          keyExtractor={({ id }) => id}
          renderItem={(report) => (
            <SavedFilterCard report={report} onPress={report.onPress ?? (() => open(report.id))} />
          )}
          breakpoints={BREAKPOINTS}
          accessibilityLabel={t("Saved filter cards")}
          ListFooterComponent={<View style={styles.end} />}
          style={styles.grid}
        />
      )}
    </QueryState>
  );
};

const styles = StyleSheet.create({ grid: { padding: 8 }, end: { height: 16 } });
