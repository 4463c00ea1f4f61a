/*
 * Draws the bar above the settings, with the close button, the title and, if its flag is on, a
 * button that leads to the setup wizard.
 */
import { StyleSheet, View } from "react-native";
import { Heading, IconButton } from "../../../components";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { t } from "../../../core/translator";
import { useHistory } from "../../../router";
import { WIZARD_ROOT } from "../wizard/paths";

export const SettingsHeader = ({ close }: { readonly close: () => void }) => (
  <View style={styles.header}>
    <IconButton iconName="close" size={28} accessibilityLabel={t("Close")} onPress={close} />
    <Heading variant="h6" style={styles.title}>
      {t("Printer Settings")}
    </Heading>
    {isFlagEnabled("ADD_PRINTER_WORKFLOW") && <AddPrinter />}
  </View>
);

/**
 * A component of its own, so that the history is looked up just where the button is shown. Pushing
 * the wizard's root makes Pages show the wizard in place of the settings.
 */
const AddPrinter = () => {
  const history = useHistory();
  return (
    <IconButton
      iconName="plus"
      accessibilityLabel={t("Add printer")}
      onPress={() => history.push(WIZARD_ROOT)}
    />
  );
};

const styles = StyleSheet.create({
  title: { flex: 1 },
  header: { flexDirection: "row", alignItems: "center", gap: 8, minHeight: 64, paddingHorizontal: 8 },
});
