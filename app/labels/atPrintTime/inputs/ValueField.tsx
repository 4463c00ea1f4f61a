import { StyleSheet } from "react-native";
import { type AppTheme, Text, useDynamicStyleSheet } from "../../../components";
import { InputField } from "./InputField";

interface Props {
  readonly label: string;
  readonly value: string;
  readonly isActive: boolean;
  readonly setActive: () => void;
}

/** A row for what is chosen on the control below the list. */
export const ValueField = ({ value, ...row }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <InputField {...row}>
      <Text variant="h6" numberOfLines={4} style={[styles.value, row.isActive && styles.active]}>
        {value}
      </Text>
    </InputField>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    value: { flexGrow: 1, flexShrink: 1, textAlign: "right" },
    active: { color: colors.primary },
  });
