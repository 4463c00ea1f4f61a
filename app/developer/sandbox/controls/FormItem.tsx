/*
 * Puts a visible label above a control. The group around both carries the same name, so that chips
 * or swatches inside can be told apart from those of another control.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components/Text";
import { useTheme } from "../core/theme";

interface Props {
  readonly label: string;
  readonly children: ReactNode;
}

export const FormItem = ({ label, children }: Props) => {
  const { colors } = useTheme();
  return (
    <View role="group" aria-label={label} style={styles.item}>
      <Text variant="overline" style={{ color: colors.text }}>
        {label}
      </Text>
      {children}
    </View>
  );
};

const styles = StyleSheet.create({ item: { gap: 4 } });
