import { defaultTimeout } from "../core/constants";
import { FLOW_CANCEL_STRATEGY, FlowMetrics, logLists } from "../core/logging";
import { getState } from "../core/store/bridge";
import { HttpError } from "../http";
import { inReportsPage } from "../items/navigation/reportsPaths";
import { selectRouteLocation } from "../router";

const TAG = "open_report";

const getPlace = async () => {
  const { pathname: path, search: query } = await getState(selectRouteLocation);
  return { path, query };
};

const fail = async (message: string) => FlowMetrics.fail(TAG, await getPlace(), new Error(message));

/** Measures the time from the tap on a report's card until the report shows, or logs why it does not. */
export const REPORTS_ROUTE_FLOW_METRIC = {
  start: async () => {
    const data = await getPlace();
    FlowMetrics.begin(TAG, ({ path }) => inReportsPage(String(path)) && path !== data.path, logLists, {
      timeout: defaultTimeout + 1000,
      data,
      cancelStrategy: FLOW_CANCEL_STRATEGY.TAKE_LATEST,
      "%metric": (metric) => metric,
    });
  },
  end: async () => FlowMetrics.end(TAG, await getPlace()),
  fail,
  /** Adds the server's answer, if there was one. */
  failWithNetworkError: (error: unknown) =>
    fail(
      JSON.stringify({
        extra: error instanceof HttpError ? error.response?.data : undefined,
        message: error instanceof Error ? error.message : String(error),
      }),
    ),
  failWithEmpty: () => fail(JSON.stringify({ message: "empty report" })),
};
