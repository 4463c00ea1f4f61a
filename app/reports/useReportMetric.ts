import { useEffect } from "react";
import { REPORTS_ROUTE_FLOW_METRIC } from "./flowMetric";

/** Tells that a report shows something, or why it does not. Until its numbers are there, `hasRows` is empty. */
export const useReportMetric = (error: unknown, hasRows?: boolean): void =>
  useEffect(() => {
    const { end, failWithEmpty, failWithNetworkError } = REPORTS_ROUTE_FLOW_METRIC;
    if (error) void failWithNetworkError(error);
    else if (hasRows !== undefined) void (hasRows ? end() : failWithEmpty());
  }, [error, hasRows]);
