/*
 * Holds the logbook's filter and the time of its last restart. The filter actions and a finished
 * sign-out lay new values over the stored filter, while a revert builds the whole state anew and
 * stamps the time. Whether the range is the default isn't stored: the selectors work it out from
 * the two ends of the range.
 */
import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import { type DateTime, fromSeconds, now, nowInSeconds } from "../../core/time";
import { userLogoutDone } from "../../state/auth/personAuth";

/** Beginning and end, in unix seconds. */
type DateRange = readonly [number, number];
type FlagStatusFilter = "RESOLVED" | "FLAGGED" | "NONE";
type ReadStatusFilter = "READ" | "UNREAD" | "BOTH";

export interface LogbookFilter {
  readonly logbookDateRange: DateRange;
  readonly logbookDateRangeFilter: string;
  readonly logbookFlagStatusFilter: FlagStatusFilter;
  readonly logbookReadStatusFilter: ReadStatusFilter;
  readonly logbookSearchStringFilter: string;
}

interface LogbookState {
  readonly logbookFilter: LogbookFilter;
  /** When the logbook was last restarted after an error. */
  readonly stateRevertedTimestamp: number | null;
}

const DAYS_SHOWN = 60;
/**
 * Both end days count in full. An end on 15 March of a year without a leap day gives the start of
 * 14 January up to the last second of 15 March.
 */
const getDaysBefore = (end: DateTime): DateRange => [
  end.subtract(DAYS_SHOWN, "day").startOf("day").unix(),
  end.endOf("day").unix(),
];
const getLastSixtyDays = (): DateRange => getDaysBefore(now());

/** A function, since "the last sixty days" changes while the device runs for weeks. */
const getStandardFilter = (): LogbookFilter => ({
  logbookDateRange: getLastSixtyDays(),
  logbookDateRangeFilter: "LAST_SIXTY",
  logbookFlagStatusFilter: "NONE",
  logbookReadStatusFilter: "BOTH",
  logbookSearchStringFilter: "",
});

/**
 * The flag, read and search actions wrap their value like this. The date action doesn't: its
 * payload is the range itself, or undefined.
 */
const withValue = <Value>(value: Value) => ({ payload: { value } });

/** Without a range it sets the last sixty days. */
export const updateLogbookDateRangeFilter = createAction(
  "UPDATE_LOGBOOK_DATE_RANGE_FILTER",
  (range?: DateRange) => ({ payload: range }),
);
export const updateLogbookFlagStatusFilter = createAction(
  "UPDATE_LOGBOOK_FLAG_STATUS_FILTER",
  (value?: FlagStatusFilter | null) => withValue(value),
);
/**
 * An empty string is allowed here and means "BOTH", as null and undefined do. That is why the
 * reducer uses `||` for this value, where `??` would let the empty string through.
 */
export const updateLogbookReadStatusFilter = createAction(
  "UPDATE_LOGBOOK_READ_STATUS_FILTER",
  (value?: ReadStatusFilter | "" | null) => withValue(value),
);
export const updateLogbookSearchStringFilter = createAction(
  "UPDATE_LOGBOOK_SEARCH_STRING_FILTER",
  (value: string) => withValue(value),
);
export const resetLogbookFilter = createAction("RESET_LOGBOOK_FILTER");
export const revertState = createAction("REVERT_STATE");

const getInitialState = (): LogbookState => ({
  logbookFilter: getStandardFilter(),
  stateRevertedTimestamp: null,
});

/**
 * Keeps the fields that aren't named, and the restart time with them. A field passed as undefined
 * would overwrite the stored value, so the reducer fills in the defaults before calling this.
 */
const change = (state: LogbookState, changes: Partial<LogbookFilter>): LogbookState => ({
  ...state,
  logbookFilter: { ...state.logbookFilter, ...changes },
});

/**
 * The initial state is computed once, when the module loads, so its range ends on that day. The
 * reset and the sign-out compute a new range when they are handled.
 */
export const logbookReducer = createReducer<LogbookState>(getInitialState(), (builder) =>
  builder
    .addCase(updateLogbookDateRangeFilter, (state, { payload }) =>
      change(state, { logbookDateRange: payload ?? getLastSixtyDays() }),
    )
    .addCase(updateLogbookFlagStatusFilter, (state, { payload }) =>
      change(state, { logbookFlagStatusFilter: payload.value ?? "NONE" }),
    )
    .addCase(updateLogbookReadStatusFilter, (state, { payload }) =>
      change(state, { logbookReadStatusFilter: payload.value || "BOTH" }),
    )
    .addCase(updateLogbookSearchStringFilter, (state, { payload }) =>
      change(state, { logbookSearchStringFilter: payload.value }),
    )
    .addCase(resetLogbookFilter, (state) => change(state, getStandardFilter()))
    .addCase(userLogoutDone, (state) => change(state, getStandardFilter()))
    .addCase(revertState, () => ({ ...getInitialState(), stateRevertedTimestamp: nowInSeconds() })),
);

declare module "../../core/store/state" {
  interface State {
    readonly logbook: LogbookState;
  }
}

export const selectLogbookFilter = (state: State): LogbookFilter => state.logbook.logbookFilter;

/** When the logbook was last restarted after an error, which the error boundary has to know. */
export const selectLogbookRevertTime = (state: State): number | undefined =>
  state.logbook.stateRevertedTimestamp ?? undefined;

/**
 * Rebuilds the default range from the range's own end and compares the beginnings, without asking
 * what day it is. 14 January to 15 March passes in any year without a leap day, even months later,
 * while 20 January to 15 March doesn't.
 */
const checkIsDefault = ([from, to]: DateRange): boolean => getDaysBefore(fromSeconds(to))[0] === from;

/** Whether the range is the default of an earlier day. */
export const selectIsDefaultRangeOver = (state: State): boolean => {
  // Both conditions are needed: a default that ends today isn't over yet, and a past range with
  // another beginning was chosen by somebody and has to stay.
  const { logbookDateRange: range } = selectLogbookFilter(state);
  return range[1] < nowInSeconds() && checkIsDefault(range);
};

/** Whether the filter leaves out entries. A search shows itself. */
export const selectIsLogbookFiltered = (state: State): boolean => {
  // A default range from an earlier day still counts as unfiltered here, so midnight alone doesn't
  // make the filter look active.
  const { logbookDateRange, logbookFlagStatusFilter, logbookReadStatusFilter } = selectLogbookFilter(state);
  return (
    logbookFlagStatusFilter !== "NONE" ||
    logbookReadStatusFilter !== "BOTH" ||
    !checkIsDefault(logbookDateRange)
  );
};
