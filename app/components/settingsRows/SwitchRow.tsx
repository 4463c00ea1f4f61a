import type { ReactNode } from "react";
import { View } from "react-native";
import { Switch } from "../Switch";
import { Text } from "../Text";
import { useDynamicStyleSheet } from "../theme";
import { rowSheet } from "./rowSheet";
import { OUT_OF_REACH } from "./SplitRow";

interface Props<Name extends string> {
  /** The setting's key, handed back on change. */
  readonly name: Name;
  readonly title: string;
  readonly details?: string;
  readonly accessibilityLabel?: string;
  readonly value: boolean;
  readonly onSwitchChange: (name: Name, value: boolean) => void;
  readonly isDisabled?: boolean;
  readonly disabledMessage?: string;
  /** Under the row while the switch is on. */
  readonly toggleOnContent?: ReactNode;
}

/** A settings row with a switch. */
export const SwitchRow = <Name extends string>({
  name,
  title,
  details,
  accessibilityLabel = title,
  value,
  onSwitchChange,
  isDisabled = false,
  disabledMessage,
  toggleOnContent,
}: Props<Name>) => {
  const styles = useDynamicStyleSheet(rowSheet);
  return (
    <View style={styles.row}>
      <View style={styles.content}>
        <View style={styles.texts}>
          <Text style={isDisabled && styles.muted}>{title}</Text>
          {isDisabled && disabledMessage && (
            <Text variant="caption" style={[styles.muted, styles.below]}>
              {disabledMessage}
            </Text>
          )}
          {details && (
            <Text variant="caption" style={[styles.muted, styles.below]}>
              {details}
            </Text>
          )}
        </View>
        <Switch
          value={value}
          disabled={isDisabled}
          accessibilityLabel={accessibilityLabel}
          onValueChange={() => onSwitchChange(name, !value)}
        />
      </View>
      {value && toggleOnContent && <View {...(isDisabled && OUT_OF_REACH)}>{toggleOnContent}</View>}
    </View>
  );
};
