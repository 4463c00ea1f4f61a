import { getDelimitedList } from "../../core/text/text";
import { getHoursFromSeconds } from "../../core/time/durations";
import type { FormattedShift } from "../model/records";
import { getDurationString } from "../model/shiftRequests";

/** What a shift's card can show beside its time. */
export const ShiftSummaryCardDetails = {
  Assignee: "assignee",
  Role: "role",
  Stations: "stations",
  Duration: "duration",
} as const;
export type ShiftSummaryCardDetails = (typeof ShiftSummaryCardDetails)[keyof typeof ShiftSummaryCardDetails];

/** For cards where it goes without saying whose shift it is. */
export const WORK_DETAILS = {
  [ShiftSummaryCardDetails.Duration]: true,
  [ShiftSummaryCardDetails.Role]: true,
  [ShiftSummaryCardDetails.Stations]: true,
};

/** That the end is an estimate stands beside the end. */
const getDuration = ({ startTimestamp, endTimestamp }: FormattedShift): string =>
  getDurationString(getHoursFromSeconds(endTimestamp - startTimestamp), false, false);

/** In the order in which they stand on the card. What a shift lacks is left out. */
export const getShiftDetails = (
  shift: FormattedShift,
  detailsToShow: Readonly<Partial<Record<ShiftSummaryCardDetails, boolean>>>,
  assignee?: string,
): readonly string[] => {
  const { Assignee, Role, Stations, Duration } = ShiftSummaryCardDetails;
  return [
    detailsToShow[Assignee] && assignee,
    detailsToShow[Role] && shift.role?.name,
    detailsToShow[Stations] && getDelimitedList(shift.stations),
    detailsToShow[Duration] && getDuration(shift),
  ].filter((detail) => typeof detail === "string" && detail !== "") as readonly string[];
};
