import type { AppCommand, CommandHandler } from "../core/application/AppCommandRouter";
import { toGlobalId } from "../core/globalId";
import { logGeneral } from "../core/logging";
import { dbManager } from "../database";
import { LIST_HISTORY, LIST_INSTANCES, withId, WORK_ORDER_INSTANCES } from "../items/navigation/paths";
import { MODES } from "../listEngine/constants";
import { LISTS_ROOT } from "../router/paths";

export const ListsActions = {
  CreateWorkOrder: "createWorkOrder",
  CloseWorkOrder: "closeWorkOrder",
  WorkOrderPost: "workOrderPost",
} as const;

const idOf = (value: unknown): string | null => (typeof value === "string" && value !== "" ? value : null);

const withRow = (path: string, type: string, id: string): string => withId(path, toGlobalId(type, id));

const read = async (query: string, id: string) => (await dbManager.runReadQuery(query, [id]))[0];

const getListPath = async (id: string): Promise<string> => {
  const list = await read("SELECT completionTime FROM ListInstance WHERE id = ?", id);
  return list && !list.completionTime
    ? `${withRow(LIST_INSTANCES, "ListInstance", id)}?mode=${MODES.ALL}`
    : withRow(`${LIST_HISTORY}/listInstances`, "ListInstance", id);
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
