import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import { lightTheme } from "../../../components/theme";

export const Tag = ({ tag }: { readonly tag: string }) => (
  <View style={styles.chip}>
    <Text variant="subtitle2" numberOfLines={1} style={styles.text}>
      {tag}
    </Text>
  </View>
);

// The light theme's colours, since the chip looks the same in both themes.
const { colors } = lightTheme;

const styles = StyleSheet.create({
  chip: {
    height: 32,
    minWidth: 32,
    alignItems: "center",
    justifyContent: "center",
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: 16,
    borderColor: colors.gray400,
    backgroundColor: colors.white1,
  },
  text: { textAlign: "center", color: colors.black2 },
});
