/*
 * Builds the label with a date, time and weekday from a list of steps, without a stored document.
 * `dateLabelFactory` makes up to four centered lines, and `createDateLabel` wraps the result as a
 * label that can be printed. The three texts come from the same `selectedDate`, so they can't
 * disagree.
 */
import { DATE_UTILITY_ID, UTILITY_LABELS_SIZE } from "../../core/equipment";
import { toGlobalId } from "../../core/globalId";
import type { DateTime } from "../../core/time";
import { t } from "../../core/translator";
import type { Label } from "../printing/PrintRequest";
import { scalePrinterFontSize } from "./fontSize";
import { TRI_DURATION_TEMPLATE_ID } from "./populateUtilityLabels";
import {
  addColumn,
  addItem,
  addRow,
  addSection,
  addVar,
  build,
  type BuiltTemplate,
  createTemplate,
  dateConst,
  employeeVar,
  type Step,
} from "./templateBuilder";

/**
 * The day is padded but the month isn't: March 5, 2026 gives 3/05/26. Six in the morning gives
 * 06:00 AM.
 */
const DATE_FORMATS = {
  usStandardDate: "M/DD/YY",
  usStandardTime: "hh:mm A",
  dayOfWeekLong: "dddd",
} as const;

/** The part that is printed large. */
export type LabelEmphasis = "Date" | "Time";

export interface DateChoices {
  readonly selectedDate: DateTime;
  readonly labelEmphasis: LabelEmphasis;
  readonly includeTimeOfDay: boolean;
  /** The name of whoever prints the label. */
  readonly includeName: boolean;
}

/**
 * Taken from `addVar`, so that `line` accepts just what that step does.
 */
type Variable = Parameters<typeof addVar>[0];

/** One line of the label. Without `points` its text is as large as fits. */
const line = (id: string, size: number, variable: Variable, points?: number): readonly Step[] => [
  addRow(id, "contentColumn", {
    align: "Center",
    size,
    ...(points && { maxFont: scalePrinterFontSize(points) }),
  }),
  addItem(id, id),
  addVar(variable, [id]),
];

/**
 * Without a size the label is a square of `UTILITY_LABELS_SIZE`.
 */
export function dateLabelFactory(
  { selectedDate, labelEmphasis, includeTimeOfDay, includeName }: DateChoices,
  size = { width: UTILITY_LABELS_SIZE, height: UTILITY_LABELS_SIZE },
): BuiltTemplate {
  const date = dateConst(selectedDate, DATE_FORMATS.usStandardDate);
  const time = dateConst(selectedDate, DATE_FORMATS.usStandardTime);
  const weekday = dateConst(selectedDate, DATE_FORMATS.dayOfWeekLong);
  // Large, second and third line. For the morning of March 12, 2026, "Date" gives 3/12/26,
  // Thursday, 06:00 AM, and "Time" gives 06:00 AM, 3/12/26, Thursday.
  const [emphasis, subTitle, meta] = labelEmphasis === "Time" ? [time, date, weekday] : [date, weekday, time];
  // The order matters: a section comes before its column, the column before its rows, and a row
  // before its item. The third line holds the time only when the date is emphasized, so
  // `includeTimeOfDay` can drop it only then; with "Time" it is the weekday and stays. The sizes
  // add up to 90 with all four lines and to 60 with the first two.
  return build(createTemplate(size), [
    addSection("section1"),
    addColumn("contentColumn", "section1"),
    ...line("emphasis", 40, emphasis),
    ...line("subTitle", 20, subTitle, 15),
    ...(labelEmphasis === "Time" || includeTimeOfDay ? line("meta", 20, meta, 15) : []),
    ...(includeName ? line("name", 10, employeeVar(), 8) : []),
  ]);
}

export const createDateLabel = (choices: DateChoices): Label => ({
  id: DATE_UTILITY_ID,
  name: t("Date..."),
  template: {
    ...dateLabelFactory(choices),
    // The id lets the print be recorded like any other.
    id: toGlobalId("LabelTemplate", TRI_DURATION_TEMPLATE_ID),
    width: UTILITY_LABELS_SIZE,
    height: UTILITY_LABELS_SIZE,
  },
  templateVars: {},
});
