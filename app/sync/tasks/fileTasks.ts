import { all, call, type SagaGenerator } from "typed-redux-saga";
import { fileDownloadSaga } from "./fileDownloadTask";
import { fileUploadSaga } from "./fileUploadTask";

/** Files go both ways, also while the system runs the application without a screen. */
export function* filesRoot(): SagaGenerator<void> {
  yield* all([call(fileDownloadSaga), call(fileUploadSaga)]);
}
