import { StyleSheet, View } from "react-native";
import { useAppTheme } from "./theme";

export const Divider = () => {
  const { colors } = useAppTheme();
  return <View style={[styles.line, { backgroundColor: colors.divider }]} />;
};

const styles = StyleSheet.create({ line: { height: 1, alignSelf: "stretch" } });
