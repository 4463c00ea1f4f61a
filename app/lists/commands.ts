import type { AppCommand, CommandHandler } from "../core/application/AppCommandRouter";
import { toGlobalId } from "../core/globalId";
import { logGeneral } from "../core/logging";
import { dispatchAction, getState } from "../core/store/bridge";
import { dbManager, followTables } from "../database";
import { LIST_HISTORY, LIST_INSTANCES, withId, WORK_ORDER_INSTANCES } from "../items/navigation/paths";
import { MODES } from "../listEngine/constants";
import { LISTS_ROOT } from "../router/paths";
import { replace, selectRouteLocation } from "../router/state";

const ListsActions = {
  CreateWorkOrder: "createWorkOrder",
  CloseWorkOrder: "closeWorkOrder",
  WorkOrderPost: "workOrderPost",
} as const;

const idOf = (value: unknown): string | null => (typeof value === "string" && value !== "" ? value : null);

const withRow = (path: string, type: string, id: string): string => withId(path, toGlobalId(type, id));

const read = async (query: string, id: string) => (await dbManager.runReadQuery(query, [id]))[0];

const getHistoryPath = (id: string): string => withRow(`${LIST_HISTORY}/listInstances`, "ListInstance", id);

/** The path of a list: the history for a completed one. Null while the list is not on this device. */
const findList = async (id: string): Promise<string | null> => {
  const list = await read("SELECT completionTime FROM ListInstance WHERE id = ?", id);
  if (!list) return null;
  return list.completionTime
    ? getHistoryPath(id)
    : `${withRow(LIST_INSTANCES, "ListInstance", id)}?mode=${MODES.ALL}`;
};

let stopWaiting = (): void => {};

/**
 * A device that has slept hears of a list before it has received it, and shows the history's path meanwhile. Once the
 * list comes, whoever still waits there gets to the list itself. Only the last one is waited for: many never come, as
 * they were completed long ago.
 */
const openOnceHere = (id: string): void => {
  stopWaiting();
  const stop = followTables(["ListInstance"], async () => {
    const path = await findList(id);
    if (path === null) return;
    stop();
    const { pathname } = await getState(selectRouteLocation);
    if (pathname === getHistoryPath(id)) await dispatchAction(replace(path));
  });
  stopWaiting = stop;
};

const getListPath = async (id: string): Promise<string> => {
  const path = await findList(id);
  if (path === null) openOnceHere(id);
  return path ?? getHistoryPath(id);
};

const getPath = async ({ action, data = {} }: AppCommand): Promise<string> => {
  const workOrderId = idOf(data.workOrderInstanceId);
  switch (action) {
    case undefined: {
      const listId = idOf(data.listInstanceId);
      return listId ? getListPath(listId) : LISTS_ROOT;
    }
    case ListsActions.CreateWorkOrder:
      return workOrderId && (await read("SELECT id FROM WorkOrderInstance WHERE id = ?", workOrderId))
        ? withRow(WORK_ORDER_INSTANCES, "WorkOrderInstance", workOrderId)
        : WORK_ORDER_INSTANCES;
    case ListsActions.CloseWorkOrder:
      return WORK_ORDER_INSTANCES;
    case ListsActions.WorkOrderPost:
      return workOrderId
        ? `${withRow(WORK_ORDER_INSTANCES, "WorkOrderInstance", workOrderId)}/posts`
        : WORK_ORDER_INSTANCES;
    default:
      return LISTS_ROOT;
  }
};

/** Opens the list or work order that a link or a notification is about. */
export const onCommand: CommandHandler = async (command, { navigateTo }) => {
  logGeneral("LISTS_HANDLE_APP_COMMAND", { json: JSON.stringify(command) });
  navigateTo(await getPath(command));
};
