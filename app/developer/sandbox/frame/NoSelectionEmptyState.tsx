/*
 * Fills the frame with a centred message while no component is active, in the colours of the
 * sandbox's theme rather than the app's.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components/Text";
import { useTheme } from "../core/theme";

export const NoSelectionEmptyState = () => {
  const { colors } = useTheme();
  return (
    <View style={[styles.whole, { backgroundColor: colors.surface }]}>
      <Text style={{ color: colors.text }}>No component selected</Text>
    </View>
  );
};

const styles = StyleSheet.create({ whole: { flex: 1, alignItems: "center", justifyContent: "center" } });
