import { ONE_HOUR_IN_SECONDS } from "../../../core/time";
import { ShiftStatus } from "../../../schedule/enums";
import { getStartOfDayTimestamp } from "../../../schedule/model/dates";
import type { FormattedShift } from "../../../schedule/model/records";

/** A shift of today. */
export const getShift = (cardStatus: ShiftStatus = ShiftStatus.Scheduled): FormattedShift => ({
  id: "shift",
  startTimestamp: getStartOfDayTimestamp() + 9 * ONE_HOUR_IN_SECONDS,
  endTimestamp: getStartOfDayTimestamp() + 17 * ONE_HOUR_IN_SECONDS,
  role: { id: "cook", name: "Line cook" },
  stations: ["Grill", "Fry"],
  location: { id: "pier" },
  cardStatus,
  widgetStatus: cardStatus,
  endTimeEstimated: false,
  coworkerFirstName: "Priya",
});
