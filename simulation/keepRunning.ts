import type { Saga } from "redux-saga";
import { all, call } from "typed-redux-saga";
import { restartable } from "../app/core/async/restartable";
import type { Tasks } from "../app/core/store/moduleTasks";

/** An area's tasks as the application runs them: one that fails begins anew. They end with whoever calls. */
export const keepRunning = (tasks: Tasks): Saga =>
  function* () {
    yield* all(Object.entries(tasks).map(([name, task]) => call(restartable, name, task)));
  };
