/*
 * Full-size dialog that explains a refusal and offers nothing but closing. The icon at the top,
 * the button at the bottom and the dialog itself share one `close` callback, so the caller needn't
 * tell them apart.
 */
import { StyleSheet, View } from "react-native";
import { Button, IconButton, Text } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { t } from "../../../core/translator";

interface Props {
  readonly warningText: string;
  /**
   * Left out when the time of the last sync doesn't matter to the refusal; its line is then not
   * rendered.
   */
  readonly lastSyncTime?: string;
  readonly close: () => void;
}

/** Tells why the device cannot be reset now. */
export const WarningModal = ({ warningText, lastSyncTime, close }: Props) => (
  <DialogBox size="full" accessibilityLabel={t("Warning")} close={close}>
    <View style={styles.top}>
      <IconButton iconName="close" accessibilityLabel={t("Close")} onPress={close} />
    </View>
    <View style={styles.page}>
      <Text>{warningText}</Text>
      {lastSyncTime !== undefined && (
        <Text variant="subtitle1" aria-label={t("Last Sync")} style={styles.time}>
          {t("Synced %{lastSyncTime}", { lastSyncTime })}
        </Text>
      )}
      <Button type="red" size="large" onPress={close} style={styles.close}>
        {t("Close")}
      </Button>
    </View>
  </DialogBox>
);

/**
 * `page` fills the height left below the icon, which lets the automatic top margin of `close` push
 * the button to the bottom.
 */
const styles = StyleSheet.create({
  top: { flexDirection: "row", padding: 8 },
  page: { flex: 1, width: "100%", maxWidth: 512, alignSelf: "center", padding: 16 },
  time: { marginVertical: 16, textAlign: "center" },
  close: { marginTop: "auto" },
});
