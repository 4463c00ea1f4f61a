/*
 * Makes sample time-off requests in several states, with times relative to the moment of the call.
 */
import { nowInSeconds, ONE_DAY_IN_SECONDS, ONE_HOUR_IN_SECONDS } from "../../../core/time";
import { ScheduleEventRequestStatusType } from "../../../schedule/enums";
import { getStartOfDayTimestamp } from "../../../schedule/model/dates";
import { ANA } from "./people";

const { APPROVED, DENIED, PENDING_APPROVAL } = ScheduleEventRequestStatusType;

/** Ana's requests, in the form of the server. Days count from today. */
export const getTimeOff = () =>
  [
    { id: "pending", status: PENDING_APPROVAL, isApproved: null, from: 3, days: 1 },
    { id: "approved", status: APPROVED, isApproved: true, from: 10, days: 5 },
    { id: "denied", status: DENIED, isApproved: false, from: 20, days: 0.25 },
    { id: "past", status: APPROVED, isApproved: true, from: -9, days: 2 },
  ].map(({ from, days, ...rest }) => {
    // The end is one second before the next period would begin. One day thus ends 86,399 seconds
    // after its start, and 0.25 days ends 21,599 seconds after it, just short of six hours.
    const startTimestamp = getStartOfDayTimestamp() + from * ONE_DAY_IN_SECONDS;
    return {
      ...rest,
      type: "TIMEOFF",
      person: { id: "ana", ...ANA },
      submitTimestamp: nowInSeconds() - 2 * ONE_HOUR_IN_SECONDS,
      startTimestamp,
      endTimestamp: startTimestamp + days * ONE_DAY_IN_SECONDS - 1,
    };
  });
