import { call, type SagaGenerator, select } from "typed-redux-saga";
import { selectAuthedPersonId } from "../../auth/state/personAuth";
import { logGeneral, serialiseError } from "../../core/logging";
import { updates } from "../../platform/updates";

const OTA_FLOW_TAG = "codePushTag";

/**
 * Looks for a newer version of the application. It starts at once while nobody is signed in; otherwise it waits for
 * the next start, since it would take away what somebody is writing.
 */
export function* overTheAirCheck(caller: string): SagaGenerator<void> {
  const mark = logGeneral(OTA_FLOW_TAG, { caller });
  let step = "checkForUpdate";
  try {
    mark("checkForUpdate started");
    const isReady = yield* call(() => updates.fetch());
    mark("checkForUpdate finished");
    if (!isReady || (yield* select(selectAuthedPersonId))) return;
    step = "install";
    mark("install started");
    yield* call(() => updates.startWaiting());
    mark("install finished");
  } catch (error) {
    mark(`${step} failed`, { "%error": JSON.stringify(serialiseError(error)) });
  }
}
