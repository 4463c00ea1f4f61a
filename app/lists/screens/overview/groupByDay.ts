/*
 * Turns lists into rows for display, putting a heading row before each run of lists whose day has
 * the same name. The order within the dated lists is kept, so they have to come sorted by deadline
 * for a day to get a single heading.
 */
import { fromSeconds, now } from "../../../core/time";
import { t } from "../../../core/translator";

interface Due {
  readonly deadlineTimestamp?: number | null;
}

const nameDay = (deadline: number | null | undefined): string => {
  // A deadline of 0 counts as none, which agrees with how the lists are split below.
  if (!deadline) return t("No Deadline");
  const day = fromSeconds(deadline).startOf("day");
  // Both ends are starts of days; rounding makes sure that a fraction can't miss the comparisons
  // with 0, 1 and -1.
  const daysAhead = Math.round(day.diff(now().startOf("day"), "day", true));
  if (daysAhead === 0) return t("Today");
  if (daysAhead === 1) return t("Tomorrow");
  if (daysAhead === -1) return t("Yesterday");
  return day.format("dddd, MMM D");
};

export type Row<List> = { readonly headerText: string } | List;

/** Puts a heading above the lists of each day, in the order they came. Lists without a deadline stand last. */
export const groupByDay = <List extends Due>(lists: readonly List[]): readonly Row<List>[] => {
  const rows: Row<List>[] = [];
  let latest: string | undefined;
  const dated = lists.filter(({ deadlineTimestamp }) => deadlineTimestamp);
  const undated = lists.filter(({ deadlineTimestamp }) => !deadlineTimestamp);
  for (const list of [...dated, ...undated]) {
    const headerText = nameDay(list.deadlineTimestamp);
    // Compares with the previous heading alone, so a day that comes back later gets a second
    // heading.
    if (headerText !== latest) rows.push({ headerText });
    latest = headerText;
    rows.push(list);
  }
  return rows;
};
