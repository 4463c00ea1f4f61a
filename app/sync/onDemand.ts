import { buffers } from "redux-saga";
import { actionChannel, call, flush, fork, put, type SagaGenerator } from "typed-redux-saga";
import { afterFirstScreen } from "../core/async/firstScreen";
import { syncManual } from "../state/syncInfo";
import type { initialSync as download } from "./initialSync";

// Sending and receiving is much code, and a start from the device's own data needs none of it for its first screen.

/** All synchronisation that runs while a connected location is shown. */
export function* syncRoot(): SagaGenerator<void> {
  const requests = yield* actionChannel(syncManual, buffers.sliding<ReturnType<typeof syncManual>>(1));
  yield* call(afterFirstScreen);
  const tasks = yield* call(() => import("./tasks/rootTask"));
  yield* fork(tasks.syncRoot);
  // What somebody asked for meanwhile.
  for (const request of yield* flush(requests)) yield* put(request);
  requests.close();
}

export function* initialSync(...asked: Parameters<typeof download>): SagaGenerator<void> {
  const code = yield* call(() => import("./initialSync"));
  yield* call(code.initialSync, ...asked);
}
