import type { Action } from "redux";
import { buffers } from "redux-saga";
import { actionChannel, put, type SagaGenerator, select, take } from "typed-redux-saga";
import type { Outcome } from "../../core/async/effectResult";
import { isDeepEqual } from "../../core/records/isDeepEqual";
import { newUuid } from "../../core/uuid";
import { ErrorCode } from "../errors/ErrorCode";
import { CoreErrors } from "../errors/groups";
import { addTask, clearTasks, processTaskQueue, taskCompleted } from "../state/deviceManager";
import { allInProgressTasks, allTasks } from "../state/devices";
import { TASK_PRIORITY } from "./constants";
import type { DeviceManagerTask, DiscoveryTask, SendTask } from "./tasks";

/** What a task is to do. */
type TaskRequest = Pick<DiscoveryTask, "type" | "data"> | Pick<SendTask, "type" | "data">;

interface TaskOptions extends Partial<Pick<DeviceManagerTask, "tags" | "priority">> {
  /** Waits for an equal task that is still in the queue, in place of adding this one. */
  readonly useExisting?: boolean;
}

/** The task was dropped because somebody has emptied the queue. It must not be tried in another way. */
export class DroppedError extends ErrorCode {
  constructor() {
    super(CoreErrors.CODES.REQUEST_FAILED);
  }
}

/** Adds a task to the queue. Gives the id of the task. */
function* enqueueTask(
  request: TaskRequest,
  { tags = {}, priority = TASK_PRIORITY.DEFAULT, useExisting = false }: TaskOptions = {},
): SagaGenerator<string> {
  const { type, data } = request;
  const waiting = useExisting ? yield* select(allTasks) : [];
  const existing = waiting.find((task) => task.type === type && isDeepEqual(task.data, data));
  if (existing) return existing.id;
  const id = newUuid();
  yield* put(addTask({ id, tags, priority, ...request }));
  yield* put(processTaskQueue());
  return id;
}

/** Queues the tasks and gives how each of them ended, in the same order. */
export function* runTasks(
  requests: readonly TaskRequest[],
  options?: TaskOptions,
): SagaGenerator<readonly Outcome[]> {
  // The channel is open before the first task can run, so that no end is missed.
  const ends = yield* actionChannel([taskCompleted, clearTasks], buffers.expanding<Action>());
  try {
    const ids: string[] = [];
    for (const request of requests) ids.push(yield* enqueueTask(request, options));
    const outcomes = new Map<string, Outcome>();
    while (ids.some((id) => !outcomes.has(id))) {
      const end = yield* take(ends);
      if (taskCompleted.match(end)) outcomes.set(end.payload.taskId, end.payload.data ?? {});
      else {
        const left = [...(yield* select(allTasks)), ...(yield* select(allInProgressTasks))];
        const isLeft = (id: string) => outcomes.has(id) || left.some((task) => task.id === id);
        for (const id of ids) if (!isLeft(id)) outcomes.set(id, { err: new DroppedError() });
      }
    }
    return ids.map((id) => outcomes.get(id) ?? {});
  } finally {
    ends.close();
  }
}
