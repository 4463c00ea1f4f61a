import { AppCommandRouter } from "../../core/application/AppCommandRouter";
import { onError } from "../../core/logging";
import { STORAGE_KEY } from "../../core/storageKeys";
import { getState } from "../../core/store/bridge";
import type { State } from "../../core/store/state";
import { keyValue } from "../../platform/keyValue";
import { kiosk } from "../../platform/kiosk";
import { HOME_ROOT, LABELS_ROOT, LISTS_ROOT, SCHEDULE_ROOT } from "../../router/paths";
import { selectIsPersonalOrEmployeeDevice } from "../../state/auth/deviceAuth";
import { hasRoleThatIsUsedForScheduling } from "../../state/auth/personAuth";
import { selectShouldMakeListsHomeTab } from "../../state/settings/selectors";

const getHomeRoute = (state: State): string => {
  if (selectShouldMakeListsHomeTab(state)) return LISTS_ROOT;
  const hasSchedule = selectIsPersonalOrEmployeeDevice(state) && hasRoleThatIsUsedForScheduling(state);
  return hasSchedule ? SCHEDULE_ROOT : HOME_ROOT;
};

/**
 * The first route: that of a link or notification that has started the application; after a change of location, the
 * screen where it was asked for; otherwise the home screen.
 */
export const getStartRoute = async (waitForSync = false): Promise<string> => {
  const asked = await AppCommandRouter.completeStartup();
  if (asked) return asked;
  const last = waitForSync ? await keyValue.get(STORAGE_KEY.NAVIGATION) : null;
  if (last && last !== "/") return last;
  return (await kiosk.isPresent()) ? LABELS_ROOT : getState(getHomeRoute);
};

/** Whether the last run has asked for a sync before the first screen. */
export const readWaitForSync = async (): Promise<boolean> => {
  try {
    return (await keyValue.get(STORAGE_KEY.WAIT_FOR_SYNC_DOWN_AFTER_START_UP)) === "true";
  } catch (error) {
    onError("WAIT_FOR_SYNC_DOWN_NOT_READ", error);
    return false;
  }
};
