import { type ReactNode, useEffect, useRef } from "react";
import { StyleSheet, TextInput, type TextInputInstance } from "react-native";
import { type AppTheme, typography, useAppTheme, useDynamicStyleSheet } from "../../../components";
import { useAtPrintTime } from "../AtPrintTimeProvider";
import { InputField } from "./InputField";

interface Props {
  readonly label: string;
  readonly value: string;
  readonly isActive: boolean;
  readonly setActive: () => void;
  readonly onChangeText: (text: string) => void;
  readonly placeholder?: string;
  readonly maxLength?: number;
  /** What is typed takes the place of what is there. */
  readonly selectTextOnFocus?: boolean;
  /** Behind the text: its unit. */
  readonly right?: ReactNode;
}

/**
 * A row with a real text field: it takes what a connected keyboard types and what is pasted. The system's keyboard stays away,
 * since the flow has its own.
 */
export const AtPrintTimeTextInput = ({
  label,
  value,
  isActive,
  setActive,
  onChangeText,
  placeholder,
  maxLength,
  selectTextOnFocus,
  right,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { colors } = useAppTheme();
  const { handleNext } = useAtPrintTime();
  const field = useRef<TextInputInstance>(null);
  useEffect(() => {
    if (isActive) field.current?.focus();
  }, [isActive]);
  return (
    <InputField label={label} isActive={isActive} setActive={setActive} isStop={false}>
      <TextInput
        ref={field}
        aria-label={label}
        inputMode="none"
        autoComplete="off"
        submitBehavior="submit"
        cursorColor={colors.primary}
        placeholder={placeholder}
        placeholderTextColor={colors.placeholder}
        maxLength={maxLength}
        selectTextOnFocus={selectTextOnFocus}
        value={value}
        onChangeText={onChangeText}
        onFocus={isActive ? undefined : setActive}
        onSubmitEditing={() => handleNext()}
        style={[styles.field, isActive && styles.active]}
      />
      {right}
    </InputField>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    field: {
      ...typography.h5,
      flex: 1,
      minWidth: 96,
      minHeight: 48,
      textAlign: "right",
      color: colors.text,
      outlineWidth: 0,
    },
    active: { color: colors.primary },
  });
