import { type ModeKey, MODES } from "../../listEngine/constants";
import { matchPath } from "../../router/matchPath";
import { parseQuery, type QueryValues, stringifyQuery } from "../../router/queryString";
import { getHistoryFilters } from "./historyFilters";

export const ADD = "/lists/add";
export const CREATE = "/lists/create";
export const LIST_TEMPLATE_CONFIGURATION = "/lists/listTemplateConfiguration";
export const LIST_INSTANCE_CONFIGURATION = "/lists/listInstanceConfiguration";
export const LIST_HISTORY = "/lists/history";
export const LIST_INSTANCES = "/lists/listInstances";
export const LIST_MAIN = "/lists/main";
/** For the history grouped by templates, and by days. */
export const LIST_REVIEW_BY_GROUP = { LIST: "/lists/history/templates", DAY: "/lists/history/days" } as const;

export const START_TIME_TEMP_LOG = "/timeTemperature/startTimeTempLog";
export const TIME_TEMP_LOG_HISTORY = "/timeTemperature/timeTempLogHistory";
export const TIME_TEMP_INSTANCES = "/timeTemperature/listInstances";
export const TIME_TEMP_MAIN = "/timeTemperature/main";

export const WORK_ORDER_TEMPLATES = "/workOrders/templates";
export const CREATE_WORK_ORDER = "/workOrders/create";
export const EDIT_WORK_ORDER = "/workOrders/edit";
export const EMAIL_WORK_ORDER = "/workOrders/sendEmail";
export const WORK_ORDER_INSTANCES = "/workOrders/workOrderInstances";
export const WORK_ORDER_HISTORY = "/workOrders/workOrderInstancesHistory";
export const WORK_ORDER_MAIN = "/workOrders/main";

/** Appends a global id to a path. It is encoded, since it can contain "/" and "=". */
export const withId = (path: string, id: string): string => `${path}/${encodeURIComponent(id)}`;

/** The area of a path: "/lists", "/timeTemperature", "/workOrders", or the history of the lists. */
export const getModuleOriginPath = (path: string): string =>
  path.includes(LIST_HISTORY) ? LIST_HISTORY : `/${path.split("/")[1] ?? ""}`;

/** The last segment, if the path is `parent` with one further segment. */
function childOf(parent: string, path: string): string | null {
  const segment = path.startsWith(`${parent}/`) ? path.slice(parent.length + 1) : "";
  if (segment === "" || segment.includes("/")) return null;
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
}

export const getListInstanceIdFromPath = (path: string): string | null =>
  childOf(`${getModuleOriginPath(path)}/listInstances`, path);

/** Global id of the work order in a path, open or closed, whatever follows it. */
export const getWorkOrderInstanceIdFromPath = (pathname: string): string | null =>
  [WORK_ORDER_INSTANCES, WORK_ORDER_HISTORY]
    .map((path) => matchPath(pathname, { path: `${path}/:workOrderInstanceId` }))
    .find((match) => match !== null)?.params.workOrderInstanceId ?? null;

export const getWorkflowInstanceIdFromPath = (path: string): string | null =>
  childOf(`${TIME_TEMP_LOG_HISTORY}/workflowInstance`, path);

export function getListModeFromPath(pathname: string, search: string): ModeKey {
  if (pathname.includes("history")) return MODES.REVIEW;
  const { mode } = parseQuery(search);
  return Object.values(MODES).find((known) => known === mode) ?? MODES.ALL;
}

interface PathParts {
  readonly path: string;
  readonly queryParams?: QueryValues;
  /** The query of the current route. */
  readonly search?: string | null;
  /** Keys of the query that are left out. */
  readonly unpersistQueryParams?: readonly string[];
  readonly mode?: string | null;
}

/** Appends the current query to a path, so that the column beside it keeps its content. */
export function injectAdditionalParams({
  path,
  queryParams = {},
  search,
  unpersistQueryParams = [],
  mode,
}: PathParts): string {
  const current = parseQuery(search);
  if (mode === MODES.REVIEW) {
    const { selectedDateRange, selectedListTemplateId } = current;
    const filters = {
      ...getHistoryFilters(current),
      selectedDateRange,
      selectedListTemplateId,
      ...queryParams,
    };
    return `${path}?${stringifyQuery(filters)}`;
  }
  const kept = Object.entries(current).filter(([key]) => !unpersistQueryParams.includes(key));
  const query = stringifyQuery({ ...Object.fromEntries(kept), ...queryParams });
  return query === "" ? path : `${path}?${query}`;
}
