import type { AppTheme } from "../../../components/theme";
import {
  type ChartStats,
  type CompletionCounts,
  DONE_COLORS,
  type PieSlice,
  roundToTwoPlaces,
} from "./stats";

const ONTIME_PERCENTAGE = "onTimePercentage";
const LATE_PERCENTAGE = "latePercentage";
const INCOMPLETE_PERCENTAGE = "incompletePercentage";

type Shares = Readonly<
  Record<typeof ONTIME_PERCENTAGE | typeof LATE_PERCENTAGE | typeof INCOMPLETE_PERCENTAGE, number>
>;

/** Rescales shares so that they add up to 100, since rounding may have changed their sum. */
const getHundredPercent = <Name extends string>(
  entries: readonly { readonly name: Name; readonly value: number }[],
): Readonly<Record<Name, number>> => {
  const factor = entries.reduce((total, { value }) => total + roundToTwoPlaces(value), 0) / 100;
  const shares = entries.map(({ name, value }) => [name, roundToTwoPlaces(roundToTwoPlaces(value) / factor)]);
  return Object.fromEntries(shares) as Readonly<Record<Name, number>>;
};

/** The shares of late, punctual and incomplete lists. Before any list has ended, all count as punctual. */
export const getAdjustedPercentages = ({
  incompleteCount,
  lateCount,
  onTimeCount,
  totalCount,
}: Omit<CompletionCounts, "outstandingCount">): Shares => {
  const hasEnded = incompleteCount !== 0 || lateCount !== 0 || onTimeCount !== 0;
  const share = (count: number) => (count / totalCount) * 100;
  return getHundredPercent([
    { name: LATE_PERCENTAGE, value: hasEnded ? share(lateCount) : 0 },
    { name: ONTIME_PERCENTAGE, value: hasEnded ? share(onTimeCount) : 100 },
    { name: INCOMPLETE_PERCENTAGE, value: hasEnded ? share(incompleteCount) : 0 },
  ]);
};

/** The slices for lists that have ended. Those still to do have none. */
export const getPieChartData = (
  { incomplete, late, onTime, total }: ChartStats,
  { red500 }: AppTheme["colors"],
): readonly PieSlice[] => {
  const shares = getAdjustedPercentages({
    incompleteCount: incomplete.count,
    lateCount: late.count,
    onTimeCount: onTime.count,
    totalCount: total.count,
  });
  const slice = (key: keyof Shares, text: string, fill: string, padAngle = 0): PieSlice => ({
    key,
    value: shares[key],
    text,
    svg: { fill },
    arc: { padAngle },
  });
  return [
    slice(ONTIME_PERCENTAGE, onTime.label, DONE_COLORS.onTime),
    slice(LATE_PERCENTAGE, late.label, DONE_COLORS.late),
    slice(INCOMPLETE_PERCENTAGE, incomplete.label, red500, 0.08),
  ];
};
