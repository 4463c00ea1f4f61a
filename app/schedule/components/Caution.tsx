import { StyleSheet, View } from "react-native";
import { Icon, Text, useAppTheme } from "../../components";

/** What speaks against a request. It can still be sent, and approved. */
export const Caution = ({ text }: { readonly text: string }) => {
  const { colors } = useAppTheme();
  return (
    <View style={styles.row}>
      <Icon name="alert" color={colors.orange700} />
      <Text role="alert" style={styles.text}>
        {text}
      </Text>
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: 8 },
  text: { flex: 1 },
});
