import { StyleSheet, View } from "react-native";
import { useDispatch } from "react-redux";
import { Button, type PopupProps, Text, layoutMetrics, useAppTheme } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { useIsForAll } from "../../components/portal/PromisePortal";
import { attemptOrTell } from "../../core/toaster";
import { t } from "../../core/translator";
import { kiosk } from "../../platform/kiosk";

/** Explains why this application wants to install another one, and opens the system's setting for that. */
export const TarvoUpdateModal = ({ cancel }: PopupProps) => {
  useIsForAll();
  return (
    <DialogBox title={t("Kevra Label Printer Update")} close={cancel}>
      <NeedsPermissionsContent closeDialog={cancel} />
    </DialogBox>
  );
};

const NeedsPermissionsContent = ({ closeDialog }: { readonly closeDialog: () => void }) => {
  const { colors } = useAppTheme();
  const dispatch = useDispatch();
  const grant = () => {
    closeDialog();
    void attemptOrTell(dispatch, () => kiosk.openInstallSettings(), t("The settings could not be opened."));
  };
  return (
    <>
      <DialogBox.Content>
        <View style={styles.row}>
          <Text>{t("Install permission:")}</Text>
          <Text style={{ color: colors.error }}>{t("Not Granted")}</Text>
        </View>
        <Text style={styles.paragraph}>
          {t(
            "Kevra needs to update our label printer app to ensure you receive the latest security patches and fixes.",
          )}
        </Text>
        <Text style={styles.paragraph}>{t("We need your permission to make this update.")}</Text>
        <Text style={styles.paragraph}>
          {t("Tap Grant Permission to see the Settings page (Install unknown apps) to allow this update.")}
        </Text>
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button asLink onPress={closeDialog}>
          {t("I'll do this later")}
        </Button>
        <Button onPress={grant}>{t("Grant Permission")}</Button>
      </DialogBox.Footer>
    </>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: layoutMetrics.margin.sm },
  paragraph: { marginTop: layoutMetrics.margin.md },
});
