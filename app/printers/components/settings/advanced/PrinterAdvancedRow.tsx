/*
 * Builds the rows of the advanced printer settings: one that only shows a value, one that opens a
 * drawer of numbers, and one that can be typed in. The rows hold no settings themselves; they show
 * `value` and report a finished choice or text through `onChangeEnd`, and the owner has to pass
 * the new value back. The typed row keeps an unfinished text in its own state until it is
 * confirmed, dropped or cleared.
 */
import { useEffect, useState } from "react";
import { StyleSheet, TextInput, View } from "react-native";
import { IconButton, Text, typography, useAppTheme, usePromisePortal } from "../../../../components";
import { KEEPS_FOCUS } from "../../../../components/focus";
import { ListItem } from "../../../../components/ListItem";
import { SingleSelectDrawer } from "../../../../components/SelectDrawer";
import { useConfirmedField } from "../../../../components/useConfirmedField";
import { useStable } from "../../../../components/useStable";
import { withOurDigits } from "../../../../core/numbers/numberText";
import { t } from "../../../../core/translator";
import { onCloseRequest } from "../../../../platform/closeRequest";

interface RowProps {
  readonly label: string;
  readonly value?: string | number | null;
}

interface EditProps extends RowProps {
  /** Called when somebody has finished typing another text. The row shows the old one until `value` changes. */
  readonly onChangeEnd: (text: string) => void;
}

interface SelectProps extends RowProps {
  readonly options: readonly NumberOption[];
  readonly onChangeEnd: (value: number) => void;
}

interface NumberOption {
  readonly label: string;
  readonly value: number;
}

/**
 * The label is the plain number as text: 203 becomes { label: "203", value: 203 }.
 */
export const toNumberOptions = (numbers: readonly number[]): readonly NumberOption[] =>
  numbers.map((value) => ({ label: String(value), value }));

/**
 * Includes both ends: 1 to 14 gives a length of 14 - 1 + 1 = 14, and the indexes 0 to 13 become 1
 * to 14. An end below the start gives an empty list.
 */
export const generateOptionsInNumberRange = (from: number, to: number): readonly NumberOption[] =>
  toNumberOptions(Array.from({ length: Math.max(0, to - from + 1) }, (_, index) => from + index));

/**
 * The dash stands for null and undefined alone. A value of 0 is shown as 0.
 */
export const InfoRow = ({ label, value }: RowProps) => (
  <ListItem title={label} description={String(value ?? "–")} />
);

/** Gives the chosen value. */
export const SelectRow = ({ label, value, options, onChangeEnd }: SelectProps) => {
  const { showPortalAsync } = usePromisePortal();
  const choose = async () => {
    const { data } = await showPortalAsync(SingleSelectDrawer<number>, {
      title: label,
      closeIcon: "arrow-left",
      options,
      selected: Number(value),
    });
    // Without data nothing is reported. The check is on the chosen option, not on its number, so a
    // darkness of 0 gets through.
    if (data) onChangeEnd(data.value);
  };
  return <ListItem title={label} description={String(value ?? "–")} onPress={() => void choose()} />;
};

/** A row whose value can be typed. An empty text changes nothing. */
export const EditTextRow = ({ label, value, onChangeEnd }: EditProps) => {
  const { colors } = useAppTheme();
  // Text on both sides makes the comparison below work for numbers too: a stored 9100 equals a
  // typed "9100".
  const stored = String(value ?? "");
  /** Null while nobody types. */
  const [typed, setTyped] = useState<string | null>(null);
  // An empty text counts as typing. That is why a cleared field stays empty and doesn't jump back
  // to the stored value at once.
  const isTyping = typed !== null;
  // The converted text is what gets compared and reported, while the field goes on showing exactly
  // what was typed.
  const entered = withOurDigits(typed ?? "");
  const isChanged = entered !== "" && entered !== stored;
  // Ends the typing whether or not something was reported. With 9100 stored, a refused 99999
  // therefore gives way to 9100 again. The effect below depends on this function, so a new
  // identity at each render would register the close request again and again.
  const finish = useStable(() => {
    if (isChanged) onChangeEnd(entered);
    setTyped(null);
  });
  const confirmed = useConfirmedField({
    isChanged,
    save: finish,
    drop: isTyping ? () => setTyped(null) : undefined,
  });
  // The system's way back saves the typed text, and doesn't close the page.
  useEffect(() => (isTyping ? onCloseRequest(finish) : undefined), [isTyping, finish]);
  return (
    <View style={styles.row}>
      <View style={styles.field}>
        <Text variant="subtitle1" aria-hidden>
          {label}
        </Text>
        <TextInput
          {...confirmed}
          aria-label={label}
          inputMode="decimal"
          value={typed ?? stored}
          onChangeText={setTyped}
          style={[typography.body2, styles.input, { color: colors.text, borderColor: colors.border }]}
        />
      </View>
      <IconButton
        // The text that is to go would be saved if the field lost the cursor.
        {...KEEPS_FOCUS}
        iconName="close-circle"
        color={colors.primary}
        accessibilityLabel={t("Clear %{title}", { title: label })}
        onPress={() => {
          // The cursor goes to the field, so the next keys land there. Leaving it empty reports
          // nothing and brings the stored value back.
          confirmed.ref.current?.focus();
          setTyped("");
        }}
      />
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: 16, paddingHorizontal: 16, paddingVertical: 8 },
  field: { flex: 1 },
  input: { minHeight: 48, borderBottomWidth: 1 },
});
