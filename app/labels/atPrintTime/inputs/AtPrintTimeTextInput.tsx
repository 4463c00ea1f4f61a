import { type ReactNode, useEffect, useRef } from "react";
import { StyleSheet, TextInput, type TextInputInstance, type TextStyle } from "react-native";
import {
  type AppTheme,
  layoutMetrics,
  typography,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../../components";
import { useNumberText } from "../../../components/useNumberText";
import { keepNumeric } from "../../../core/numbers/numberText";
import { useAtPrintTime } from "../AtPrintTimeProvider";
import { InputField } from "./InputField";

interface Props {
  readonly label: string;
  readonly names?: string;
  readonly value: string;
  readonly isActive: boolean;
  readonly setActive: () => void;
  readonly onChangeText: (text: string) => void;
  readonly placeholder?: string;
  readonly isNumber?: boolean;
  /** Selects the present text, so that typing replaces it. */
  readonly selectTextOnFocus?: boolean;
  /** False while the value comes from elsewhere, such as a scale. */
  readonly editable?: boolean;
  /** Grows with its text. */
  readonly multiline?: boolean;
  /** Shown behind the text, such as a unit. */
  readonly right?: ReactNode;
}

/** Browsers have this in place of `setSelection`. Without it, the cursor begins before the first letter. */
interface BrowserField {
  readonly value: string;
  setSelectionRange(start: number, end: number): void;
}

/** The id of the text field of the active input. */
export const MARKED_FIELD = "at-print-time-field";

const goToEnd = (field: TextInputInstance): void => {
  const { value = "" } = field as unknown as Partial<BrowserField>;
  (field as unknown as Partial<BrowserField>).setSelectionRange?.(value.length, value.length);
};

/**
 * A row with a real text field, so that connected keyboards and pasting work. The system's on-screen keyboard stays
 * hidden, since the flow has its own.
 */
export const AtPrintTimeTextInput = ({
  label,
  names,
  value,
  isActive,
  setActive,
  onChangeText,
  placeholder,
  isNumber,
  selectTextOnFocus,
  editable,
  multiline,
  right,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { colors } = useAppTheme();
  const { handleNext } = useAtPrintTime();
  const field = useRef<TextInputInstance>(null);
  const numberText = useNumberText({ value, onChangeText: (text) => onChangeText(keepNumeric(text)) });
  useEffect(() => {
    if (!isActive || !field.current || field.current.isFocused()) return;
    field.current.focus();
    if (multiline) goToEnd(field.current);
  }, [isActive, multiline]);
  // A press on the active row has taken the focus from its field.
  const activate = isActive ? () => field.current?.focus() : setActive;
  return (
    <InputField label={label} names={names} isActive={isActive} setActive={activate} isStop={false}>
      <TextInput
        ref={field}
        id={isActive ? MARKED_FIELD : undefined}
        aria-label={label}
        inputMode="none"
        autoComplete="off"
        submitBehavior="submit"
        cursorColor={colors.primary}
        placeholder={placeholder}
        placeholderTextColor={colors.placeholder}
        selectTextOnFocus={selectTextOnFocus}
        readOnly={editable === false}
        multiline={multiline}
        {...(isNumber ? numberText : { value, onChangeText })}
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
      minHeight: layoutMetrics.touchTarget,
      textAlign: "right",
      paddingVertical: (layoutMetrics.touchTarget - typography.h5.lineHeight) / 2,
      color: colors.text,
      outlineWidth: 0,
      // Without these, browsers don't size the field by its text.
      ...({ fieldSizing: "content", resize: "none" } as TextStyle),
    },
    active: { color: colors.primary },
  });
