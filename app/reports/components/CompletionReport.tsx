/*
 * Shows a completion report as one scrolling list: the dates of the filter, an optional chart and
 * the headings form its header, with a line for each row below. The component holds the sorted
 * column and the order, and sorts the rows it is given while rendering. Headings report their key
 * back to it, while presses on lines go straight to the caller.
 */
import { useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { EmptyState, Text } from "../../components";
import { useAppTheme } from "../../components/theme";
import { getComparator, SORT_ORDERS } from "../../core/records/comparator";
import { t } from "../../core/translator";
import { PieChart } from "../../lists/components/completion/PieChart";
import type { CompletionCounts } from "../../lists/components/completion/stats";
import { type FilterFields, getFilterDateText, type StatsType } from "../savedFilter";
import {
  appendCalculatedPercentagesToList,
  type ColumnDef,
  getChartStatsWithType,
  getPieChartData,
  type ReportRow,
} from "../statistics";
import { DataGridHeader, DataGridLine } from "./CompletionDataGrid";

interface Props {
  readonly fields: FilterFields;
  /** If missing, no chart is shown. */
  readonly counts?: CompletionCounts;
  readonly statsType?: StatsType;
  readonly rows: readonly ReportRow[];
  readonly columnDefs: readonly ColumnDef[];
  readonly onRowPressed: (row: ReportRow) => void;
}

export const CompletionReport = ({
  fields,
  counts,
  statsType = "CLOSED",
  rows,
  columnDefs,
  onRowPressed,
}: Props) => {
  // Until a heading is pressed this is null, and the rows keep the order in which they were given.
  const [sortBy, setSortBy] = useState<string | null>(null);
  const [sortOrder, setSortOrder] = useState<"asc" | "desc">(SORT_ORDERS.DESCENDING);
  // Looked up again at each render: if the columns change and the sorted one is gone, the rows
  // fall back to their given order.
  const column = columnDefs.find(({ key }) => key === sortBy);
  const sorted = column ? sortRows(rows, column, sortOrder) : rows;
  const sort = (key: string) => {
    // Another column always starts descending, whatever the order was before. Further presses on
    // the same one switch to ascending and back.
    setSortOrder(key === sortBy && sortOrder === "desc" ? SORT_ORDERS.ASCENDING : SORT_ORDERS.DESCENDING);
    setSortBy(key);
  };
  // Without rows the dates stay, and the chart if there are counts, but the headings make way for
  // the empty state.
  return (
    <FlatList
      data={sorted}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <DataGridLine row={item} columnDefs={columnDefs} onPress={onRowPressed} />}
      ListHeaderComponent={
        <>
          <Text style={styles.dates}>{getFilterDateText({ fields })}</Text>
          {counts && <CompletionChart counts={counts} statsType={statsType} />}
          {rows.length > 0 && (
            <DataGridHeader columnDefs={columnDefs} sortBy={sortBy} sortOrder={sortOrder} setSortBy={sort} />
          )}
        </>
      }
      ListEmptyComponent={<EmptyState header={t("No lists in this time")} />}
      contentContainerStyle={styles.content}
    />
  );
};

/** Lines without a number, since nothing was counted, come last in both orders. */
const sortRows = (
  rows: readonly ReportRow[],
  { getValue }: ColumnDef,
  order: "asc" | "desc",
): readonly ReportRow[] => {
  // Looks at the raw value, before any formatter. Rows with 40, "--" and 90 become 90, 40, "--"
  // when descending and 40, 90, "--" when ascending.
  const isCounted = (row: ReportRow) => getValue(row) !== "--";
  return [
    ...rows.filter(isCounted).toSorted(getComparator(getValue, order)),
    ...rows.filter((row) => !isCounted(row)),
  ];
};

/**
 * The type of the statistics affects the ring and its legend only. The percentage in the middle is
 * worked out from the counts alone.
 */
const CompletionChart = ({
  counts,
  statsType,
}: {
  readonly counts: CompletionCounts;
  readonly statsType: StatsType;
}) => {
  const { colors } = useAppTheme();
  const data = getPieChartData(getChartStatsWithType(counts, statsType), statsType, colors);
  return (
    <View style={styles.chart}>
      <View style={styles.circle}>
        <PieChart data={data} innerRadius="85%" padAngle={0} />
        <View style={styles.centre}>
          <Text variant="h4">{`${appendCalculatedPercentagesToList({}, counts).stats.completePercent}%`}</Text>
          <Text variant="h6">{t("Complete")}</Text>
        </View>
      </View>
      <PieChart.Legend data={data} orientation="HORIZONTAL" />
    </View>
  );
};

/**
 * The centre is taken out of the flow and the circle centres its content vertically, so the
 * percentage lies in the hole of the ring and not below it.
 */
const styles = StyleSheet.create({
  content: { width: "100%", maxWidth: 960, alignSelf: "center", paddingBottom: 24 },
  dates: { padding: 16, textAlign: "center" },
  chart: { alignItems: "center", gap: 24, paddingBottom: 24, paddingHorizontal: 16 },
  circle: { width: 200, justifyContent: "center" },
  centre: { position: "absolute", alignSelf: "center", alignItems: "center" },
});
