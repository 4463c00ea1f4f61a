import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { isFlagEnabled } from "../../core/application/devFlags";
import { pause } from "../../core/async/pause";
import { logError, logGeneral } from "../../core/logging";
import { getErrorMessage } from "../../core/text/errorMessage";
import { TOAST_ID, addToast } from "../../core/toaster";
import { type AppVersionData, getAppVersionData } from "../../device/versions/appVersionData";
import { isNotInstalledFromAppStore } from "../../device/versions/installation";
import { selectShowInAppNotifications } from "../../state/settings/selectors";
import { waitForConnection } from "../../sync/tasks/waitForConnection";

const noteOutdated = ({ installedVersion, latestVersion }: AppVersionData): void =>
  void logGeneral("App out of date", {
    "%error": "Users app is out of date",
    appStoreVersion: latestVersion,
    localVersion: installedVersion,
  });

function* compareWithNewest(): SagaGenerator<void> {
  yield* waitForConnection();
  const versions = yield* call(getAppVersionData);
  if (!versions.isLatestVersion) noteOutdated(versions);
}

function* displayToast(): SagaGenerator<void> {
  const versions = yield* call(getAppVersionData);
  if (versions.isRecentVersion) return;
  noteOutdated(versions);
  yield* put(addToast(TOAST_ID.NEW_VERSION_TOAST));
}

/** Milliseconds. The first screens come before this check. */
const AFTER_THE_START = 10_000;

/** Tells people of a newer version in the app store. Other builds only log it. */
export function* checkAppVersion(): SagaGenerator<void> {
  if (isFlagEnabled("DISABLE_APP_UPDATE_CHECK")) return;
  yield* call(pause, AFTER_THE_START);
  try {
    if (yield* call(isNotInstalledFromAppStore)) yield* compareWithNewest();
    else if (yield* select(selectShowInAppNotifications)) yield* displayToast();
  } catch (error) {
    logError(`ERROR GETTING LATEST APP VERSION: ${getErrorMessage(error)}`);
  }
}
