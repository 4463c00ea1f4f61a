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

/** In the order in which they are shown. */
export interface ChartStats {
  readonly onTime: Stat;
  readonly late: Stat;
  readonly incomplete: Stat;
  readonly outstanding: Stat;
  readonly total: Stat;
}

export interface PieSlice {
  /** Percent, or "--" where there is nothing to share. */
  readonly value: number | string;
  readonly text: string;
  readonly svg: { readonly fill: string };
  readonly key: string;
  readonly arc: { readonly padAngle: number };
}

/** Works on the digits, since 1.005 is a little less in binary. What is no number stays. */
export const roundToTwoPlaces = (value: number): number =>
  Number.isFinite(value) ? shift(Math.round(shift(value, 2)), -2) : value;

const shift = (value: number, places: number): number => {
  const [digits, exponent = "0"] = String(value).split("e");
  return Number(`${digits}e${Number(exponent) + places}`);
};

export const generateDefaultChartStats = (counts: CompletionCounts): ChartStats => ({
  onTime: { count: counts.onTimeCount, label: t("On-Time") },
  late: { count: counts.lateCount, label: t("Late") },
  incomplete: { count: counts.incompleteCount, label: t("Incomplete*") },
  outstanding: { count: counts.outstandingCount, label: t("To do") },
  total: { count: counts.totalCount, label: t("Total") },
});
