import { useContext, useEffect, useEffectEvent, useState } from "react";
import { View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { useAuth } from "../../../auth/components/AuthProvider";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { describeRange } from "../../../bluetooth/components/TemperatureRange";
import { type PopupProps, Text, usePromisePortal } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { WaitingContext } from "../../../components/portal/Portal";
import { Orientation, useDimensions } from "../../../components/theme";
import { checkIsMobile } from "../../../components/theme/isMobile";
import { useKeptOpen } from "../../../components/useUnsaved";
import { logLists } from "../../../core/logging";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import type { ItemChangePayload } from "../../../listEngine/answers/fieldsBuilder";
import { CORRECTIVE_ACTION_STATUSES } from "../../../listEngine/constants";
import {
  checkHasPendingCorrectiveAction,
  getCorrectiveActionStatus,
  isBlockingConditionalDisplayTrigger,
  type RuledItem,
} from "../../../listEngine/items";
import { getTexts } from "../../../listEngine/kit/texts";
import { MISSING_MODAL_ITEM_FAILED, TEMPERATURE_MEASUREMENT_SOURCE } from "../../../listEngine/logEvents";
import {
  allowsProbe,
  getRangesForItemTemplate,
  getSelectedRecord,
  getUnitDisplayName,
  isMeasuredOnly,
  isTemperatureUnit,
  type MeasuredItem,
  temperatureMeasurementSources,
} from "../../../listEngine/measurement";
import { resetTimer, selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import { ConditionalDisplayModalContainer } from "../../saving/ConditionalDisplayModalContainer";
import type { ChangedItem } from "../../saving/types";
import { putAside } from "../../saving/unsavedAnswers";
import { isProperty } from "../../saving/updateProperty";
import { useItemAuditing } from "../../saving/useItemAuditing";
import { useSaveItemChange } from "../../saving/useItemValueChange";
import type { AnsweredList } from "../../saving/useLeaveWhenDone";
import { withAuthor } from "../../saving/withAuthor";
import {
  enableManualEntryOverrideWarning,
  selectIsManualEntryConfirmed,
  updateItemUuid,
} from "../../state/lists";
import { readNumber, startEntry } from "./entry";
import { NumberPad } from "./NumberPad";
import { useIsWorkOrderOver } from "./useIsWorkOrderOver";
import type { Finished, Typed } from "./useTyped";
import { WarningModal } from "./WarningModal";

/** An item result that is answered with a number, as screens query it. */
export type NumberPadItem = MeasuredItem &
  Omit<ChangedItem, "itemTemplate"> &
  Omit<RuledItem, "itemTemplate"> & {
    readonly isDisplayed?: boolean | null;
    readonly itemTemplate?:
      | (MeasuredItem["itemTemplate"] &
          RuledItem["itemTemplate"] & {
            readonly text?: string | null;
            readonly localizedTexts?: Parameters<typeof getTexts>[1];
            readonly isRequired?: boolean | null;
          } & Parameters<typeof getRangesForItemTemplate>[0])
      | null;
  };

interface Props extends Pick<PopupProps, "cancel" | "complete">, AnsweredList {
  readonly typed: Typed;
  /** The item that is answered now, and the next one if there is one. */
  readonly measurementItems: readonly NumberPadItem[];
  /** Finds the next item after the answer is saved, since that can show or hide items. */
  readonly getNextItem: () => NumberPadItem | undefined;
  /** Names the items in their order. An answer can show or hide some. */
  readonly getOrder: () => string;
  readonly selectedResultId: string;
  /** Leads on to another item. `isExpected` tells whether the items are those that people knew as they typed. */
  readonly select: (itemResultId: string, isExpected: boolean) => void;
  readonly numberPadModalOpenedFromButton: boolean;
}

const LONGEST_NUMBER = 9;

/** The number pad for one item, which then leads on to the next. */
export const NumberPadContainer = ({ measurementItems, ...rest }: Props) => {
  const { selectedResultId, listInstanceId, cancel } = rest;
  const dispatch = useDispatch();
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  const isConfirmed = useSelector(selectIsManualEntryConfirmed);
  // The item as it was when the pad opened, whatever is saved meanwhile.
  const [item] = useState(() => getSelectedRecord(measurementItems, selectedResultId).record);
  const [isOverride] = useState(isDeviceAdmin && item !== undefined && isMeasuredOnly(item));
  const [isWarned, setIsWarned] = useState(isConfirmed);
  useEffect(() => {
    if (item) return;
    logLists(MISSING_MODAL_ITEM_FAILED, {
      measurementItems: measurementItems.map(({ id }) => id),
      selectedResultId,
      listInstanceId,
    });
    cancel();
  }, [item, measurementItems, selectedResultId, listInstanceId, cancel]);
  if (!item) return null;

  if (isOverride && !isWarned)
    return (
      <WarningModal
        cancel={cancel}
        complete={() => {
          dispatch(enableManualEntryOverrideWarning(true));
          setIsWarned(true);
        }}
      />
    );
  return <ItemPad {...rest} item={item} hasNext={measurementItems.length > 1} />;
};

interface ItemPadProps extends Omit<Props, "measurementItems"> {
  readonly item: NumberPadItem;
  readonly hasNext: boolean;
}

const ItemPad = ({ item, hasNext, cancel, typed, ...rest }: ItemPadProps) => {
  const { entry, setEntry, ahead, setAhead } = typed;
  const { ensureLoginAsync } = useAuth();
  const ensureAdmin = useEnsureRight(selectIsDeviceAdmin, t("Manual entry is not allowed for this item."));
  const { isSaving, save, updateStateMeasurement, markNA, recordAndNextNumberPad, toProbeMeasurementPage } =
    useRecording({ item, ...rest });
  const isWaiting = useContext(WaitingContext);
  const isOver = useIsWorkOrderOver(rest.listInstanceId, !isProperty(item) || rest.online) && !isWaiting;
  const leave = (text: string) => {
    cancel();
    // Tells what became of the number, or keeps it in the item's history.
    if (text !== "") void save(item, { resultDouble: readNumber(text) });
  };
  const record = ({ text, leadsOn }: Finished) =>
    leadsOn ? recordAndNextNumberPad(text) : updateStateMeasurement(text);
  /** What is typed now belongs to an item that is still to come. */
  const isBehind = isSaving || ahead.length > 0;
  const finish = (number: Finished) =>
    isBehind ? setAhead((others) => [...others, number]) : record(number);
  const catchUp = useEffectEvent(() => {
    const [own, ...others] = ahead;
    if (!own) return;
    setAhead(others);
    record(own);
  });
  const isReady = !isSaving && !isWaiting;
  useEffect(() => {
    if (isReady) catchUp();
  }, [isReady]);
  useKeptOpen(ahead.length > 0);
  const start = () => startEntry(item.resultDouble);
  const template = item.itemTemplate;
  const { height, orientation } = useDimensions();
  const isLow = checkIsMobile(height) && orientation === Orientation.Landscape;
  return (
    <DialogBox title={t("Measurement Item")} close={cancel} size={isLow ? "large" : "small"}>
      <DialogBox.Content paddingVertical={0} style={{ paddingBottom: 24 }}>
        <NumberPad
          prompt={
            template && (
              <View>
                <Text variant="h6" numberOfLines={3} adjustsFontSizeToFit minimumFontScale={0.9}>
                  {getTexts(template.text, template.localizedTexts).primary}
                </Text>
                {getRangesForItemTemplate(template).map(({ min, max, unit }, index) => {
                  const range = describeRange({ minValue: min, maxValue: max, type: unit ?? "" });
                  return range && <Text key={index}>{range}</Text>;
                })}
              </View>
            )
          }
          isLow={isLow}
          entry={entry ?? start()}
          edit={(change) => setEntry((current) => change(current ?? start()))}
          unit={getUnitDisplayName(template?.unit)}
          maxChars={LONGEST_NUMBER}
          submitText={t("Record")}
          mayRecord={isMeasuredOnly(item) ? ensureAdmin : ensureLoginAsync}
          isBusy={isBehind}
          isOver={isOver}
          onOver={leave}
          onComplete={(text) => finish({ text, leadsOn: false })}
          onNext={(text) => finish({ text, leadsOn: true })}
          nextButtonEnabled={hasNext}
          markNA={markNA}
          isMarkNADisabled={Boolean(template?.isRequired)}
          useProbeEnabled={Boolean(template && allowsProbe(template) && isTemperatureUnit(template.unit))}
          toProbeMeasurementPage={toProbeMeasurementPage}
        />
      </DialogBox.Content>
    </DialogBox>
  );
};

type RecordingProps = Omit<ItemPadProps, "hasNext" | "cancel" | "typed">;

const useRecording = ({
  item,
  getNextItem,
  getOrder,
  select,
  listInstanceId,
  numberPadModalOpenedFromButton,
  goToListInstance,
  online,
  complete,
}: RecordingProps) => {
  const dispatch = useDispatch();
  const { ifAuthedPersonDo } = useAuth();
  const { showPortal } = usePromisePortal();
  const checkAudit = useItemAuditing();
  const save = useSaveItemChange({ listInstanceId, goToListInstance, online });
  const [isSaving, setIsSaving] = useState(false);
  const template = item.itemTemplate;
  const initialValue = item.resultDouble ?? null;

  const toProbe = (id: string) => {
    dispatch(updateItemUuid(id));
    complete();
  };
  const next = (order = getOrder()) => {
    const nextItem = getNextItem();
    if (!nextItem || getCorrectiveActionStatus(nextItem) === CORRECTIVE_ACTION_STATUSES.PENDING)
      return complete();
    const { probeEnabled, manualEntryEnabled } = nextItem.itemTemplate ?? {};
    if (probeEnabled && !manualEntryEnabled && !numberPadModalOpenedFromButton) toProbe(nextItem.id);
    else select(nextItem.id, getOrder() === order);
  };

  const commit = async (payload: ItemChangePayload, after?: () => void) => {
    dispatch(resetTimer());
    const isAwaited = after !== undefined || Boolean(template?.rules?.length);
    const goOn = after ?? (() => complete());
    setIsSaving(isAwaited);
    const { itemId: _, ...changes } = payload;
    const saving = save(item, changes);
    if (!isAwaited) complete();
    const saved = await saving;
    // The item's row shows the failure, and keeps the number.
    if (!saved) return complete();
    logLists(TEMPERATURE_MEASUREMENT_SOURCE, {
      type: temperatureMeasurementSources.NUMPAD,
      probeRequirement: template?.requireProbe,
      unit: template?.unit,
    });
    const [result] = saved;
    const isListDone = Boolean(result?.listInstance?.completionTimestamp);
    if (isListDone || (result && checkHasPendingCorrectiveAction({ ...item, ...result }))) complete();
    else goOn();
  };

  const measurementCommitter = async (
    resultDouble: number | null,
    after?: () => void,
    extra?: Pick<ItemChangePayload, "isMarkedNA">,
  ) => {
    let isClosed = false;
    // The value is of this moment and this person, also if they are away for an hour before they say why.
    const measured = {
      resultDouble,
      ...(resultDouble !== null && { completionTimestamp: nowInSeconds() }),
      ...extra,
    };
    const answer = withAuthor(measured);
    const { allowAction, auditComment } = await checkAudit(item, {
      onAuditStarted: () => {
        isClosed = true;
        complete();
      },
      leaveUnsaved: () => putAside(item.id, answer),
    });
    if (!allowAction) return;
    await commit({ itemId: item.id, auditComment, ...measured }, isClosed ? undefined : after);
  };

  const updateStateMeasurement = (text: string, after?: () => void) => {
    const value = readNumber(text);
    if (value !== initialValue && isBlockingConditionalDisplayTrigger(item)) {
      complete();
      showPortal(ConditionalDisplayModalContainer, { listInstanceId, goToListInstance });
    } else void measurementCommitter(value, after);
  };

  return {
    isSaving,
    save,
    updateStateMeasurement: (text: string) => updateStateMeasurement(text),
    markNA: () => void measurementCommitter(null, () => complete(), { isMarkedNA: true }),
    recordAndNextNumberPad: (text: string) => {
      const order = getOrder();
      if (readNumber(text) === initialValue) next();
      else updateStateMeasurement(text, () => next(order));
    },
    toProbeMeasurementPage: () => ifAuthedPersonDo(toProbe, item.id),
  };
};
