import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, Text, useAppTheme } from "../../components";
import type { FlagMessage } from "../rules/flagMessages";

interface Props extends FlagMessage {
  readonly style?: StyleProp<ViewStyle>;
}

/** What the company's rules say about a punch. It is red when a manager will look at the punch. */
export const FlagFooterMessage = ({ message, hasFlag, style }: Props) => {
  const { colors } = useAppTheme();
  return (
    <View style={[styles.row, style]}>
      {hasFlag && <Icon name="flag" size={16} color={colors.error} />}
      <Text variant="subtitle2" style={[styles.text, hasFlag && { color: colors.error }]}>
        {message}
      </Text>
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: 8 },
  text: { flexShrink: 1 },
});
