import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from "react";
import {
  type KeyDownEvent,
  type StyleProp,
  StyleSheet,
  View,
  type ViewInstance,
  type ViewStyle,
} from "react-native";
import { Button, Text, Touchable } from "../../../components";
import { focusInPlace } from "../../../components/focus";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../../../components/theme";
import { useKeptOpen } from "../../../components/useUnsaved";
import { explainUnclear, withOurDigits } from "../../../core/numbers/numberText";
import { t } from "../../../core/translator";
import { NEXT_NUMBER, NUMBER_PAD } from "../../../platform/taps";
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
  readonly entry: Entry;
  readonly edit: (change: (entry: Entry) => Entry) => void;
  /** Such as "°F". */
  readonly unit?: string;
  readonly maxChars: number;
  readonly submitText?: string;
  /** Asked before a number is recorded: nobody may be signed in, or somebody who has lost the right meanwhile. */
  readonly mayRecord: () => Promise<boolean>;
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
  /** While a number is saved, people type the next one. */
  readonly isBusy?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** Types a number with a sign and decimals, by large keys or a keyboard. */
export const NumberPad = ({
  prompt,
  isLow = false,
  entry,
  edit,
  unit = "",
  maxChars,
  submitText = t("Enter"),
  mayRecord,
  onComplete,
  onNext,
  nextButtonEnabled,
  useProbeEnabled,
  toProbeMeasurementPage,
  markNA,
  isMarkNADisabled = false,
  isOver = false,
  onOver,
  isBusy = false,
  style,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  /** What could not be recorded as it is. */
  const [refused, setRefused] = useState<Entry | null>(null);
  const pad = useRef<ViewInstance>(null);
  useEffect(() => focusInPlace(pad.current), []);
  useKeptOpen(entry.isDirty && entry.text !== "");

  const end = useEffectEvent(() => onOver?.((!isBusy && entry.isDirty && finishEntry(entry)) || ""));
  useEffect(() => {
    if (isOver) end();
  }, [isOver]);

  const press = (key: PadKey) => edit((current) => numberPress(current, key, maxChars));
  const finish = (report: (text: string) => void) => async () => {
    const number = finishEntry(entry);
    if (number === null) return setRefused(entry);
    if (!(await mayRecord())) return;
    edit(clearEntry);
    report(number);
  };
  const submit = finish(onComplete);
  const skip = async () => {
    if (await mayRecord()) markNA();
  };
  const canSubmit = entry.text !== "";

  const pressByKeyboard = (event: KeyDownEvent) => {
    const key = withOurDigits(event.nativeEvent.key);
    if (isPadKey(key)) press(key);
    else if (key === "Backspace") edit(deleteLast);
    // Enter on a button presses that button.
    else if (key === "Enter" && event.target === event.currentTarget && canSubmit) {
      // The pad may close at once, and the browser would then press the button that gets the focus back.
      event.preventDefault();
      return void submit();
    } else return;
    focusInPlace(pad.current);
  };
  const keys = (
    <View style={[styles.column, isLow && styles.beside]}>
      {KEYS.map((row) => (
        <View key={row[0]} style={styles.row}>
          {row.map((key) => (
            <Touchable
              key={key}
              aria-label={key === SIGN ? t("minus") : key}
              // Not reached by Tab, since a keyboard has these keys. After a touch the focus stays on the pad: Enter
              // would else press the last key again.
              tabIndex={-1}
              onPress={() => {
                press(key);
                focusInPlace(pad.current);
              }}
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
      {...NUMBER_PAD}
      tabIndex={-1}
      onKeyDown={pressByKeyboard}
      style={[styles.pad, isLow && styles.low, style]}
    >
      <View style={[styles.column, isLow && styles.beside]}>
        {prompt}
        <View style={styles.display}>
          <Text role="status" aria-busy={isBusy} aria-label={entry.text || t("Empty")} variant="h3">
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
          <Button asLink disabled={isMarkNADisabled || isBusy} style={styles.link} onPress={skip}>
            {t("Mark as N/A")}
          </Button>
        </View>
        <View style={styles.row}>
          <Button size="large" disabled={!canSubmit} style={styles.action} onPress={submit}>
            {submitText}
          </Button>
          <Button
            {...NEXT_NUMBER}
            size="large"
            outlined
            disabled={!nextButtonEnabled || (isBusy && !canSubmit)}
            style={styles.action}
            onPress={finish(onNext)}
          >
            {entry.text.trim() === "" ? t("Next") : t("Record & Next")}
          </Button>
        </View>
        {useProbeEnabled && (
          <Button asLink icon="thermometer-probe" disabled={isBusy} onPress={toProbeMeasurementPage}>
            {t("Use Probe")}
          </Button>
        )}
      </View>
      {isLow && keys}
    </View>
  );
};

const isPadKey = (key: string): key is PadKey => [...KEYS.flat(), ...MARKS].some((known) => known === key);

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    pad: { outlineWidth: 0 },
    column: { gap: layoutMetrics.margin.sm },
    low: { flexDirection: "row", gap: 20 },
    beside: { flex: 1 },
    display: {
      minHeight: 56,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "flex-end",
      gap: 8,
      paddingHorizontal: 16,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.gray100,
    },
    unit: { color: colors.textMuted },
    refusal: { textAlign: "right", color: colors.error },
    row: { flexDirection: "row", gap: layoutMetrics.margin.sm },
    key: {
      flex: 1,
      height: layoutMetrics.mainTarget,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
    },
    action: { flex: 1, paddingHorizontal: 8 },
    link: { flexGrow: 1, flexShrink: 1, paddingHorizontal: 0 },
  });
