/*
 * Words the moment at which a work order was closed, as translated text.
 */
import { t } from "../../core/translator";
import { formatCalendarTime } from "../../lists/components/listTimes";

export const describeClosing = (completionTimestamp: number): string =>
  t("Closed: %{dateTime}", { dateTime: formatCalendarTime(completionTimestamp) });
