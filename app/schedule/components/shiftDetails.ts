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

/** For cards on which it is clear whose shift it is. */
export const WORK_DETAILS = {
  [ShiftSummaryCardDetails.Duration]: true,
  [ShiftSummaryCardDetails.Role]: true,
  [ShiftSummaryCardDetails.Stations]: true,
};

/** Doesn't mark the length as an estimate: the card says so beside the end. */
const getDuration = ({ startTimestamp, endTimestamp }: FormattedShift): string =>
  getDurationString(getHoursFromSeconds(endTimestamp - startTimestamp), false, false);

/** The chosen details in the order of the card, without those that the shift lacks. */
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
