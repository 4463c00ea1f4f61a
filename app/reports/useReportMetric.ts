import { useEffect } from "react";
import { REPORTS_ROUTE_FLOW_METRIC } from "./flowMetric";

/**
 * Ends the metric of the report when it shows something, or logs why it does not. `hasRows` is undefined while loading.
 */
export const useReportMetric = (error: unknown, hasRows?: boolean): void =>
  useEffect(() => {
    const { end, failWithEmpty, failWithNetworkError } = REPORTS_ROUTE_FLOW_METRIC;
    if (error) void failWithNetworkError(error);
    else if (hasRows !== undefined) void (hasRows ? end() : failWithEmpty());
  }, [error, hasRows]);
