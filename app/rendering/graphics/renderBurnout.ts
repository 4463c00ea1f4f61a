import { ErrorType } from "../document/issues";
import type { ItemRenderer } from "../document/results";
import { element } from "../document/xml";

interface Days {
  /** 1 for Monday. */
  readonly start: number;
  readonly end: number;
}

const WEEK = [1, 2, 3, 4, 5, 6, 7];

/** The days to black out: all but the marked ones, which stand in order. */
export function convertMarkedDaysToBlackoutGroups(markedDays: readonly number[]): readonly Days[] {
  const groups: Days[] = [];
  let next = 0;
  for (const day of WEEK) {
    if (day === markedDays[next]) {
      next += 1;
      continue;
    }
    const last = groups.at(-1);
    if (last?.end === day - 1) groups.splice(-1, 1, { ...last, end: day });
    else groups.push({ start: day, end: day });
  }
  return groups;
}

/** A bar over the weekdays that are printed above or below it, with a gap for each marked one. */
export const renderBurnout: ItemRenderer = ({ data: { value }, width, height, invertColors, location }) => {
  if (!Array.isArray(value))
    return {
      errors: [{ type: ErrorType.Unknown, error: new Error("Value must be defined"), details: { location } }],
    };
  const dayWidth = width / WEEK.length;
  const bars = convertMarkedDaysToBlackoutGroups(value).map(({ start, end }) =>
    element("rect", {
      x: (start - 1) * dayWidth,
      width: (end - start + 1) * dayWidth,
      height,
      rx: height / 2,
      fill: invertColors ? "white" : "black",
    }),
  );
  return { item: element("svg", { width, height }, bars) };
};
