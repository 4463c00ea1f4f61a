/*
 * Draws a number pad whose keys edit a text held by the caller. Digits, the decimal point and
 * backspace go through one change step, which first asks whether the present text is marked and
 * then hands an updater to setValue. Clear sets the empty text directly, and return moves on
 * through useNextKey, which is also told of each digit or point pressed.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { KeyPad, KeyRow } from "../../../components/KeyPad";
import { useNextKey } from "../../../components/useSingleTap";
import { takeTextMark } from "../../../platform/textMark";
import { AtPrintKeyButton } from "./AtPrintKeyButton";
import type { SetText } from "./SetText";

interface Props {
  readonly activateNextField: () => void;
  readonly setValue: SetText;
  readonly allowDecimal?: boolean;
  readonly disabled?: boolean;
  /** Includes the decimal point. */
  readonly maxLength?: number;
  /** An additional key. */
  readonly extraKey?: ReactNode;
}

/** Keys for a number without a sign. Digits beyond the limits are ignored. */
export const AtPrintNumPad = ({
  activateNextField,
  setValue,
  allowDecimal = true,
  disabled = false,
  maxLength = Infinity,
  extraKey,
}: Props) => {
  const { pressNext, noteKey } = useNextKey(activateNextField);
  /** Changes what stands there, or nothing in place of a marked number, as a keyboard does. */
  const change = (edit: (current: string) => string) => {
    // Taken once per key press and outside the updater, so the updater works from its argument and
    // this one reading. With "12" marked, 5 gives "5" and backspace gives ""; unmarked they give
    // "125" and "1".
    const isMarked = takeTextMark();
    setValue((current) => edit(isMarked ? "" : current));
  };
  const append = (character: string) => () => {
    noteKey();
    change((current) => {
      // A marked number reaches this as "", so a full field can still be typed over. With
      // maxLength 4, "12.5" takes no further key, while a second point in "1.5" is dropped even
      // when there is room.
      if (current.length >= maxLength) return current;
      return character === "." && current.includes(".") ? current : current + character;
    });
  };
  const key = (character: string, span?: number) => (
    <AtPrintKeyButton
      key={character}
      accessibilityLabel={character}
      text={character}
      span={span}
      disabled={disabled}
      onPress={append(character)}
    />
  );
  return (
    <KeyRow>
      <View style={styles.digits}>
        <KeyPad>
          {["123", "456", "789"].map((row) => (
            <KeyRow key={row}>{Array.from(row, (digit) => key(digit))}</KeyRow>
          ))}
          <KeyRow>
            {allowDecimal && key(".")}
            {key("0", 2)}
            {extraKey}
          </KeyRow>
        </KeyPad>
      </View>
      <View style={styles.actions}>
        <KeyPad>
          <AtPrintKeyButton
            accessibilityLabel="backspace"
            icon="backspace-outline"
            type="action"
            disabled={disabled}
            onPress={() => change((current) => current.slice(0, -1))}
          />
          <AtPrintKeyButton
            accessibilityLabel="clear"
            icon="close-circle-outline"
            type="action"
            disabled={disabled}
            onPress={() => setValue("")}
          />
          <AtPrintKeyButton
            accessibilityLabel="return"
            icon="keyboard-return"
            span={2}
            type="return"
            disabled={disabled}
            onPress={pressNext}
          />
        </KeyPad>
      </View>
    </KeyRow>
  );
};

const styles = StyleSheet.create({ digits: { flex: 3 }, actions: { flex: 1 } });
