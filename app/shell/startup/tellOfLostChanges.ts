import type { Action } from "redux";
import { call, put, take } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { STORAGE_KEY } from "../../core/storageKeys";
import { addToast, removeToast } from "../../core/toaster";
import { t } from "../../core/translator";
import { keyValue } from "../../platform/keyValue";

const { CHANGES_LOST } = STORAGE_KEY;

const isClosed = (action: Action) => removeToast.match(action) && action.payload.toastId === CHANGES_LOST;

/**
 * Says at this start and all that follow that entries may be lost, until somebody closes the message: a tablet may start
 * again before anybody looks.
 */
export function* tellOfLostChanges(isNews: boolean) {
  let isUntold = isNews;
  yield* call(attempt, "LOST_CHANGES_NOT_NOTED", async () => {
    if (isNews) await keyValue.set(CHANGES_LOST, "true");
    else isUntold = (await keyValue.get(CHANGES_LOST)) !== null;
  });
  if (!isUntold) return;
  const content = t(
    "Some of the data on this device could not be read any more. Some of what you entered last may be lost. Please check it.",
  );
  yield* put(addToast({ toastId: CHANGES_LOST, content }));
  yield* take(isClosed);
  yield* call(attempt, "LOST_CHANGES_NOT_FORGOTTEN", () => keyValue.remove(CHANGES_LOST));
}
