import { useEffect } from "react";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";
import { type Query, useLatestAnswer } from "../../../graphql/client";
import { getDayTimestamp, getNextDayTimestamp, getStartOfDayTimestamp } from "../../model/dates";
import { getLastScheduleDay } from "../../model/events";

/** For queries: the published shifts that begin on a day, and the days that are published from today on. */
export const getDayVariables = (dayTimestamp: number) => {
  const day = getDayTimestamp(dayTimestamp);
  return {
    dayFilter: {
      // The server leaves out what begins at the very second.
      startingAfterTimestamp: day - 1,
      startingBeforeTimestamp: getNextDayTimestamp(day),
      includeUnpublished: false,
    },
    publishedFilter: { startTimestamp: getStartOfDayTimestamp() },
  };
};

interface Answer {
  readonly allScheduleDays?: Parameters<typeof getLastScheduleDay>[0];
}

/**
 * How a day stands that is read with them. Its shifts, which are a part of the answer, stay while they are read again, also
 * when that fails.
 */
export const useDayState = (query: Query<Answer>, shifts: unknown) => {
  const { loading, error, retry } = query;
  const isThere = shifts != null;
  // The limit of the calendar is the same for the next day.
  const latest = useLatestAnswer(query);
  const isOutdated = isThere && !loading && !!error;
  useEffect(() => {
    if (isOutdated) SnackbarManager.show(t("The calendar could not be refreshed."));
  }, [isOutdated]);
  return {
    loading: loading && !isThere,
    refreshing: loading,
    error: isThere || loading ? null : error,
    retry,
    lastScheduleDay: latest ? getLastScheduleDay(latest.allScheduleDays) : undefined,
  };
};
