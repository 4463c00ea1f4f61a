/*
 * Draws the bar above an open file, with the close button, the file's name and the menu button. It
 * holds no state, and both buttons just call the handlers that the parent passes in.
 */
import { StyleSheet, View } from "react-native";
import { IconButton, useAppTheme } from "../../components";
import { DialogTitle } from "../../components/portal/Layer";
import { t } from "../../core/translator";
import type { FileInfo } from "../fileInfo";

interface Props {
  readonly fileInfo: FileInfo;
  readonly openMenu: () => void;
  readonly close: () => void;
  /**
   * When true, an empty box takes the place of the menu button. With nothing there, the title
   * would grow to that side and move off centre.
   */
  readonly hideActionMenu?: boolean;
}

export const FileViewerHeader = ({ fileInfo, openMenu, close, hideActionMenu = false }: Props) => {
  const { colors } = useAppTheme();
  return (
    <View style={[styles.header, { borderBottomColor: colors.divider }]}>
      <IconButton iconName="window-close" accessibilityLabel={t("Close")} onPress={close} />
      <DialogTitle variant="subtitle1" numberOfLines={1} style={styles.title}>
        {fileInfo.name}
      </DialogTitle>
      {hideActionMenu ? (
        <View style={styles.balance} />
      ) : (
        <IconButton iconName="dots-vertical" accessibilityLabel={t("More")} onPress={openMenu} />
      )}
    </View>
  );
};

/**
 * The title takes all the width that the two sides leave, and a name too long for one line is cut.
 */
const styles = StyleSheet.create({
  header: { minHeight: 56, flexDirection: "row", alignItems: "center", padding: 4, borderBottomWidth: 1 },
  title: { flex: 1, paddingHorizontal: 8, textAlign: "center" },
  // As wide as the button on the other side, so that the title is centred.
  balance: { width: 48 },
});
