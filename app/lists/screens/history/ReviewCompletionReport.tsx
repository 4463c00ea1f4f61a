import { ScrollView, StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { EmptyState, Heading, Text } from "../../../components";
import { useAppTheme, useDimensions } from "../../../components/theme";
import { t } from "../../../core/translator";
import { QueryState, useQuery } from "../../../graphql/client";
import { PieChart } from "../../components/completion/PieChart";
import { getPieChartData } from "../../components/completion/pieChartData";
import { generateDefaultChartStats } from "../../components/completion/stats";
import type {
  ReviewCompletionReport_online_Query,
  ReviewCompletionReport_online_Query$data,
} from "./__generated__/ReviewCompletionReport_online_Query.graphql";
import { useHistoryRoute } from "./useHistoryRoute";

const query = graphql`
  query ReviewCompletionReport_online_Query($filter: ListInstanceStatsFilter!, $mode: ModeInput!) {
    listInstanceStats(filter: $filter, mode: $mode) {
      instanceCount
      incompleteCount
      lateCount
      onTimeCount
      outstandingCount
      totalCount
      listTemplate {
        id
        title
      }
    }
  }
`;

/** Shows how the past lists were done, beside the column that names them. */
export const ReviewCompletionReport = () => {
  const { isMobile } = useDimensions();
  const { route, isSignedIn, filter } = useHistoryRoute();
  const isShown = route.graphViewOpen || !isMobile;
  const result = useQuery<ReviewCompletionReport_online_Query>(
    query,
    { filter },
    { skip: !isSignedIn || !isShown },
  );
  if (!isShown) return null;
  const stats = result.data?.listInstanceStats?.[0];
  return (
    <QueryState
      query={result}
      data={stats?.instanceCount ? stats : null}
      mustBeNew
      empty={<EmptyState caption={t("Select a list from the left.")} />}
      failed={t("The summary could not be read")}
    >
      {(found) => <Summary stats={found} />}
    </QueryState>
  );
};

type Stats = NonNullable<ReviewCompletionReport_online_Query$data["listInstanceStats"]>[number];

const Summary = ({ stats }: { readonly stats: Stats }) => {
  const { route, windowText } = useHistoryRoute();
  const title = route.selectedListTemplateId && stats.listTemplate?.title;
  const list = title ? t("%{title} List", { title }) : t("All Lists");
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <Heading variant="h6">{t("List Completion Rate Summary (%{list})", { list })}</Heading>
      <Text>{windowText}</Text>
      <Graph stats={stats} displayTimes={stats.instanceCount ?? 0} />
    </ScrollView>
  );
};

const Graph = ({ stats, displayTimes }: { readonly stats: Stats; readonly displayTimes: number }) => {
  const { colors } = useAppTheme();
  const chartStats = generateDefaultChartStats({
    incompleteCount: stats.incompleteCount ?? 0,
    lateCount: stats.lateCount ?? 0,
    onTimeCount: stats.onTimeCount ?? 0,
    outstandingCount: stats.outstandingCount ?? 0,
    totalCount: stats.totalCount ?? 0,
  });
  const { incomplete, late, onTime, outstanding } = chartStats;
  const hasEnded = incomplete.count + late.count + onTime.count > 0;
  const data = hasEnded ? getPieChartData(chartStats, colors) : [];
  return (
    <View style={styles.graph}>
      <View style={styles.circle}>
        <PieChart data={data} innerRadius="80%" padAngle={0} />
        <View style={styles.centre}>
          <Text variant="h4">{displayTimes}</Text>
          <Text>{displayTimes === 1 ? t("display time") : t("display times")}</Text>
        </View>
      </View>
      <View style={styles.legend}>
        {hasEnded && <PieChart.Legend data={data} />}
        {outstanding.count > 0 && <Text>{`${outstanding.label}: ${outstanding.count}`}</Text>}
        {hasEnded && (
          <Text variant="body2" style={{ color: colors.textMuted }}>
            {t("* Not done by their deadline")}
          </Text>
        )}
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  page: { padding: 24, gap: 8 },
  graph: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "center",
    gap: 32,
    paddingVertical: 24,
  },
  circle: { width: 260, justifyContent: "center" },
  centre: { position: "absolute", alignSelf: "center", alignItems: "center" },
  legend: { gap: 24, maxWidth: 320 },
});
