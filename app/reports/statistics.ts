import type { AppTheme } from "../components/theme";
import { toPercentage } from "../core/text/text";
import { t } from "../core/translator";
import {
  type ChartStats,
  type CompletionCounts,
  DONE_COLORS,
  type PieSlice,
  roundToTwoPlaces,
} from "../lists/components/completion/stats";
import { STATS_TYPES, type StatsType } from "./savedFilter";

/** Numbers of finished lists and of lists in progress, as the server counts them. */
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

/** Percent with two decimals, or "--" if nothing was counted. */
type Share = number | "--";

interface Stats extends CompletionCounts {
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

type Percentages = Readonly<
  Record<"incompletePercentage" | "latePercentage" | "onTimePercentage" | "outstandingPercentage", Share>
>;

/** Each share is rounded on its own, so they may not add up to 100. */
const getPercentages = (counts: CompletionCounts): Percentages => {
  const share = (count: number): Share =>
    counts.totalCount === 0 ? "--" : roundToTwoPlaces((count / counts.totalCount) * 100);
  return {
    incompletePercentage: share(counts.incompleteCount),
    latePercentage: share(counts.lateCount),
    onTimePercentage: share(counts.onTimeCount),
    outstandingPercentage: share(counts.outstandingCount),
  };
};

export const appendCalculatedPercentagesToList = <Row extends object>(
  row: Row,
  counts: CompletionCounts,
): Row & { readonly stats: Stats } => {
  const { incompletePercentage, latePercentage, onTimePercentage, outstandingPercentage } =
    getPercentages(counts);
  return {
    ...row,
    stats: {
      ...counts,
      completePercent:
        onTimePercentage === "--" || latePercentage === "--"
          ? "--"
          : roundToTwoPlaces(latePercentage + onTimePercentage),
      incompletePercent: incompletePercentage,
      latePercent: latePercentage,
      onTimePercent: onTimePercentage,
      outstandingPercent: outstandingPercentage,
    },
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

/** Only reports on lists in progress have a slice for what is still to do. */
export const getPieChartData = (
  { onTime, late, incomplete, outstanding, total }: ChartStats,
  statsType: StatsType,
  { gray400, red500 }: AppTheme["colors"],
): readonly PieSlice[] => {
  const shares = getPercentages({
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
    slice(onTime.label, shares.onTimePercentage, DONE_COLORS.onTime),
    slice(late.label, shares.latePercentage, DONE_COLORS.late),
    slice(incomplete.label, shares.incompletePercentage, red500, 0.08),
    ...(statsType === STATS_TYPES.OPEN
      ? [slice(outstanding.label, shares.outstandingPercentage, gray400)]
      : []),
  ];
};

export interface ReportRow {
  readonly id: string;
  readonly title: string;
  readonly stats: Stats;
}

export interface ColumnDef {
  readonly key: string;
  readonly text: string;
  /** The value that is shown, and by which the rows are sorted. */
  readonly getValue: (row: ReportRow) => string | number;
  readonly formatter?: (value: string | number) => string;
  /** Share of the line's width. Phones ignore it. */
  readonly width?: `${number}%`;
}

export const percentColumn = (key: keyof Stats, text: string, width?: ColumnDef["width"]): ColumnDef => ({
  key: `stats.${key}`,
  text,
  getValue: ({ stats }) => stats[key],
  formatter: toPercentage,
  width,
});

export const getCompletionColumnDefs = (statsType: StatsType): readonly ColumnDef[] => {
  const isClosed = statsType === STATS_TYPES.CLOSED;
  const column = (key: keyof Stats, text: string) => percentColumn(key, text, isClosed ? "18%" : "15%");
  return [
    { key: "title", text: t("List Name"), getValue: ({ title }) => title },
    column("completePercent", t("Complete %")),
    column("onTimePercent", t("On-Time %")),
    column("latePercent", t("Late %")),
    ...(isClosed ? [] : [column("outstandingPercent", t("To Do %"))]),
    column("incompletePercent", isClosed ? t("Missed %") : t("Past Due %")),
  ];
};
