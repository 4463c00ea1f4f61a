import { useEffect } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useDispatch, useSelector, useStore } from "react-redux";
import { useFragment, useRelayEnvironment } from "react-relay";
import { bySize, useIsLow } from "../../../../bluetooth/components/bySize";
import { ProbeMeasurement } from "../../../../bluetooth/components/ProbeMeasurement";
import { probeManagerModules } from "../../../../bluetooth/modules";
import {
  recordProbeTemperature,
  setNextItem,
  setPreviousItem,
  updateCurrentItem,
} from "../../../../bluetooth/state/probeActions";
import { selectIsRecordingAllowed } from "../../../../bluetooth/state/probeRules";
import { currentTempSelector } from "../../../../bluetooth/state/probeSelectors";
import { Text, typography, useAppTheme, useStylesheet } from "../../../../components";
import { BottomActionButton } from "../../../../components/BottomActionButton";
import { StoreModules } from "../../../../components/StoreModules";
import type { State } from "../../../../core/store/state";
import { t } from "../../../../core/translator";
import {
  itemResultFragment,
  type ItemResultKey,
  readItemResults,
} from "../../../../items/components/records/itemResultRecord";
import type { GoToListInstance } from "../../../../items/navigation/openList";
import { getListInstanceIdFromPath } from "../../../../items/navigation/paths";
import { probeRecorderModule } from "../../../../items/probe/recorder";
import { selectItemUuid, selectRecordedItemId, updateItemUuid } from "../../../../items/state/lists";
import { getCounts } from "../../../../listEngine/counts/getCounts";
import { isSettled } from "../../../../listEngine/items";
import { getTexts } from "../../../../listEngine/kit/texts";
import { getMeasurementItemSlidingWindow, MEASUREMENT_CONTROL } from "../../../../listEngine/measurement";
import { useHistory } from "../../../../router";
import { selectIsDeviceAdmin } from "../../../../state/auth/personAuth";
import { PreviousNextButtons } from "./PreviousNextButtons";
import { ProbeHeader } from "./ProbeHeader";
import { ProbeRecorded } from "./ProbeRecorded";
import { useBluetoothHint } from "./useBluetoothHint";
import { useProbeMeasurementAudit } from "./useProbeMeasurementAudit";

const MODULES = [...probeManagerModules, probeRecorderModule];

interface Props {
  readonly items: readonly (ItemResultKey & { readonly id: string })[];
  readonly listInstanceId: string;
  /** Tells lists of the same template apart, such as by the food that is being cooled. */
  readonly instanceTitle?: string | null;
  /** When the list was completed. */
  readonly completionTimestamp?: number | null;
  readonly viewOnlyMode: boolean;
  readonly onUserPressedNumberPadButton: (itemResultId: string, isOpenedFromButton: boolean) => void;
  readonly goToListInstance: GoToListInstance;
}

/** Shown in place of the list while a probe measures one item after the other. */
const ProbeMeasurementContainer = (props: Props) => (
  <StoreModules modules={MODULES}>
    <ProbeMode {...props} />
  </StoreModules>
);
export default ProbeMeasurementContainer;

const ProbeMode = ({
  items,
  listInstanceId,
  instanceTitle,
  completionTimestamp,
  viewOnlyMode,
  onUserPressedNumberPadButton,
  goToListInstance,
}: Props) => {
  const dispatch = useDispatch();
  const history = useHistory();
  const { currentItem, previousItem, nextItem, nextOpenItem, recordedItem } = useMeasuredItems(items);
  useProbeMeasurementAudit();
  useBluetoothHint();
  useEffect(() => void dispatch(updateCurrentItem(currentItem)), [dispatch, currentItem]);
  useEffect(() => void dispatch(setNextItem(nextOpenItem)), [dispatch, nextOpenItem]);
  useEffect(() => void dispatch(setPreviousItem(previousItem)), [dispatch, previousItem]);
  const measure = (item: { readonly id: string } | undefined) => dispatch(updateItemUuid(item?.id ?? null));
  const { primary, secondary } = getTexts(
    currentItem?.itemTemplate?.text,
    currentItem?.itemTemplate?.localizedTexts,
  );
  const title = [instanceTitle, primary, secondary].filter(Boolean).join("\n");
  // On a low screen the title and the button move into the bars, which leaves the room to the measured value.
  const isLow = useIsLow();
  return (
    <View style={styles.view}>
      <ProbeHeader
        title={isLow ? title : t("Probe Measurement")}
        onBack={() => goToListInstance(listInstanceId, { sourceItemResultId: currentItem?.id })}
        onNumberPad={() => currentItem && onUserPressedNumberPadButton(currentItem.id, true)}
      />
      {!isLow && <TemplateTitle title={title} />}
      <ProbeMeasurement selectedRecord={currentItem} />
      {!isLow && <RecordButton />}
      <PreviousNextButtons
        onPreviousPressed={() => measure(previousItem)}
        onNextPressed={() => measure(nextItem)}
        previousDisabled={!previousItem}
        nextDisabled={!nextItem}
      >
        {isLow && <RecordButton />}
      </PreviousNextButtons>
      <ProbeRecorded
        item={recordedItem}
        listIsComplete={Boolean(completionTimestamp)}
        listIsReadOnly={viewOnlyMode}
        onLeaveList={() => {
          // Somebody may have opened another list meanwhile.
          if (getListInstanceIdFromPath(history.location.pathname) === listInstanceId) goToListInstance();
        }}
      />
    </View>
  );
};

/** The measured item, those before and after it, the one that comes after a record, and the last recorded one. */
function useMeasuredItems(items: Props["items"]) {
  const environment = useRelayEnvironment();
  const itemUuid = useSelector(selectItemUuid);
  const recordedItemId = useSelector(selectRecordedItemId);
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  const find = (itemId: string | null) => items.find(({ id }) => id === itemId) ?? null;
  // Followed, since these two answers change while they are shown.
  const currentItem = useFragment(itemResultFragment, find(itemUuid));
  const recordedItem = useFragment(itemResultFragment, find(recordedItemId));
  const answers = readItemResults(environment, items);
  const ignoredItems = getCounts({ itemResults: answers }).ignored.ids;
  const getWindow = (itemResults: typeof answers) =>
    getMeasurementItemSlidingWindow({
      itemResults,
      currentMeasurementItemId: itemUuid,
      ignoredItems,
      type: MEASUREMENT_CONTROL.PROBE,
      isDeviceAdmin,
    });
  const { previousItem, nextItem } = getWindow(answers);
  const { nextItem: nextOpenItem } = getWindow(
    answers.filter((item) => item.id === itemUuid || !isSettled(item)),
  );
  return { currentItem, recordedItem, previousItem, nextItem, nextOpenItem };
}

const TemplateTitle = ({ title }: { readonly title: string }) => {
  const { colors } = useAppTheme();
  const sizes = useStylesheet(TITLE_SIZES);
  return (
    <ScrollView
      style={[styles.title, { backgroundColor: colors.background }]}
      contentContainerStyle={styles.titleContent}
    >
      <Text style={sizes.title}>{title}</Text>
    </ScrollView>
  );
};

const RecordButton = () => {
  const dispatch = useDispatch();
  const store = useStore<State>();
  const isAllowed = useSelector(selectIsRecordingAllowed);
  // Reads the temperature when the button is pressed, since the drawn one may be older.
  const record = () =>
    dispatch(recordProbeTemperature({ temperature: currentTempSelector(store.getState()) }));
  return <BottomActionButton buttonText={t("Record temperature")} disabled={!isAllowed} onPress={record} />;
};

const TITLE_SIZES = bySize({
  small: { title: typography.subtitle1 },
  medium: { title: typography.h5 },
  large: { title: typography.h3 },
  landscape: { title: typography.h4 },
});

const styles = StyleSheet.create({
  view: { flex: 1 },
  title: { flexGrow: 0, flexShrink: 0, maxHeight: "25%" },
  titleContent: { paddingHorizontal: 16, paddingVertical: 12 },
});
