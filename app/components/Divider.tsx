import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useAppTheme } from "./theme";

export const Divider = ({ style }: { readonly style?: StyleProp<ViewStyle> }) => {
  const { colors } = useAppTheme();
  return <View style={[styles.line, { backgroundColor: colors.gray200 }, style]} />;
};

const styles = StyleSheet.create({ line: { height: 1, alignSelf: "stretch" } });
