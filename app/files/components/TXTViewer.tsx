/*
 * Reads a text file and shows it as selectable text. A local file is read in place, while a remote
 * one is first downloaded to a temporary copy. The result is stored with its uri, so that
 * rendering can tell whether it belongs to the present file.
 */
import { useEffect, useState } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { Loader, Text } from "../../components";
import { t } from "../../core/translator";
import { newId } from "../../core/uuid";
import { files } from "../../platform/files";
import { checkIsRemoteURI } from "../fileReference";
import type { ViewerProps } from "./types";
import { ViewerMessage } from "./ViewerMessage";

const readText = async (uri: string): Promise<string> => {
  if (!checkIsRemoteURI(uri)) return files.readText(uri.replace("file://", ""));
  // A new name for each read keeps two reads at once from overwriting or removing each other's
  // copy.
  const copy = `shown/${newId()}.txt`;
  try {
    const status = await files.download(uri, copy);
    if (status < 200 || status > 299) throw new Error(`The file store answered with status ${status}`);
    // The await matters: without it, the finally block would remove the copy before it has been
    // read.
    return await files.readText(copy);
  } finally {
    await files.remove(copy);
  }
};

export const TXTViewer = ({ uri, onFullScreenPress }: Pick<ViewerProps, "uri" | "onFullScreenPress">) => {
  // Undefined means that nothing has been read yet, and a null text that reading failed.
  const [content, setContent] = useState<{ readonly uri: string; readonly text: string | null }>();
  useEffect(() => {
    if (!uri) return;
    let isWanted = true;
    const show = (text: string | null) => isWanted && setContent({ uri, text });
    readText(uri).then(show, () => show(null));
    // A slow read of an earlier uri, or one that ends after unmounting, must not replace the
    // content.
    return () => void (isWanted = false);
  }, [uri]);

  // Right after a change of uri the old text is still in state, and the comparison hides it.
  if (!content || content.uri !== uri) return <Loader delay={300} />;
  if (content.text === null) return <ViewerMessage description={t("This text could not be read.")} />;
  return (
    <ScrollView
      style={styles.place}
      contentContainerStyle={[styles.page, onFullScreenPress && styles.belowButton]}
    >
      <Text selectable>{content.text}</Text>
    </ScrollView>
  );
};

const styles = StyleSheet.create({
  place: { flex: 1 },
  page: { padding: 16 },
  belowButton: { paddingTop: 80 },
});
