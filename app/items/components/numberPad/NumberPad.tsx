import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from "react";
import { type KeyDownEvent, StyleSheet, View, type ViewInstance, type ViewStyle } from "react-native";
import { Button, Text, Touchable } from "../../../components";
import { focusInPlace, TAKES_FOCUS_OF_KEYS } from "../../../components/focus";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../../../components/theme";
import { useNextKey } from "../../../components/useSingleTap";
import { useKeptOpen } from "../../../components/useUnsaved";
import { explainUnclear, withOurDigits } from "../../../core/numbers/numberText";
import { t } from "../../../core/translator";
import { TYPED_FAST } from "../../../platform/taps";
import {
  clearEntry,
  deleteLast,
  type Entry,
  finishEntry,
  KEYS,
  MARKS,
  numberPress,
  type PadKey,
  SIGN,
} from "./entry";

interface Props {
  /** What the number is for. */
  readonly prompt?: ReactNode;
  /** Puts the keys beside the rest, for a screen that is too low for both. */
  readonly isLow?: boolean;
  /** The height that the screen leaves for the keys. Where it is little, they are lower and closer together. */
  readonly roomForKeys: number;
  readonly entry: Entry;
  readonly edit: (change: (entry: Entry) => Entry) => void;
  /** Such as "°F". */
  readonly unit?: string;
  readonly maxChars: number;
  readonly submitText?: string;
  /** Asked before a number is recorded when nobody is signed in, or somebody who has lost the right meanwhile. */
  readonly ensureRight: false | (() => Promise<boolean>);
  readonly onComplete: (text: string) => void;
  readonly onNext: (text: string) => void;
  readonly nextButtonEnabled: boolean;
  readonly useProbeEnabled: boolean;
  readonly toProbeMeasurementPage: () => void;
  readonly markNA: () => void;
  readonly isMarkNADisabled?: boolean;
  /** The item takes no more numbers. Then `onOver` gets what was typed for it. */
  readonly isOver?: boolean;
  readonly onOver?: (text: string) => void;
}

/** The height of the keys on a screen that has room for them. */
const ALL_KEYS = KEYS.length * (layoutMetrics.mainTarget + layoutMetrics.margin.sm) - layoutMetrics.margin.sm;

/** Types a number with a sign and decimals, by large keys or a keyboard. */
export const NumberPad = ({
  prompt,
  isLow = false,
  roomForKeys,
  entry,
  edit,
  unit = "",
  maxChars,
  submitText = t("Enter"),
  ensureRight,
  onComplete,
  onNext,
  nextButtonEnabled,
  useProbeEnabled,
  toProbeMeasurementPage,
  markNA,
  isMarkNADisabled = false,
  isOver = false,
  onOver,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  /** What could not be recorded as it is. */
  const [refused, setRefused] = useState<Entry | null>(null);
  const pad = useRef<ViewInstance>(null);
  useEffect(() => focusInPlace(pad.current), []);
  useKeptOpen(entry.isDirty && entry.text !== "");

  const end = useEffectEvent(() => onOver?.((entry.isDirty && finishEntry(entry)) || ""));
  useEffect(() => {
    if (isOver) end();
  }, [isOver]);

  const press = (key: PadKey) => {
    noteKey();
    edit((current) => numberPress(current, key, maxChars));
  };
  /** Nothing is awaited where there is nothing to ask: the next tap means the next item already. */
  const ifAllowed = async (act: () => void) => {
    if (!ensureRight || (await ensureRight())) act();
  };
  const finish = (report: (text: string) => void) => () => {
    const number = finishEntry(entry);
    if (number === null) setRefused(entry);
    else void ifAllowed(() => report(number));
  };
  const submit = finish(onComplete);
  const { pressNext, noteKey } = useNextKey(finish(onNext));
  const canSubmit = entry.text !== "";

  const pressByKeyboard = (event: KeyDownEvent) => {
    const key = withOurDigits(event.nativeEvent.key);
    if (isPadKey(key)) press(key);
    else if (key === "Backspace") edit(deleteLast);
    // Enter on a button presses that button.
    else if (key === "Enter" && event.target === event.currentTarget && canSubmit) {
      // The pad may close at once, and the browser would then press the button that gets the focus back.
      event.preventDefault();
      return submit();
    } else return;
    focusInPlace(pad.current);
  };
  /** Takes its room also where no probe is allowed, so that all keys stay where they are from one item to the next. */
  const probe = (
    <View style={styles.probe}>
      {useProbeEnabled && (
        <Button asLink icon="thermometer-probe" onPress={toProbeMeasurementPage}>
          {t("Use Probe")}
        </Button>
      )}
    </View>
  );
  const keys = (
    <View style={[styles.keys, { minHeight: Math.min(roomForKeys, ALL_KEYS) }]}>
      {KEYS.map((row) => (
        <View key={row[0]} style={[styles.row, styles.keysRow]}>
          {row.map((key) => (
            <Touchable
              key={key}
              aria-label={key === SIGN ? t("minus") : key}
              // Not reached by Tab, since a keyboard has these keys.
              tabIndex={-1}
              onPress={() => press(key)}
              style={styles.key}
            >
              <Text variant="h4" selectable={false}>
                {key}
              </Text>
            </Touchable>
          ))}
        </View>
      ))}
    </View>
  );
  return (
    <View
      ref={pad}
      {...TAKES_FOCUS_OF_KEYS}
      {...TYPED_FAST}
      onKeyDown={pressByKeyboard}
      style={[styles.pad, isLow && styles.low]}
    >
      <View style={isLow && styles.beside}>
        {prompt}
        <View style={styles.display}>
          <Text role="status" aria-label={entry.text || t("Empty")} variant="h3">
            {entry.text}
          </Text>
          {unit !== "" && (
            <Text variant="h6" style={styles.unit}>
              {unit}
            </Text>
          )}
        </View>
        {refused === entry && (
          <Text role="alert" style={styles.refusal}>
            {explainUnclear(entry.text)}
          </Text>
        )}
        {!isLow && keys}
        <View style={styles.row}>
          <Button asLink style={styles.link} onPress={() => edit(clearEntry)}>
            {t("Clear")}
          </Button>
          <Button asLink style={styles.link} onPress={() => edit(deleteLast)}>
            {t("Delete")}
          </Button>
          <Button
            asLink
            disabled={isMarkNADisabled}
            style={styles.link}
            onPress={() => void ifAllowed(markNA)}
          >
            {t("Mark as N/A")}
          </Button>
        </View>
        <View style={styles.row}>
          <Button size="large" disabled={!canSubmit} style={styles.action} onPress={submit}>
            {submitText}
          </Button>
          <Button
            size="large"
            outlined
            disabled={!nextButtonEnabled}
            style={styles.action}
            onPress={(event) => {
              pressNext(event);
              // With the last item the button goes out of use, and would take the focus along.
              focusInPlace(pad.current);
            }}
          >
            {entry.text.trim() === "" ? t("Next") : t("Record & Next")}
          </Button>
        </View>
        {!isLow && probe}
      </View>
      {isLow && (
        <View style={styles.beside}>
          {keys}
          {probe}
        </View>
      )}
    </View>
  );
};

const isPadKey = (key: string): key is PadKey => [...KEYS.flat(), ...MARKS].some((known) => known === key);

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    pad: { outlineWidth: 0 },
    low: { flexDirection: "row", gap: 20 },
    beside: { flex: 1 },
    display: {
      minHeight: 48,
      marginVertical: layoutMetrics.margin.sm,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "flex-end",
      gap: 8,
      paddingHorizontal: 16,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.gray100,
    },
    unit: { color: colors.textMuted },
    refusal: { marginBottom: layoutMetrics.margin.sm, textAlign: "right", color: colors.error },
    keys: {
      justifyContent: "space-between",
      gap: layoutMetrics.margin.mini,
    },
    keysRow: { flexGrow: 1, minHeight: layoutMetrics.touchTarget, maxHeight: layoutMetrics.mainTarget },
    probe: { minHeight: layoutMetrics.touchTarget },
    row: { flexDirection: "row", gap: layoutMetrics.margin.sm },
    key: {
      flex: 1,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
      // Two quick thumbs would scroll the keys away where the pad is higher than the screen.
      ...({ touchAction: "none" } as ViewStyle),
    },
    // Two lines are no higher than one, since "Next" becomes "Record & Next" while somebody types.
    action: { flex: 1, paddingHorizontal: 8, paddingVertical: 0 },
    link: { flexGrow: 1, flexShrink: 1, paddingHorizontal: 0, paddingVertical: 0 },
  });
