import { type ReactNode, useId } from "react";
import { StyleSheet, TextInput, type TextInputProps, View } from "react-native";
import { type AppTheme, FOCUS_RING_INSIDE, Text, typography, useDynamicStyleSheet } from "../../components";
import { hasKeyboardForNumbers, useNumberText } from "../../components/useNumberText";
import { fieldRow } from "./fieldRow";
import { Validation } from "./Validation";

interface Props extends TextInputProps {
  readonly label: string;
  readonly error?: string | null;
  /** Shown at the end of the row. */
  readonly right?: ReactNode;
}

/** A text field that looks like a row, without a frame of its own. */
export const ProfileInput = ({ label, error, right, style, ...rest }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const errorId = useId();
  const numberText = useNumberText(rest);
  return (
    <Validation error={error} errorId={errorId}>
      <View style={styles.row}>
        <TextInput
          aria-label={label}
          aria-invalid={!!error}
          aria-describedby={error ? errorId : undefined}
          // On a shared device the browser would suggest the data of somebody else.
          autoComplete="off"
          autoCorrect={false}
          {...rest}
          {...(hasKeyboardForNumbers(rest) && numberText)}
          style={[styles.input, style]}
        />
        <Text variant="caption" aria-hidden style={styles.label}>
          {label}
        </Text>
        {right}
      </View>
    </Validation>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: { flexDirection: "row", alignItems: "center" },
    // The input fills the row, so that a tap on the label focuses it too.
    input: {
      ...typography.body1,
      flex: 1,
      minWidth: 0,
      minHeight: fieldRow.minHeight,
      paddingHorizontal: fieldRow.paddingHorizontal,
      paddingTop: fieldRow.paddingVertical + typography.caption.lineHeight,
      paddingBottom: fieldRow.paddingVertical,
      color: colors.text,
      ...FOCUS_RING_INSIDE,
    },
    label: {
      position: "absolute",
      top: fieldRow.paddingVertical,
      left: fieldRow.paddingHorizontal,
      color: colors.textMuted,
      pointerEvents: "none",
    },
  });
