import { call, type SagaGenerator, take } from "typed-redux-saga";
import { afterFirstScreen } from "../../core/async/firstScreen";
import { logLists } from "../../core/logging";
import { initialSyncDone } from "../../state/syncInfo";

/** What lists do while nobody looks at them. It needs the location's data, and no first screen needs it. */
export function* listsBackground(): SagaGenerator<void> {
  yield* take(initialSyncDone);
  yield* call(afterFirstScreen);
  try {
    const { listTasks } = yield* call(() => import("./background"));
    yield* call(listTasks);
  } catch (error) {
    logLists.error("LIST_TASKS_FAILED", error);
  }
}
