import { Switch as NativeSwitch, type SwitchProps } from "react-native";
import { useAppTheme } from "./theme";

interface Props extends Pick<SwitchProps, "disabled" | "style"> {
  readonly value: boolean;
  readonly onValueChange: (value: boolean) => void;
  readonly accessibilityLabel: string;
}

export const Switch = ({ value, disabled = false, accessibilityLabel, style, ...rest }: Props) => {
  const { colors } = useAppTheme();
  return (
    <NativeSwitch
      {...rest}
      aria-label={accessibilityLabel}
      value={value}
      disabled={disabled}
      trackColor={{ false: colors.border, true: colors.blue500 }}
      thumbColor={colors.white1}
      style={[disabled && { opacity: value ? 0.4 : 0.6 }, style]}
    />
  );
};
