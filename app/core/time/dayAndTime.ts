import { t } from "../translator";
import type { DateTime } from "./index";

/** "Mar 11 at 9:30 AM", in the order that the language has. */
export const formatDayAndTime = (date: DateTime, dayFormat: string, timeFormat = "h:mm A"): string =>
  t("%{day} at %{time}", { day: date.format(dayFormat), time: date.format(timeFormat) });
