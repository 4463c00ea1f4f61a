/*
 * Shows a PDF in PdfView, with a loader over it until it reports that it has loaded. The address
 * comes from useFileAddress, and a failure there or in the view itself leads to the same error
 * text. Links pressed in the document are opened through the platform's links.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Loader, Text } from "../../components";
import { openOrTell } from "../../components/openOrTell";
import { useFileAddress } from "../../components/useFileAddress";
import { t } from "../../core/translator";
import { links } from "../../platform/links";
import { PdfView } from "../../platform/pdfView";
import type { ViewerProps } from "./types";

export const PDFViewer = ({ fileInfo, uri }: Pick<ViewerProps, "fileInfo" | "uri">) => {
  // On "error" the text appears above the pages while PdfView stays mounted, so a later onLoad
  // would take the text away again.
  const [state, setState] = useState<"loading" | "shown" | "error">("loading");
  const address = useFileAddress(uri, () => setState("error"));
  // A target that the device can't open is passed over silently. If one of the calls rejects, the
  // error goes on to openOrTell.
  const follow = async (target: string) => {
    if (await links.canOpen(target)) await links.open(target);
  };
  return (
    <View style={styles.viewer}>
      {state === "error" && (
        <Text role="alert" style={styles.error}>
          {t("We ran into an error displaying the %{fileExtension}", {
            fileExtension: fileInfo.fileExtension ?? "",
          })}
        </Text>
      )}
      <View style={styles.pages}>
        {address !== undefined && (
          <PdfView
            address={address}
            accessibilityLabel={fileInfo.name ?? t("Document")}
            onLoad={() => setState("shown")}
            onError={() => setState("error")}
            onLinkPress={(target) => void openOrTell(() => follow(target))}
          />
        )}
        {state === "loading" && <Loader containerStyle={styles.loader} />}
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  viewer: { flex: 1 },
  error: { padding: 16, textAlign: "center" },
  pages: { flex: 1 },
  loader: { position: "absolute", inset: 0 },
});
