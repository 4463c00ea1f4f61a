import { call, put, race, type SagaGenerator, select, spawn, take, takeLeading } from "typed-redux-saga";
import { effectResult, type Outcome } from "../../core/async/effectResult";
import { pause } from "../../core/async/pause";
import { within } from "../../core/async/within";
import { selectDeviceManagerConcurrentFlag } from "../../state/settings/selectors";
import { ErrorCode } from "../errors/ErrorCode";
import { CoreErrors } from "../errors/groups";
import { INTERFACE_TYPES } from "../interfaceTypes";
import {
  addTask,
  interfaceDiscoveryFinished,
  processTaskQueue,
  processTasks,
  taskCompleted,
} from "../state/deviceManager";
import { allInProgressTasks, allTasks } from "../state/devices";
import { PROCESS_TASK_QUEUE_LOOP_DELAY, TASK_TIMEOUT, TASK_TYPES } from "./constants";
import { processDiscoveryTask } from "./discovery";
import { needsReceipt } from "./messages";
import { processSendTask } from "./sendTask";
import type { DeviceManagerTask, DiscoveryTask, SendTask } from "./tasks";

const usesBluetooth = ({ data }: DeviceManagerTask): boolean =>
  data.interfaceKey === INTERFACE_TYPES.BT || data.interfaceKey === INTERFACE_TYPES.BLE;

/**
 * Whether a send can start. Each device gets one at a time, and Bluetooth can't send during a search, unless
 * `concurrentFlag` is set.
 */
export const canRunSendTask = (
  running: readonly DeviceManagerTask[],
  task: SendTask,
  concurrentFlag: boolean,
): boolean => {
  const isBusy = running.some(
    ({ type, data }) => type === TASK_TYPES.SEND && data.deviceId === task.data.deviceId,
  );
  const needsQuietRadio = usesBluetooth(task) && !concurrentFlag;
  const isSearching = running.some((other) => other.type === TASK_TYPES.DISCOVERY && usesBluetooth(other));
  return !isBusy && !(needsQuietRadio && isSearching);
};

export const canRunDiscoveryTask = (
  running: readonly DeviceManagerTask[],
  { data }: DiscoveryTask,
): boolean => data.interfaceKey === INTERFACE_TYPES.USB || !running.some(usesBluetooth);

function* findNext(): SagaGenerator<DeviceManagerTask | undefined> {
  const running = yield* select(allInProgressTasks);
  const concurrentFlag = yield* select(selectDeviceManagerConcurrentFlag);
  return (yield* select(allTasks)).find((task) =>
    task.type === TASK_TYPES.SEND
      ? canRunSendTask(running, task, concurrentFlag)
      : canRunDiscoveryTask(running, task),
  );
}

function* runInTime(task: DeviceManagerTask): SagaGenerator<Outcome | undefined> {
  let isOnItsWay = false;
  const onDelivery = () => (isOnItsWay = true);
  const step = () =>
    task.type === TASK_TYPES.SEND ? processSendTask(task, onDelivery) : processDiscoveryTask(task);
  const outcome = yield* within(TASK_TIMEOUT, () => effectResult<unknown>(step));
  if (task.type === TASK_TYPES.SEND) {
    const { NOT_CONFIRMED, REQUEST_TIMED_OUT } = CoreErrors.CODES;
    const mayHaveArrived = isOnItsWay && task.data.messages.some(needsReceipt);
    return outcome ?? { err: new ErrorCode(mayHaveArrived ? NOT_CONFIRMED : REQUEST_TIMED_OUT) };
  }
  if (!outcome) yield* put(interfaceDiscoveryFinished(task.data.interfaceKey));
  return undefined;
}

function* processQueueTask(task: DeviceManagerTask): SagaGenerator<void> {
  yield* put(taskCompleted(task.id, yield* runInTime(task)));
}

/**
 * Starts all tasks that can start, in the order of the queue. A task that has to wait doesn't hold up those behind it.
 */
function* processQueue(): SagaGenerator<void> {
  while ((yield* select(allTasks)).length > 0) {
    const task = yield* findNext();
    if (task) {
      yield* put(processTasks([task.id]));
      yield* spawn(processQueueTask, task);
    } else
      yield* race({
        change: take([taskCompleted, addTask]),
        pause: call(pause, PROCESS_TASK_QUEUE_LOOP_DELAY),
      });
  }
}

export function* taskQueueSaga(): SagaGenerator<void> {
  yield* takeLeading(processTaskQueue, processQueue);
  // Runs tasks that have been waiting since the device manager failed.
  yield* put(processTaskQueue());
}
