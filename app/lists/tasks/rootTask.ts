import { all, call, type SagaGenerator } from "typed-redux-saga";
import { logLists } from "../../core/logging";
import { listGeneration } from "./background/listGeneration";
import { listsSettingsSaga } from "./background/listsSettingsSaga";

/** What lists do while nobody looks at them. */
export function* listsRoot(): SagaGenerator<void> {
  try {
    yield* all([call(listGeneration), call(listsSettingsSaga)]);
  } catch (error) {
    logLists.error("LIST_TASKS_FAILED", error);
  }
}
