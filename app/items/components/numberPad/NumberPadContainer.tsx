/*
 * Shows the number pad for one item and decides what follows a finished number. The typed text
 * lives here as the entry, the pad hands it back as text, and readNumber turns it into the value
 * that record saves. The pad closes or moves on before record is called, so nobody waits for
 * saving. The callbacks hold the item of their own render, which is why a number stays with its
 * item even when the next one is already selected.
 */
import { useContext, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { useAuth } from "../../../auth/components/AuthProvider";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { describeRange } from "../../../bluetooth/components/TemperatureRange";
import { type PopupProps, Text } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { PlaceContext } from "../../../components/portal/Portal";
import { Orientation, typography, useDimensions } from "../../../components/theme";
import { checkIsMobile } from "../../../components/theme/isMobile";
import { motion } from "../../../components/theme/motion";
import { t } from "../../../core/translator";
import { CORRECTIVE_ACTION_STATUSES } from "../../../listEngine/constants";
import { getCorrectiveActionStatus } from "../../../listEngine/items";
import { getTexts } from "../../../listEngine/kit/texts";
import {
  allowsProbe,
  getRangesForItemTemplate,
  getUnitDisplayName,
  isMeasuredOnly,
  isTemperatureUnit,
} from "../../../listEngine/measurement";
import { notePadGone } from "../../../platform/taps";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import { isProperty } from "../../saving/updateProperty";
import type { AnsweredList } from "../../saving/useLeaveWhenDone";
import {
  enableManualEntryOverrideWarning,
  selectIsManualEntryConfirmed,
  updateItemUuid,
} from "../../state/lists";
import { readNumber, startEntry } from "./entry";
import { NumberPad } from "./NumberPad";
import type { NumberPadItem } from "./numberPadItem";
import { useIsWorkOrderOver } from "./useIsWorkOrderOver";
import { FADING, useLeaveWhenQuiet } from "./useLeaveWhenQuiet";
import { useRecordNumber } from "./useRecordNumber";
import { WarningModal } from "./WarningModal";

interface Props extends Pick<PopupProps, "cancel" | "complete">, AnsweredList {
  /** As it was when the pad came to it, whatever is saved meanwhile. */
  readonly item: NumberPadItem;
  /** Looked for at each step, since answers can show or hide items. */
  readonly getNextItem: () => NumberPadItem | undefined;
  /**
   * Taken when the pad renders and used to enable its button. An answer may change the list
   * afterwards, so goOn asks getNextItem again and completes when nothing is left.
   */
  readonly hasNext: boolean;
  /** Leads on to another item. */
  readonly select: (item: NumberPadItem) => void;
  /**
   * Lets the wrapper render again, so that hasNext takes in items which an answer has shown or
   * hidden.
   */
  readonly onSaved: () => void;
  readonly numberPadModalOpenedFromButton: boolean;
}

/**
 * Counts characters, not digits: a minus, a point or a comma takes up one of the nine. After
 * 123456789 there is no room left for a minus.
 */
const LONGEST_NUMBER = 9;

/**
 * Room for a name of three lines with a range, or of two lines with several. Each item has it, so that the keys stay where
 * they are from one to the next.
 */
const PROMPT_HEIGHT = 3 * typography.h6.lineHeight + typography.body1.lineHeight;

/** What the screen needs above and below the keys, in points, and where they stand beside the name. */
const AROUND_KEYS = PROMPT_HEIGHT + 316;
const AROUND_KEYS_IF_LOW = 148;

/**
 * The number pad for one item after the other. "Record & Next" shows the next one at that very tap, on the same keys, and the
 * number is saved behind it for the item under whose name it was typed.
 */
export const NumberPadContainer = ({
  item,
  getNextItem,
  hasNext,
  select,
  onSaved,
  numberPadModalOpenedFromButton,
  cancel,
  complete,
  ...list
}: Props) => {
  const dispatch = useDispatch();
  const { isAuthed, ensureLoginAsync, ifAuthedPersonDo } = useAuth();
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  const ensureAdmin = useEnsureRight(selectIsDeviceAdmin, t("Manual entry is not allowed for this item."));
  // The store's value only starts this state. Confirming sets both, so this pad goes on at once
  // and later ones start without the warning.
  const [isWarned, setIsWarned] = useState(useSelector(selectIsManualEntryConfirmed));
  // Runs for the first item only. The component stays mounted from one item to the next, so goOn
  // has to start the entry for each that follows.
  const [entry, setEntry] = useState(() => startEntry(item.resultDouble));
  const { leaveForList, isFading } = useLeaveWhenQuiet(entry, complete);
  const record = useRecordNumber({ ...list, leaveForList, onSaved });
  const { isWaiting } = useContext(PlaceContext);
  // A property counts here only while online, other items regardless of it. While the place is
  // waiting, the pad isn't treated as over, so a waiting number isn't given up early.
  const isOver = useIsWorkOrderOver(list.listInstanceId, !isProperty(item) || list.online) && !isWaiting;
  const { height, orientation } = useDimensions();
  const isLow = checkIsMobile(height) && orientation === Orientation.Landscape;
  const template = item.itemTemplate;
  // A range without a description turns into an empty list and drops out, so ranges.length counts
  // the lines that are shown.
  const ranges = getRangesForItemTemplate(template ?? {}).flatMap(
    ({ min, max, unit }) => describeRange({ minValue: min, maxValue: max, type: unit ?? "" }) ?? [],
  );
  // Such an item asks for the administrator's right, any other just for a signed-in person. When
  // the condition is already met, ensureRight becomes false and nothing has to be asked.
  const isForAdmins = isMeasuredOnly(item);

  const toProbe = (id: string) => {
    dispatch(updateItemUuid(id));
    complete();
  };
  // Moves to the next item before the current number is recorded. Without a next item it completes
  // the pad.
  const goOn = () => {
    const next = getNextItem();
    if (!next) return complete();
    const { probeEnabled, manualEntryEnabled } = next.itemTemplate ?? {};
    // An item with a probe and no manual entry can't be typed in here, so it goes to the probe
    // instead. Someone who opened the pad by its own button stays with the pad.
    if (probeEnabled && !manualEntryEnabled && !numberPadModalOpenedFromButton) {
      notePadGone();
      return toProbe(next.id);
    }
    select(next);
    // Starts from the next item's saved value, which the first typed digit replaces; without this,
    // the previous item's number would stand under the new name.
    setEntry(startEntry(next.resultDouble));
    // The item is shown all the same, but since it has a pending corrective action, the pad leaves
    // for the list once nobody types.
    if (getCorrectiveActionStatus(next) === CORRECTIVE_ACTION_STATUSES.PENDING) leaveForList();
  };

  // Must stay below the hooks, as React needs the same hooks in the same order whether or not the
  // warning is shown.
  if (isForAdmins && isDeviceAdmin && !isWarned)
    return (
      <WarningModal
        cancel={cancel}
        complete={() => {
          dispatch(enableManualEntryOverrideWarning(true));
          setIsWarned(true);
        }}
      />
    );
  return (
    <DialogBox
      title={t("Measurement Item")}
      close={cancel}
      size={isLow ? "large" : "small"}
      innerStyle={isFading && styles.fading}
    >
      <DialogBox.Content paddingVertical={0} style={{ paddingBottom: 8 }}>
        <NumberPad
          prompt={
            template && (
              <View aria-live="polite" style={[styles.prompt, !isLow && styles.room]}>
                <Text
                  variant="h6"
                  numberOfLines={ranges.length > 1 ? 2 : 3}
                  adjustsFontSizeToFit
                  minimumFontScale={0.9}
                >
                  {getTexts(template.text, template.localizedTexts).primary}
                </Text>
                {ranges.map((range, index) => (
                  <Text key={index} variant={ranges.length > 2 ? "caption" : "body1"}>
                    {range}
                  </Text>
                ))}
              </View>
            )
          }
          isLow={isLow}
          roomForKeys={height - (isLow ? AROUND_KEYS_IF_LOW : AROUND_KEYS)}
          entry={entry}
          edit={setEntry}
          unit={getUnitDisplayName(template?.unit)}
          maxChars={LONGEST_NUMBER}
          submitText={t("Record")}
          ensureRight={isForAdmins ? !isDeviceAdmin && ensureAdmin : !isAuthed && ensureLoginAsync}
          isOver={isOver}
          onOver={(text) => {
            cancel();
            // Tells what became of the number, or keeps it in the item's history.
            if (text !== "") record(item, { resultDouble: readNumber(text) });
          }}
          onComplete={(text) => {
            // Record passes on even a number equal to the saved one, whereas onNext leaves out an
            // unchanged one.
            complete();
            record(item, { resultDouble: readNumber(text) });
          }}
          onNext={(text) => {
            // Passing an item without changing it must not record it again: a 38 over a saved 38
            // is skipped. A missing saved value is compared as null.
            const resultDouble = readNumber(text);
            goOn();
            if (resultDouble !== (item.resultDouble ?? null)) record(item, { resultDouble });
          }}
          nextButtonEnabled={hasNext}
          markNA={() => {
            // Not applicable is an answer of its own: it is recorded with null in place of any
            // earlier number.
            complete();
            record(item, { resultDouble: null, isMarkedNA: true });
          }}
          isMarkNADisabled={Boolean(template?.isRequired)}
          useProbeEnabled={Boolean(template && allowsProbe(template) && isTemperatureUnit(template.unit))}
          toProbeMeasurementPage={() => ifAuthedPersonDo(toProbe, item.id)}
        />
      </DialogBox.Content>
    </DialogBox>
  );
};

/**
 * The fading takes its duration from the hook that also makes the pad leave, so both work with the
 * same time.
 */
const styles = StyleSheet.create({
  prompt: { flexGrow: 1, justifyContent: "center" },
  room: { minHeight: PROMPT_HEIGHT },
  fading: { opacity: 0, ...motion({ transitionProperty: "opacity", transitionDuration: `${FADING}ms` }) },
});
