import type { AppTheme } from "../components/theme";
import { toPercentage } from "../core/text/text";
import { t } from "../core/translator";
import {
  type ChartStats,
  type CompletionCounts,
  type PieSlice,
  roundToTwoPlaces,
} from "../lists/components/completion/stats";
import { STATS_TYPES, type StatsType } from "./savedFilter";

/** What the server has counted: lists that are over, and lists in progress. */
export type Summary = Readonly<
  Partial<
    Record<
      | "missedCount"
      | "completeLateCount"
      | "completeOnTimeCount"
      | "inProgressToDoCount"
      | "totalDoneCount"
      | "inProgressPastDueCount"
      | "inProgressDoneLateCount"
      | "inProgressDoneOnTimeCount"
      | "totalInProgressCount",
      number | null
    >
  >
>;

/** Percent with two decimals, or "--" where nothing was counted. */
type Share = number | "--";

export interface Stats extends CompletionCounts {
  readonly completePercent: Share;
  readonly onTimePercent: Share;
  readonly latePercent: Share;
  readonly incompletePercent: Share;
  readonly outstandingPercent: Share;
}

export const getAdjustedStats = (
  summary: Summary | null | undefined,
  statsType: StatsType,
): CompletionCounts => {
  const isOpen = statsType === STATS_TYPES.OPEN;
  const { inProgressToDoCount } = summary ?? {};
  return {
    incompleteCount: (isOpen ? summary?.inProgressPastDueCount : summary?.missedCount) ?? 0,
    lateCount: (isOpen ? summary?.inProgressDoneLateCount : summary?.completeLateCount) ?? 0,
    onTimeCount: (isOpen ? summary?.inProgressDoneOnTimeCount : summary?.completeOnTimeCount) ?? 0,
    outstandingCount: inProgressToDoCount ?? 0,
    totalCount: (isOpen ? summary?.totalInProgressCount : summary?.totalDoneCount) ?? 0,
  };
};

/** Each share is rounded by itself, so that they need not add up to 100. */
export const getStats = (counts: CompletionCounts): Stats => {
  const share = (count: number): Share =>
    counts.totalCount === 0 ? "--" : roundToTwoPlaces((count / counts.totalCount) * 100);
  const onTimePercent = share(counts.onTimeCount);
  const latePercent = share(counts.lateCount);
  return {
    ...counts,
    completePercent:
      onTimePercent === "--" || latePercent === "--" ? "--" : roundToTwoPlaces(latePercent + onTimePercent),
    onTimePercent,
    latePercent,
    incompletePercent: share(counts.incompleteCount),
    outstandingPercent: share(counts.outstandingCount),
  };
};

const getMissedLabel = (statsType: StatsType) =>
  statsType === STATS_TYPES.CLOSED ? t("Missed") : t("Past Due");

export const getChartStatsWithType = (counts: CompletionCounts, statsType: StatsType): ChartStats => ({
  onTime: { count: counts.onTimeCount, label: t("On-Time") },
  late: { count: counts.lateCount, label: t("Late") },
  incomplete: { count: counts.incompleteCount, label: getMissedLabel(statsType) },
  outstanding: { count: counts.outstandingCount, label: t("To Do") },
  total: { count: counts.totalCount, label: t("Total") },
});

/** What is still to do has a slice of its own only in a report about lists in progress. */
export const getPieChartData = (
  { onTime, late, incomplete, outstanding, total }: ChartStats,
  statsType: StatsType,
  { blue400, blue500, gray400, red500 }: AppTheme["colors"],
): readonly PieSlice[] => {
  const shares = getStats({
    onTimeCount: onTime.count,
    lateCount: late.count,
    incompleteCount: incomplete.count,
    outstandingCount: outstanding.count,
    totalCount: total.count,
  });
  const slice = (label: string, value: Share, fill: string, padAngle = 0): PieSlice => ({
    value,
    text: label,
    svg: { fill },
    key: label,
    arc: { padAngle },
  });
  return [
    slice(onTime.label, shares.onTimePercent, blue500),
    slice(late.label, shares.latePercent, blue400),
    slice(incomplete.label, shares.incompletePercent, red500, 0.08),
    ...(statsType === STATS_TYPES.OPEN ? [slice(outstanding.label, shares.outstandingPercent, gray400)] : []),
  ];
};

/** A line of a report. */
export interface ReportRow {
  readonly id: string;
  readonly title: string;
  readonly stats: Stats;
}

export interface ColumnDef {
  readonly key: string;
  readonly text: string;
  /** What the rows are sorted by. */
  readonly getValue: (row: ReportRow) => string | number;
  readonly formatter?: (value: string | number) => string;
}

export const percentColumn = (key: keyof Stats, text: string): ColumnDef => ({
  key: `stats.${key}`,
  text,
  getValue: ({ stats }) => stats[key],
  formatter: toPercentage,
});

export const getCompletionColumnDefs = (statsType: StatsType): readonly ColumnDef[] => [
  { key: "title", text: t("List Name"), getValue: ({ title }) => title },
  percentColumn("completePercent", t("Complete %")),
  percentColumn("onTimePercent", t("On-Time %")),
  percentColumn("latePercent", t("Late %")),
  ...(statsType === STATS_TYPES.OPEN ? [percentColumn("outstandingPercent", t("To Do %"))] : []),
  percentColumn("incompletePercent", statsType === STATS_TYPES.CLOSED ? t("Missed %") : t("Past Due %")),
];
