/*
 * Draws its label on a band of the theme's surface colour. It has no value, and nothing ties it to
 * the controls below but their order.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components/Text";
import { useTheme } from "../core/theme";

/** A title above the controls that follow. */
export const LabelControl = ({ label }: { readonly label: string }) => {
  const { colors } = useTheme();
  return (
    <View style={[styles.band, { backgroundColor: colors.surface }]}>
      <Text variant="subtitle2" style={{ color: colors.text }}>
        {label}
      </Text>
    </View>
  );
};

const styles = StyleSheet.create({ band: { padding: 8 } });
