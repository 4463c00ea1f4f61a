import { light } from "../../../components/theme/palette";
import { roundToHundredths } from "../../../core/numbers/decimals";
import { t } from "../../../core/translator";

/** How many lists were done in time, late or not at all, and how many can still be done. */
export interface CompletionCounts {
  readonly incompleteCount: number;
  readonly lateCount: number;
  readonly onTimeCount: number;
  readonly outstandingCount: number;
  readonly totalCount: number;
}

interface Stat {
  readonly count: number;
  readonly label: string;
}

/** The legend shows them in this order. */
export interface ChartStats {
  readonly onTime: Stat;
  readonly late: Stat;
  readonly incomplete: Stat;
  readonly outstanding: Stat;
  readonly total: Stat;
}

export interface PieSlice {
  /** Percent, or "--" where there are no lists to compute it from. */
  readonly value: number | string;
  readonly text: string;
  readonly svg: { readonly fill: string };
  readonly key: string;
  readonly arc: { readonly padAngle: number };
}

/** What was done. The dark theme has these colours too: its own blues are hard to tell apart. */
export const DONE_COLORS = { onTime: light.blue500, late: light.blue400 } as const;

/** Gives NaN and infinity back as they are. */
export const roundToTwoPlaces = (value: number): number =>
  Number.isFinite(value) ? roundToHundredths(value) : value;

export const generateDefaultChartStats = (counts: CompletionCounts): ChartStats => ({
  onTime: { count: counts.onTimeCount, label: t("On-Time") },
  late: { count: counts.lateCount, label: t("Late") },
  incomplete: { count: counts.incompleteCount, label: t("Incomplete*") },
  outstanding: { count: counts.outstandingCount, label: t("To do") },
  total: { count: counts.totalCount, label: t("Total") },
});
