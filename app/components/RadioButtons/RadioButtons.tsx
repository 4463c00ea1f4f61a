/*
 * Lays out all options at once in a radio group and compares each with `value` to find the
 * selected row. It passes no `onSelectAgain`, so pressing that row again does nothing.
 */
import { View } from "react-native";
import { moveAmongRadios } from "../focus";
import { RadioButton, type RadioLook, type RadioOption, type RadioValue } from "./RadioButton";

interface Props<Value extends RadioValue> extends RadioLook {
  readonly data: readonly RadioOption<Value>[];
  readonly value: Value | null | undefined;
  /**
   * An option with its own `onValueChange` calls that instead.
   */
  readonly onValueChange: (value: Value) => void;
  /**
   * `true` disables every option; `false` leaves each its own setting. While `true`, options are
   * copied on each drawing, so the memoized rows are drawn again.
   */
  readonly disabled?: boolean;
  readonly accessibilityLabel: string;
}

/** A choice of one among a few options, which stand one below the other. */
export const RadioButtons = <Value extends RadioValue>({
  data,
  value,
  onValueChange,
  disabled = false,
  accessibilityLabel,
  ...look
}: Props<Value>) => (
  <View
    role="radiogroup"
    onKeyDown={moveAmongRadios}
    aria-label={accessibilityLabel}
    style={{ alignSelf: "stretch" }}
  >
    {data.map((option) => (
      <RadioButton
        {...look}
        key={String(option.value)}
        option={disabled ? { ...option, disabled } : option}
        isSelected={option.value === value}
        onSelect={onValueChange}
      />
    ))}
  </View>
);
