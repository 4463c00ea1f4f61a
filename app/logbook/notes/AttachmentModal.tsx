import { StyleSheet, View } from "react-native";
import { IconButton, type PopupProps } from "../../components";
import { DialogFrame } from "../../components/portal/Layer";
import { useEndWhenClosed } from "../../components/portal/useEndWhenClosed";
import { darkTheme, layoutMetrics, ThemeProvider } from "../../components/theme";
import { t } from "../../core/translator";
import { SmartVideoPlayer } from "./SmartVideoPlayer";

interface Props extends PopupProps {
  readonly fileId?: string | null;
  readonly fileExtension?: string | null;
  readonly path?: string | null;
}

/** Plays a film over the whole screen. */
export const AttachmentModal = ({ fileId, fileExtension, path, open, cancel }: Props) => {
  useEndWhenClosed({ open, cancel });
  return (
    <ThemeProvider value={darkTheme}>
      <DialogFrame accessibilityLabel={t("Video")} onDismiss={cancel} style={styles.frame}>
        <View style={styles.bar}>
          <IconButton
            iconName="close"
            size={layoutMetrics.icon.xlg}
            accessibilityLabel={t("Close")}
            onPress={cancel}
          />
        </View>
        <SmartVideoPlayer fileId={fileId} fileExtension={fileExtension} uri={path} />
      </DialogFrame>
    </ThemeProvider>
  );
};

const styles = StyleSheet.create({
  frame: { backgroundColor: "black" },
  bar: { flexDirection: "row", padding: 4, backgroundColor: darkTheme.colors.gray200 },
});
