/*
 * Chooses what stands beside the column of lists: a table of routes maps each path to a screen,
 * and a prompt to select something appears when none fits. The screens are loaded lazily, with a
 * placeholder meanwhile. LazyList calls preloadOpenList after its first frame, which fetches ahead
 * both the code of an open list and its query.
 */
import { Suspense } from "react";
import { EmptyState } from "../../../components";
import { attempt } from "../../../core/async/attempt";
import { whenIdle } from "../../../core/async/whenIdle";
import { t } from "../../../core/translator";
import {
  LIST_HISTORY,
  LIST_INSTANCES,
  LIST_REVIEW_BY_GROUP,
  TIME_TEMP_INSTANCES,
} from "../../../items/navigation/paths";
import { lazyScreen, type RouteEntry, Routes, useLocation } from "../../../router";
import { parseQuery } from "../../../router/queryString";
import { ListDisplayPlaceholder } from "../../components/ListDisplayPlaceholder";

/**
 * Turns a named export of openedScreens into the default export that a lazy component is made
 * from. The four screens import the same module, so once one of them has loaded it, the others
 * find it there. The key type rejects names that the module doesn't export.
 */
const load = (name: keyof typeof import("./openedScreens")) =>
  lazyScreen(async () => ({ default: (await import("./openedScreens"))[name] }));

const OpenList = load("OpenList");
const ReviewedList = load("ReviewedList");
const ItemAudits = load("ItemAuditQueryWrapper");
const ReviewCompletionReport = load("ReviewCompletionReport");

/** Loads the screen of an open list as soon as there are lists to choose from, so that the first one opens fast. */
export const preloadOpenList = (): void => {
  // The code of the screen is asked for at once, while preparing the query waits until the app is
  // idle.
  void OpenList.preload();
  whenIdle(() => void attempt("OPEN_LIST_NOT_PREPARED", prepareOpenList));
};

/**
 * Imported here and not at the top, so that this module doesn't pull in the query wrapper when it
 * loads.
 */
const prepareOpenList = async () => {
  const { prepareQuery } = await import("../checklist/ListDisplayQueryWrapper");
  await prepareQuery();
};

/**
 * Being exact, the entry for LIST_HISTORY alone doesn't also stand for the longer paths below it,
 * such as that of one past list.
 */
const exactly = (path: string, component: RouteEntry["component"]): RouteEntry => ({
  path,
  component,
  exact: true,
});

const CONTENT: readonly RouteEntry[] = [
  exactly(`${LIST_HISTORY}/listInstances/items/:itemId`, ItemAudits),
  exactly(`${LIST_HISTORY}/listInstances/:id`, ReviewedList),
  ...[LIST_HISTORY, ...Object.values(LIST_REVIEW_BY_GROUP)].map((path) =>
    exactly(path, ReviewCompletionReport),
  ),
  exactly(`${LIST_INSTANCES}/items/:itemId`, ItemAudits),
  exactly(`${TIME_TEMP_INSTANCES}/items/:itemId`, ItemAudits),
  exactly(`${LIST_INSTANCES}/:id`, OpenList),
  exactly(`${TIME_TEMP_INSTANCES}/:id`, OpenList),
];

/** What the route has opened beside the column of lists. */
export const ListInstanceContentRoute = () => (
  <Suspense fallback={<ListDisplayPlaceholder />}>
    <Routes routes={CONTENT} fallback={<NoSelectedListState />} />
  </Suspense>
);

const NoSelectedListState = () => {
  // The prompt follows the query string: with a workflowId the column holds processes, otherwise
  // lists.
  const { workflowId } = parseQuery(useLocation().search);
  return workflowId === undefined ? (
    <EmptyState
      header={t("Get started, select a list.")}
      caption={t("Completing tasks contributes to the team's success.")}
    />
  ) : (
    <EmptyState
      icon="sun-snowflake"
      header={t("Select a process.")}
      caption={t("Handling food safely protects you and your customers.")}
    />
  );
};
