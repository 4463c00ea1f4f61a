import { call, type SagaGenerator, select } from "typed-redux-saga";
import { selectAuthedPersonId } from "../../auth/state/personAuth";
import { logGeneral, serialiseError } from "../../core/logging";
import { selectShouldUseCodePush } from "../../settings/state/selectors";
import { updates } from "../../platform/updates";

const OTA_FLOW_TAG = "codePushTag";

/** When a new version takes the place of the running one. */
export const InstallMode = { IMMEDIATE: "IMMEDIATE", ON_NEXT_RESTART: "ON_NEXT_RESTART" } as const;

/**
 * Looks for a newer version of the application and brings it onto the device. Also an immediate one waits for the next
 * start while somebody is signed in, since it would take away what they are writing.
 */
export function* overTheAirCheck(caller: string, installMode: keyof typeof InstallMode): SagaGenerator<void> {
  if (!(yield* select(selectShouldUseCodePush))) return;
  const mark = logGeneral(OTA_FLOW_TAG, { caller });
  let step = "checkForUpdate";
  try {
    mark("checkForUpdate started");
    const isReady = yield* call(() => updates.fetch());
    mark("checkForUpdate finished");
    if (!isReady || installMode !== InstallMode.IMMEDIATE) return;
    if (yield* select(selectAuthedPersonId)) return;
    step = "install";
    mark("install started");
    yield* call(() => updates.startWaiting());
    mark("install finished");
  } catch (error) {
    mark(`${step} failed`, { "%error": JSON.stringify(serialiseError(error)) });
  }
}
