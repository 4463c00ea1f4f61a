import { all, call, type SagaGenerator } from "typed-redux-saga";
import { serverChanges } from "../startup/serverChanges";
import { checkAppVersion } from "./checkAppVersion";
import { tarvoInit } from "./tarvoInit";

export function* shellRoot(): SagaGenerator<void> {
  yield* all([call(serverChanges), call(checkAppVersion), call(tarvoInit)]);
}
