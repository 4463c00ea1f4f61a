import { StyleSheet, View } from "react-native";
import { Heading, IconButton } from "../../../components";
import { t } from "../../../core/translator";

export const SettingsHeader = ({ close }: { readonly close: () => void }) => (
  <View style={styles.header}>
    <IconButton iconName="close" size={28} accessibilityLabel={t("Close")} onPress={close} />
    <Heading variant="h6">{t("Printer Settings")}</Heading>
  </View>
);

const styles = StyleSheet.create({
  header: { flexDirection: "row", alignItems: "center", gap: 8, minHeight: 64, paddingHorizontal: 8 },
});
