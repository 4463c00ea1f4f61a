/*
 * Opens the action sheet for a fixed file through the portal when the button is pressed. Its star
 * action opens an alert through the same function, with the file's name as text.
 */
import { StyleSheet, View } from "react-native";
import { Button, usePromisePortal } from "../../../components";
import { AlertModal } from "../../../components/AlertModal";
import { FileActionSheet } from "../../../library/components/FileActionSheet";
import type { SandboxEntry } from "../types";

/**
 * The content lies inline in html and fileURI is null; the sandbox page for File has the reverse
 * case, a URI with null html.
 */
const FILE = {
  name: "HTML page",
  fileURI: null,
  fileExtension: "html",
  html: "<p>This page tests how files of one's own are shown. It has a few plain sentences.&nbsp;</p>",
};

const FileActionSheetSandbox = () => {
  const { showPortal } = usePromisePortal();
  const showSheet = () =>
    showPortal(FileActionSheet, {
      fileInfo: FILE,
      handleStarPress: () => showPortal(AlertModal, { title: "Star pressed", text: FILE.name }),
    });
  return (
    <View style={styles.page}>
      <Button onPress={showSheet}>Show FileActionSheet</Button>
    </View>
  );
};

const styles = StyleSheet.create({ page: { margin: 30 } });

const fileActionSheet: SandboxEntry = { name: "FileActionSheet", components: { FileActionSheetSandbox } };

export default fileActionSheet;
