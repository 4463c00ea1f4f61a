/*
 * Turns times in unix seconds into the texts of the logbook, and a list of notes into rows with a
 * heading for each day. The order of calls matters: `sortNotes` first, then
 * `createFlatlistConsumable`, which compares each item only with the one before it.
 */
import { formatNumericDay, fromSeconds, now } from "../../core/time";
import { t } from "../../core/translator";

/** The time of a note, comment or reading, such as "3/05/24 at 2:07pm". */
export const getFormattedDisplayDate = (seconds: number): string => {
  const date = fromSeconds(seconds);
  return t("%{day} at %{time}", { day: formatNumericDay(date, "M/DD/YY"), time: date.format("h:mma") });
};

/** The heading for a day. */
export const getFormattedDate = (seconds: number): string => {
  const day = fromSeconds(seconds);
  // Calendar days are compared, not spans of 24 hours. At 10:00 a note from 23:59 is about ten
  // hours old and still stands under "Yesterday".
  if (day.isSame(now(), "day")) return t("Today");
  if (day.isSame(now().subtract(1, "day"), "day")) return t("Yesterday");
  return formatNumericDay(day, "M/D/YYYY");
};

interface Dated {
  readonly id: string;
  readonly createTimestamp?: number | null;
}

/** Newest first. */
export const sortNotes = <Note extends Pick<Dated, "createTimestamp">>(
  notes: readonly Note[],
): readonly Note[] => notes.toSorted((a, b) => (b.createTimestamp ?? 0) - (a.createTimestamp ?? 0));

interface DayHeader {
  readonly id: string;
  readonly headerText: string;
}

/**
 * The heading borrows the id of the first item below it. Item "c" under "Today" gives "cToday",
 * which differs from the id of the item itself.
 */
const createNewDateCategoryNode = ({ id, createTimestamp }: Dated): DayHeader => {
  const headerText = getFormattedDate(createTimestamp ?? 0);
  return { id: id + headerText, headerText };
};

/** Puts a heading above the items of each day. `items` must be sorted. */
export const createFlatlistConsumable = <Item extends Dated>(
  items: readonly (Item | null | undefined)[],
): readonly (DayHeader | Item)[] => {
  const rows: (DayHeader | Item)[] = [];
  // Undefined equals no day, so the first item gets a heading.
  let previousDay: string | undefined;
  for (const item of items) {
    if (!item) continue;
    // The year is part of it, so the same date in two years gives two headings.
    const day = fromSeconds(item.createTimestamp ?? 0).format("YYYY-M-D");
    if (day !== previousDay) rows.push(createNewDateCategoryNode(item));
    previousDay = day;
    rows.push(item);
  }
  return rows;
};
