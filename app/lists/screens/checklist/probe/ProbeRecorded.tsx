/*
 * Covers the screen with the last recorded value and takes it away again. Where the probe has to
 * leave the food first, the probe's state in the store decides how long the summary shows.
 * Elsewhere a single timer, held in a ref, clears the recorded item's id. The same dismissal runs
 * on unmount, and it leaves the list if that is complete. In a read-only list the item uuid is
 * cleared as well, once neither a summary nor a running record is left.
 */
import { useEffect, useEffectEvent, useRef } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { bySize } from "../../../../bluetooth/components/bySize";
import { Temperature } from "../../../../bluetooth/components/Temperature";
import { PREFERENCES_KEY_PATH } from "../../../../bluetooth/probes/constants";
import { selectIsChangeRequired } from "../../../../bluetooth/state/probeRules";
import {
  getPreferenceSelectorForKeypath,
  isCurrentProbeConnected,
  selectIsTemperatureRecordInProgress,
  selectJCurve,
  selectLastRecordedTemp,
} from "../../../../bluetooth/state/probeSelectors";
import { IconButton, Text, typography, useStylesheet } from "../../../../components";
import type { State } from "../../../../core/store/state";
import { t } from "../../../../core/translator";
import {
  getProbeRecordedBGColor,
  getProbeRecordedStatusDisplay,
  getProbeRecordedTextColor,
} from "../../../../items/components/measurement/probeRecordedStatus";
import type { ItemResultRecord } from "../../../../items/components/records/itemResultRecord";
import { updateItemUuid, updateRecordedItemId } from "../../../../items/state/lists";
import { getTexts } from "../../../../listEngine/kit/texts";
import { isTemperatureUnit } from "../../../../listEngine/measurement";
import { clock, type TimerHandle } from "../../../../platform/clock";

const selectDisplayTime = getPreferenceSelectorForKeypath(PREFERENCES_KEY_PATH.NOTIFICATION_DISPLAY_TIME);

interface Props {
  /** The item that was recorded last. */
  readonly item: ItemResultRecord | null | undefined;
  readonly listIsComplete: boolean;
  /** The list takes no more answers, for example because another device has submitted it. */
  readonly listIsReadOnly: boolean;
  readonly onLeaveList: () => void;
}

/** Covers the view with what was recorded, until the probe has left the food or some seconds have passed. */
export const ProbeRecorded = ({ item, listIsComplete, listIsReadOnly, onLeaveList }: Props) => {
  const dispatch = useDispatch();
  const sizes = useStylesheet(SIZES);
  const displayTime = useSelector(selectDisplayTime);
  // A lost probe doesn't count as in the food: this view would hide from people that it is gone.
  const isProbeInFood = useSelector(
    (state: State) =>
      isCurrentProbeConnected(state) &&
      selectLastRecordedTemp(state) !== null &&
      selectJCurve(state) === null,
  );
  const unit = item?.itemTemplate?.unit;
  // Waits for the probe to leave the food, except for oil, or where readings need not settle.
  const isChangeRequired = useSelector(selectIsChangeRequired) && isTemperatureUnit(unit);

  const timer = useRef<TimerHandle>(undefined);
  // An effect event, so that the timer and the unmount see the latest props rather than those of
  // the render that set them up. The ref has to be emptied here: the timer is set with ??=, and a
  // stale handle would keep the next item from getting one.
  const dismiss = useEffectEvent(() => {
    clock.clearTimeout(timer.current);
    timer.current = undefined;
    dispatch(updateRecordedItemId(null));
    if (listIsComplete && item) onLeaveList();
  });
  const itemId = item?.id;
  useEffect(() => {
    if (itemId === undefined || isChangeRequired) return;
    // A wait that is already running is kept, so a changed display time doesn't prolong it. The
    // preference counts seconds: 5 would give 5000 ms.
    timer.current ??= clock.setTimeout(() => dismiss(), displayTime * 1000);
  }, [itemId, isChangeRequired, displayTime]);
  // Unmounting counts as a dismissal: it stops the timer, and a complete list is still left if the
  // view goes before the time is up.
  useEffect(() => () => dismiss(), []);

  // A display time of 0 turns the summary off. Where no change is required, the probe's state
  // plays no part here.
  const isShown = Boolean(item) && displayTime !== 0 && (!isChangeRequired || isProbeInFood);
  const isRecordInProgress = useSelector(selectIsTemperatureRecordInProgress);
  // The store's item uuid stays until the summary has gone and no record is running, so a value
  // that is being taken when the list closes isn't cut off.
  const isOver = listIsReadOnly && !isShown && !isRecordInProgress;
  useEffect(() => {
    if (isOver) dispatch(updateItemUuid(null));
  }, [isOver, dispatch]);

  // Has to stay below all hooks, which must run in the same order on every render. The check of
  // the item also narrows its type for the lines below.
  if (!item || !isShown) return null;
  const flags = item.itemResultHasItemFlags;
  const color = getProbeRecordedTextColor(flags);
  return (
    <View role="alert" style={[styles.cover, { backgroundColor: getProbeRecordedBGColor(flags) }]}>
      <IconButton
        iconName="close"
        color={color}
        accessibilityLabel={t("Close")}
        onPress={() => dispatch(updateRecordedItemId(null))}
        style={styles.close}
      />
      <View style={styles.middle}>
        <Text style={[sizes.text, styles.text, { color }]}>
          {getTexts(item.itemTemplate?.text, item.itemTemplate?.localizedTexts).primary}
        </Text>
        <Temperature temperature={item.resultDouble} unit={unit} color={color} />
        <Text style={[sizes.status, styles.text, { color }]}>{getProbeRecordedStatusDisplay(flags)}</Text>
      </View>
      <Text style={[sizes.text, styles.text, { color }]}>({t("remove probe")})</Text>
    </View>
  );
};

const SIZES = bySize({
  small: { text: typography.subtitle1, status: typography.h4 },
  medium: { text: typography.h6, status: typography.h3 },
  large: { text: typography.h5, status: typography.h1 },
});

const styles = StyleSheet.create({
  cover: { position: "absolute", inset: 0, padding: 16, paddingBottom: 32 },
  close: { alignSelf: "flex-start" },
  middle: { flex: 1, justifyContent: "center" },
  text: { textAlign: "center" },
});
