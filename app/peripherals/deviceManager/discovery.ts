/*
 * Searches for devices and records what is found in the store. A request is split into one task
 * for each usable interface, and `runTasks` returns when the request is over;
 * `processDiscoveryTask` does the work of one task, reading the interface's channel event by event
 * until the end. The statuses in the store tie the two together: a task reads them so as not to
 * search an interface twice, and a request reads them to learn whether other searches are still
 * going.
 */
import { put, type SagaGenerator, select, takeEvery, takeLatest, takeMaybe } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { logDeviceManager } from "../../core/logging";
import { newUuid } from "../../core/uuid";
import { DEFAULT_INTERFACE_ORDER, type InterfaceKey } from "../interfaceTypes";
import {
  discoveryFinished,
  type DiscoveryRequest,
  discoveryStarted,
  interfaceDiscoveryFinished,
  interfaceDiscoveryStarted,
  interfaceUnavailable,
  refreshDevices,
  startDiscovery as startDiscoveryAction,
} from "../state/deviceManager";
import {
  allInProgressTasks,
  allInterfaces,
  interfaceByStatus,
  interfaceExcludingStatus,
  interfaceStatus,
  isDiscoveringStatus,
} from "../state/devices";
import { addDevice } from "./addDevice";
import { DEFAULT_DISCOVERY_TIMEOUT, STATUS, TASK_TYPES } from "./constants";
import type { DiscoveryEvent } from "./discoveryEvents";
import { getInterface } from "./interfaces";
import { runTasks } from "./runTasks";
import type { DiscoveryTask } from "./tasks";

/** Handles one event of a search. Gives whether the search goes on. */
function* handleEvent(event: DiscoveryEvent, key: InterfaceKey): SagaGenerator<boolean> {
  if (event.type === "DEVICE_DISCOVERED") yield* addDevice(event.payload, [key]);
  else if (event.type === "DISCOVERY_STARTED") {
    logDeviceManager(`${key} discovery started`);
    yield* put(interfaceDiscoveryStarted(key));
  } else {
    // Reached by the interface's own end event and also by the end of a closed channel, so both
    // reset the status in the same way.
    logDeviceManager(`${key} discovery finished`);
    yield* put(interfaceDiscoveryFinished(key));
    return false;
  }
  return true;
}

/** Runs the search on one interface, until it ends. Never fails. */
export function* processDiscoveryTask({ id, data }: DiscoveryTask): SagaGenerator<void> {
  const { interfaceKey: key, timeout, config = {} } = data;
  const hooks = getInterface(key)?.hooks;
  const status = yield* select(interfaceStatus, key);
  // This task is in progress itself, so it is left out by its id. Tasks are checked as well as the
  // status, since another task may have begun without its search having reported its start.
  const isSearching = (yield* select(allInProgressTasks)).some(
    (other) => other.type === TASK_TYPES.DISCOVERY && other.data.interfaceKey === key && other.id !== id,
  );
  if (!hooks || status === STATUS.UNAVAILABLE || isSearching || isDiscoveringStatus(status)) return;
  const { err, res: events } = yield* effectResult(() => hooks.startDiscovery(timeout, config));
  if (!events) {
    logDeviceManager.error(`${key} discovery error`, err);
    return;
  }
  try {
    // `takeMaybe` also gives the end of a channel that was closed: for the interface its search is over then.
    while (yield* handleEvent(yield* takeMaybe(events), key));
  } catch (error) {
    logDeviceManager.error("discovery error", error);
    // The loop broke off before an end event, and without this the interface would still count as
    // searching and refuse later tasks.
    yield* put(interfaceDiscoveryFinished(key));
  } finally {
    // Runs after a cancellation too, so a task that is stopped from outside doesn't leave its
    // channel open.
    events.close();
  }
}

/** Looks for devices. Returns when the search is over. */
export function* startDiscovery({
  interfaces,
  timeout = DEFAULT_DISCOVERY_TIMEOUT,
  useExisting = true,
  config,
}: DiscoveryRequest): SagaGenerator<void> {
  yield* put(discoveryStarted());
  const unavailable = yield* select(interfaceByStatus, STATUS.UNAVAILABLE);
  // Notices are given only if none of the wanted interfaces can be used. An empty list passes this
  // test as well and simply finishes; without a list the search goes on below.
  if (interfaces?.every((key) => unavailable.includes(key))) {
    for (const key of interfaces) yield* put(interfaceUnavailable(key));
    yield* put(discoveryFinished());
    return;
  }
  const available = yield* select(interfaceExcludingStatus, STATUS.UNAVAILABLE);
  const targets = available.filter((key) => (interfaces ?? DEFAULT_INTERFACE_ORDER).includes(key));
  // With 20 000 ms and three targets each gets 6667. Without targets the division gives Infinity,
  // which no request then uses.
  const share = Math.round(timeout / targets.length);
  const requests = targets.map(
    (interfaceKey) =>
      ({ type: TASK_TYPES.DISCOVERY, data: { interfaceKey, timeout: share, config } }) as const,
  );
  yield* runTasks(requests, { tags: { discovery: newUuid() }, useExisting });
  // While another search is running, its end is reported as the end of all.
  const records = Object.values(yield* select(allInterfaces));
  if (!records.some(({ status }) => isDiscoveringStatus(status))) yield* put(discoveryFinished());
}

function* handleStartDiscovery({ payload }: { readonly payload: DiscoveryRequest }): SagaGenerator<void> {
  yield* startDiscovery(payload);
}

export function* discoverSaga(): SagaGenerator<void> {
  // Each request runs to its end beside the others, whereas a new refresh cancels the one before
  // it.
  yield* takeEvery(startDiscoveryAction, handleStartDiscovery);
  yield* takeLatest(refreshDevices, handleStartDiscovery);
}
