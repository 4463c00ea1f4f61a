/*
 * Fills the screen with one file under a header with its name and a close button. The file passed
 * in is only a starting point: useLatestFile supplies the current record, and the content waits
 * for it while the title can already be shown. That record then decides between a notice, the
 * state of the download and the viewer itself.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { IconButton, type PopupProps, Text } from "../../../components";
import { DialogFrame, DialogTitle } from "../../../components/portal/Layer";
import { useEndWhenClosed } from "../../../components/portal/useEndWhenClosed";
import { type AppTheme, useDynamicStyleSheet } from "../../../components/theme";
import { t } from "../../../core/translator";
import { FileViewerWithURIResolver } from "../../../files/components/FileViewer";
import { FileViewerContent } from "../../../files/components/FileViewerContent";
import { isOnDevice } from "../../../files/downloadStatus";
import { type FileInfo, getFileName } from "../../../files/fileInfo";
import { useLatestFile } from "../../../files/useLatestFile";
import { device } from "../../../platform/device";

interface Props extends PopupProps {
  readonly fileInfo: FileInfo;
}

/** Shows a file over the whole screen. */
export const FileViewModal = ({ fileInfo, open, cancel, requestClose }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // The same cancel also serves as the frame's onDismiss, whereas the close button goes through
  // requestClose.
  useEndWhenClosed({ open, cancel });
  const latest = useLatestFile(fileInfo);
  // Falls back to the record passed in, so that the title has a name from the first render.
  const file = latest ?? fileInfo;
  const { fileExtension, fileURI } = file;
  const getContent = () => {
    // Checks latest, not file: file is always set, so it couldn't tell that the current record is
    // still absent.
    if (!latest) return null;
    // Comes before the check for the download, so that nobody on Android waits for a film that
    // can't be played there afterwards.
    if (fileExtension === "mov" && device.info.systemName === "Android")
      return (
        <Text variant="subtitle1" style={styles.title}>
          {t("Sorry, .mov files are not currently supported on this device")}
        </Text>
      );
    // Says how far its download is.
    if (!isOnDevice(file)) return <FileViewerContent file={file} />;
    // Reached only when the file is on the device. Full screen is switched off because the dialog
    // already covers the screen.
    return <FileViewerWithURIResolver fileInfo={file} uri={fileURI} allowFullscreen={false} />;
  };
  return (
    <DialogFrame onDismiss={cancel} style={styles.screen}>
      <View style={styles.header}>
        <IconButton iconName="close" accessibilityLabel={t("Close")} onPress={requestClose} />
        <DialogTitle style={styles.title}>{getFileName(file)}</DialogTitle>
        <View style={styles.balance} />
      </View>
      <ScrollView contentContainerStyle={styles.content}>{getContent()}</ScrollView>
    </DialogFrame>
  );
};

/**
 * The title takes the space between two parts of fixed width, and flexGrow lets the content fill
 * the screen even when it is short.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    screen: { backgroundColor: colors.surface },
    header: {
      height: 60,
      flexDirection: "row",
      alignItems: "center",
      paddingHorizontal: 8,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
    },
    title: { flex: 1, textAlign: "center" },
    // As wide as the close button on the other side, so that the title is centred.
    balance: { width: 48 },
    content: { flexGrow: 1, padding: 16 },
  });
