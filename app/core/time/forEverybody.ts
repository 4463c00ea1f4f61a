import dayjs from "dayjs";
import dayOfYear from "dayjs/plugin/dayOfYear";
import isoWeek from "dayjs/plugin/isoWeek";
import weekOfYear from "dayjs/plugin/weekOfYear";
import weekYear from "dayjs/plugin/weekYear";
import type { DateTime } from ".";

// What patterns of labels may ask for. The first screen does without it.
for (const plugin of [dayOfYear, isoWeek, weekOfYear, weekYear]) dayjs.extend(plugin);

/** As the library has it where a language says nothing else. */
const AS_IN_ENGLISH = { meridiem: undefined, weekStart: 0, yearStart: 1 };

/**
 * For what others have to understand, whoever writes it: with AM and PM in every language, and with weeks counted as in
 * English, or one day would have two lot codes. Names of days and months stay.
 */
export const forEverybody = (date: DateTime): DateTime => {
  const language = date.locale();
  return date.locale(`${language}-for-everybody`, { ...dayjs.Ls[language], ...AS_IN_ENGLISH });
};
