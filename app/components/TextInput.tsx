import { type ReactNode, type Ref, useId, useState } from "react";
import {
  TextInput as NativeTextInput,
  type TextInputInstance,
  type TextInputProps as NativeTextInputProps,
  StyleSheet,
  View,
} from "react-native";
import { Text } from "./Text";
import { type AppTheme, layoutMetrics, typography, useAppTheme, useDynamicStyleSheet } from "./theme";
import { hasKeyboardForNumbers, useNumberText } from "./useNumberText";

export interface TextInputProps extends NativeTextInputProps {
  readonly ref?: Ref<TextInputInstance>;
  readonly label: string;
  /** What is wrong with the entry, in words. */
  readonly error?: string | null;
  /** Drawn at the end of the field. */
  readonly right?: ReactNode;
}

/** Gives a field the focus when its screen opens, so that people can type without a tap. Given as the field's `ref`. */
export const focusAtOnce = (field: TextInputInstance | null): void => field?.focus();

export const TextInput = ({ label, error, right, style, onFocus, onBlur, ...rest }: TextInputProps) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const [isFocused, setIsFocused] = useState(false);
  const errorId = useId();
  const numberText = useNumberText(rest);
  return (
    <View style={styles.container}>
      <Text variant="subtitle2" aria-hidden>
        {label}
      </Text>
      <View style={[styles.field, isFocused && styles.focused, error != null && styles.wrong]}>
        <NativeTextInput
          aria-label={label}
          aria-invalid={error != null}
          aria-describedby={error == null ? undefined : errorId}
          placeholderTextColor={colors.placeholder}
          {...rest}
          {...(hasKeyboardForNumbers(rest) && numberText)}
          onFocus={(event) => {
            setIsFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setIsFocused(false);
            onBlur?.(event);
          }}
          style={[styles.input, rest.multiline && styles.multiline, style]}
        />
        {right}
      </View>
      {error != null && (
        <Text id={errorId} role="alert" variant="body2" style={styles.error}>
          {error}
        </Text>
      )}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    container: { alignSelf: "stretch", gap: 8 },
    field: {
      minHeight: layoutMetrics.inputHeight,
      flexDirection: "row",
      alignItems: "center",
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
    },
    focused: { borderColor: colors.primary, boxShadow: `0 0 0 1px ${colors.primary}` },
    wrong: { borderColor: colors.error },
    input: {
      ...typography.body1,
      flex: 1,
      minWidth: 0,
      alignSelf: "stretch",
      paddingHorizontal: 16,
      // The field shows the focus.
      outlineWidth: 0,
      color: colors.text,
    },
    multiline: { minHeight: 80, paddingVertical: 12, textAlignVertical: "top" },
    error: { color: colors.error },
  });
