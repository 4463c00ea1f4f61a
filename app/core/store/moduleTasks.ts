import type { Store, UnknownAction } from "redux";
import { buffers, channel, multicastChannel, runSaga, type Saga, type Task } from "redux-saga";
import { actionChannel, call, put, race, type SagaGenerator, take } from "typed-redux-saga";
import { restartable } from "../async/restartable";
import { onError } from "../logging";

/** What runs beside the screens, by the names that the log has for it. */
export type Tasks = Readonly<Record<string, Saga>>;

interface RunningTask {
  readonly hear: (action: UnknownAction) => void;
  readonly end: () => void;
}

/** Starts a task. Actions that are dispatched while it doesn't run wait for it. */
const start = (store: Store, name: string, saga: Saga): RunningTask => {
  const waiting = channel(buffers.expanding<UnknownAction>());
  const heard = multicastChannel<UnknownAction>();
  function* listen(): SagaGenerator<never> {
    for (;;) yield* put(heard, yield* take(waiting));
  }
  function* run(): SagaGenerator<void> {
    // Stops listening when the task ends in any way, so that no action is taken that the task wouldn't get.
    yield* race({ end: call(saga), listening: call(listen) });
  }
  function* keepRunning(): SagaGenerator<void> {
    yield* restartable(name, run);
    waiting.close();
  }
  const onDetachedError = (error: Error) => onError("DETACHED_TASK_FAILED", error, { startedBy: name });
  const task: Task = runSaga({ ...store, channel: heard, onError: onDetachedError }, keepRunning);
  return { hear: (action) => waiting.put(action), end: () => task.cancel() };
};

/**
 * Runs them side by side: one that fails begins anew, and the others go on. They hear all that is dispatched from now on,
 * also when their code comes later.
 */
export function* runModuleTasks(
  store: Store,
  name: string,
  tasks: Tasks | (() => Promise<Tasks>),
): SagaGenerator<void> {
  const actions = yield* actionChannel<UnknownAction>("*", buffers.expanding());
  const running: RunningTask[] = [];
  try {
    const loaded = typeof tasks === "function" ? yield* restartable(name, () => call(tasks)) : tasks;
    for (const [task, saga] of Object.entries(loaded)) running.push(start(store, task, saga));
    for (;;) {
      const action = yield* take(actions);
      for (const { hear } of running) hear(action);
    }
  } finally {
    for (const { end } of running) end();
    actions.close();
  }
}
