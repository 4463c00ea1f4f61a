import type { Task } from "redux-saga";
import { all, cancel, fork, put, type SagaGenerator, select, take } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { logDeviceManager } from "../../core/logging";
import type { State } from "../../core/store/state";
import { getErrorMessage } from "../../core/text/errorMessage";
import { newUuid } from "../../core/uuid";
import { initialSyncDone } from "../../state/syncInfo";
import type { ErrorCode } from "../errors/ErrorCode";
import type { InterfaceKey } from "../interfaceTypes";
import {
  init as initAction,
  initFailed,
  initFinished,
  initInterfaceFailed,
  initInterfaceFinished,
  initInterfaceStarted,
  initStarted,
  isGettingReady,
} from "../state/deviceManager";
import { allInterfaces } from "../state/devices";
import { type Status, STATUS } from "./constants";
import type { DeviceInterface, InterfaceHooks } from "./interfaces";
import { getTargetInterfaces } from "./targets";

function* initInterface(key: InterfaceKey, hooks: InterfaceHooks): SagaGenerator<void> {
  yield* put(initInterfaceStarted(key));
  logDeviceManager(`${key} init started`);
  const { err } = yield* effectResult(hooks.init);
  if (err) {
    logDeviceManager.error(`${key} init failed`, err);
    const { code } = err as ErrorCode;
    const message = getErrorMessage(err);
    yield* put(initInterfaceFailed(key, { requestGroupId: newUuid(), message, code }));
  } else {
    logDeviceManager(`${key} init finished`);
    yield* put(initInterfaceFinished(key));
  }
}

/** Runs an interface's listener. A failure doesn't end those of the others. */
function* listenTo(key: InterfaceKey, { listen }: DeviceInterface): SagaGenerator<void> {
  const { err } = listen ? yield* effectResult(listen) : {};
  if (err) logDeviceManager.error(`${key} listener failed`, err);
}

/** Initialises the interfaces that aren't ready yet, and then runs their listeners. Ends only when it is cancelled. */
function* init(desired?: readonly InterfaceKey[]): SagaGenerator<void> {
  yield* put(initStarted());
  try {
    const records = yield* select(allInterfaces);
    const missing = (yield* getTargetInterfaces(desired)).filter(([key]) => !records[key]?.initialized);
    yield* all(missing.map(([key, { hooks }]) => initInterface(key, hooks)));
    yield* put(initFinished());
  } catch (error) {
    yield* put(initFailed(error));
  }
  const targets = yield* getTargetInterfaces();
  yield* all(targets.map(([key, entry]) => listenTo(key, entry)));
}

const selectStatus = ({ deviceManager }: State): Status => deviceManager.status;

/** Initialises the interfaces on request, with only one set of listeners at a time. */
export function* initSaga(): SagaGenerator<never> {
  let running: Task = yield* fork(init);
  for (;;) {
    const action = yield* take([initAction, initialSyncDone]);
    // The location's data has arrived: interfaces that failed before get another chance.
    const isWanted = initAction.match(action) || (yield* select(selectStatus)) !== STATUS.INITIALIZING;
    if (!isWanted) continue;
    yield* cancel(running);
    running = yield* fork(init, initAction.match(action) ? action.payload : undefined);
  }
}

/** Waits until it is known which interfaces can be used. */
export function* waitForDeviceManagerInitComplete(): SagaGenerator<void> {
  while (isGettingReady(yield* select(selectStatus))) yield* take([initFinished, initFailed]);
}
