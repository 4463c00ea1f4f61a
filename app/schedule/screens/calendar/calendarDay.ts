import { useEffect } from "react";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";
import { type Query, useLatestAnswer } from "../../../graphql/client";
import { getDayTimestamp, getNextDayTimestamp, getStartOfDayTimestamp } from "../../model/dates";
import { getLastScheduleDay } from "../../model/events";

/**
 * Filters for the published shifts that begin on a day, and for the published days from today on. `includesNight` adds the
 * shifts that began before the day and reach into it.
 */
export const getDayVariables = (dayTimestamp: number, includesNight = false) => {
  const day = getDayTimestamp(dayTimestamp);
  return {
    dayFilter: {
      // The server leaves out shifts that begin at this very second.
      ...(includesNight ? { endingAfterTimestamp: day } : { startingAfterTimestamp: day - 1 }),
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
 * The state of a query with `getDayVariables`. `shifts`, a part of its answer, stay on screen while they are read
 * again, even if that fails.
 */
export const useDayState = (query: Query<Answer>, shifts: unknown) => {
  const { loading, error, retry } = query;
  const isThere = shifts != null;
  // The last published day is the same for the next day, and so stays while that loads.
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
