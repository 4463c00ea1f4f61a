/*
 * Turns incoming links into application commands. Links that arrive while the application runs
 * come through a channel over `links`; the link of the launch is followed by a forked task, unless
 * this start comes after a reset. Both ways end in `follow` and go through `attempt` under the
 * same error name.
 */
import { eventChannel } from "redux-saga";
import { call, fork, type SagaGenerator, takeEvery } from "typed-redux-saga";
import { AppCommandRouter } from "../../core/application/AppCommandRouter";
import { decodeCommand } from "../../core/application/decodeCommand";
import { takeLaunchUrl } from "../../core/application/launchUrl";
import { attempt } from "../../core/async/attempt";
import { logGeneral } from "../../core/logging";
import { STORAGE_KEY } from "../../core/storageKeys";
import { keyValue } from "../../platform/keyValue";
import { links } from "../../platform/links";

/** Whether this is the first run after all data were deleted. Only true the first time it is called. */
const checkForRestart = async (): Promise<boolean> => {
  try {
    const hasReset = (await keyValue.get(STORAGE_KEY.APP_HAS_RESET)) !== null;
    if (hasReset) await keyValue.remove(STORAGE_KEY.APP_HAS_RESET);
    return hasReset;
  } catch {
    return false;
  }
};

const follow = async (url: string): Promise<void> => {
  const command = decodeCommand(url);
  if (command) await AppCommandRouter.executeCommandAfterStartup(command);
  else logGeneral("DEEP_LINK_REFUSED");
};

const followLaunchUrl = async (): Promise<void> => {
  // Both are started whatever the other gives, so the reset mark is also removed at a start
  // without a link. Otherwise it would suppress the link of a later launch.
  const [isRestart, url] = await Promise.all([checkForRestart(), takeLaunchUrl()]);
  if (url && !isRestart) await follow(url);
};

const DEEP_LINK_ERROR = "DeepLinkHandlingError";

/** Opens links, also the one that has started the application. */
export function* deepLinkWatcher(): SagaGenerator<void> {
  const opened = eventChannel<string>((emit) => links.subscribe(emit));
  yield* takeEvery(opened, function* (url: string) {
    yield* call(attempt, DEEP_LINK_ERROR, () => follow(url));
  });
  yield* fork(attempt, DEEP_LINK_ERROR, followLaunchUrl);
}
