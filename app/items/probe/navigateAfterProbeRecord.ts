import {
  NAVIGATION_TYPES,
  type NavigationType,
  PREFERENCES_KEY_PATH,
} from "../../bluetooth/probes/constants";
import { getPreferenceSelectorForKeypath, nextItemSelector } from "../../bluetooth/state/probeSelectors";
import { getScreenPortal } from "../../components/portal/PromisePortal";
import { pause } from "../../core/async/pause";
import { dispatchAction, getState } from "../../core/store/bridge";
import { checkHasPendingCorrectiveAction } from "../../listEngine/items";
import {
  getAllowedMeasurementControl,
  isTemperatureUnit,
  MEASUREMENT_CONTROL,
  PROBE_MEASUREMENT_UNIT_TYPES,
} from "../../listEngine/measurement";
import { selectRouteLocation } from "../../router";
import type { NumberPadItem } from "../components/numberPad/numberPadItem";
import { NumberPadWrapper } from "../components/numberPad/NumberPadWrapper";
import { getListInstanceIdFromPath } from "../navigation/paths";
import { selectItemUuid, updateItemUuid, updateRecordedItemId, updateSelectedResultId } from "../state/lists";

const selectDisplayTime = getPreferenceSelectorForKeypath(PREFERENCES_KEY_PATH.NOTIFICATION_DISPLAY_TIME);

/** After a probe has measured an item, leads on to the next one, for the probe or by hand, or back to the list. */
export async function navigateAfterProbeRecord(
  recordedItem: NumberPadItem,
  resultDouble: number,
  navigationType: NavigationType = NAVIGATION_TYPES.NEXT,
): Promise<void> {
  const showRecorded = async () => pause((await getState(selectDisplayTime)) * 1000);
  // Waits until the view is drawn again and has stored the next item, since the answer may have shown or hidden some.
  await Promise.resolve();
  const next = await getState(nextItemSelector);
  const isLast =
    !next ||
    navigationType === NAVIGATION_TYPES.BACK ||
    checkHasPendingCorrectiveAction({ ...recordedItem, resultDouble } as NumberPadItem) ||
    checkHasPendingCorrectiveAction(next) ||
    getAllowedMeasurementControl(next)[0] === MEASUREMENT_CONTROL.SENSOR;
  if (isLast) {
    await showRecorded();
    // Somebody who has gone on meanwhile may be typing a number.
    if ((await getState(selectItemUuid)) !== recordedItem.id) return;
    for (const clear of [updateItemUuid, updateSelectedResultId, updateRecordedItemId])
      await dispatchAction(clear(null));
    return;
  }
  const { itemTemplate } = next;
  if (!itemTemplate || PROBE_MEASUREMENT_UNIT_TYPES.includes(itemTemplate.unit ?? "")) {
    await dispatchAction(updateItemUuid(next.id));
    await dispatchAction(updateSelectedResultId(next.id));
    if (isTemperatureUnit(recordedItem.itemTemplate?.unit)) return;
    await showRecorded();
    await dispatchAction(updateRecordedItemId(null));
    return;
  }
  await dispatchAction(updateItemUuid(null));
  await dispatchAction(updateSelectedResultId(next.id));
  const { pathname } = await getState(selectRouteLocation);
  getScreenPortal().showPortal(NumberPadWrapper, {
    itemResults: [next],
    listInstanceId: getListInstanceIdFromPath(pathname) ?? "",
  });
}
