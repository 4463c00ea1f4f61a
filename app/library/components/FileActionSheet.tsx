/*
 * Offers the actions for one file in a sheet from the bottom: starring it and, where possible,
 * printing it. The sheet receives the file as it was when opened, but takes its current state from
 * the files graph and its star from the favourites. Each action starts first and then asks the
 * sheet to close. Starring is left to the caller, while printing and its error message are handled
 * here.
 */
import { StyleSheet, View } from "react-native";
import { type PopupProps, Text, useAppTheme } from "../../components";
import { BottomSheet } from "../../components/BottomSheet";
import { ResolveUriImage } from "../../components/image/ResolveUriImage";
import { useIsForAll } from "../../components/portal/PromisePortal";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { attempt } from "../../core/async/attempt";
import { t } from "../../core/translator";
import { type FileInfo, getFileKind } from "../../files/fileInfo";
import { isPrintAvailable, printDocument } from "../printDocument";
import { getLineageRecursive } from "../tree";
import { useFilesGraph } from "../useFilesGraph";
import { FileIcon } from "./FileIcon";

interface Props extends PopupProps {
  readonly fileInfo: FileInfo;
  /** Whether to show the name of the file, which the file viewer shows already. */
  readonly includeHeader?: boolean;
  /**
   * `starred` is the state before the press, so true means that the star is to be removed.
   */
  readonly handleStarPress: (fileId: string, starred: boolean) => void;
}

export const FileActionSheet = ({
  fileInfo: opened,
  includeHeader = true,
  handleStarPress,
  open,
  cancel,
  requestClose,
}: Props) => {
  const { colors } = useAppTheme();
  useIsForAll();
  const { graph, favoriteFiles } = useFilesGraph();
  // `opened` may be outdated, for example from before the file was downloaded, so we look it up again.
  const lineage = graph && getLineageRecursive(graph, opened.id ?? "");
  // A lineage ends with the file itself, hence the last element. Until there is a lineage, the
  // file that was passed in has to do.
  const fileInfo: FileInfo = lineage?.at(-1) ?? opened;
  // The library no longer has the file for whoever is signed in.
  const isGone = opened.id !== undefined && lineage === null;
  // Compares ids rather than objects, since the graph and the favourites need not share the same
  // object for a file.
  const isStarred = favoriteFiles.some(({ id }) => id === fileInfo.id);
  const name = fileInfo.name ?? t("File");
  // The sheet has usually been asked to close before printing ends, so a failure is reported in a
  // snackbar, which doesn't depend on the sheet.
  const print = async () => {
    const isPrinted = await attempt("FILE_NOT_PRINTED", () => printDocument(fileInfo));
    if (!isPrinted) SnackbarManager.show(t("%{name} could not be printed.", { name }));
  };
  // Doesn't wait for the action, so a slow print job can't hold the sheet open.
  const closeAfter = (action: () => unknown) => () => {
    void action();
    requestClose();
  };
  // A file that is gone hides the sheet even while `open` is still true. The header shows a
  // preview only for an image that has a `fileURI`, and the icon otherwise. The row for printing
  // is missing if the file can't be printed.
  return (
    <BottomSheet
      visible={open && !isGone}
      onClose={cancel}
      accessibilityLabel={name}
      overlayAccessibilityLabel={t("Close")}
      renderHeader={() =>
        includeHeader && (
          <View style={[styles.header, { borderBottomColor: colors.divider }]}>
            {fileInfo.fileURI && getFileKind(fileInfo) === "image" ? (
              <ResolveUriImage aria-hidden uri={fileInfo.fileURI} style={styles.image} />
            ) : (
              <FileIcon file={fileInfo} />
            )}
            <Text variant="subtitle1" numberOfLines={1} style={styles.name}>
              {name}
            </Text>
          </View>
        )
      }
      renderContent={() => (
        <>
          <BottomSheet.RowItem
            text={isStarred ? t("Remove star") : t("Star")}
            iconName={isStarred ? "star" : "star-outline"}
            iconColor={isStarred ? colors.orange600 : colors.textMuted}
            onPress={closeAfter(() => handleStarPress(fileInfo.id ?? "", isStarred))}
          />
          {isPrintAvailable(fileInfo) && (
            <BottomSheet.RowItem
              text={t("Print")}
              iconName="printer"
              iconColor={colors.gray800}
              onPress={closeAfter(print)}
            />
          )}
        </>
      )}
    />
  );
};

const styles = StyleSheet.create({
  header: {
    flexDirection: "row",
    alignItems: "center",
    gap: 16,
    padding: 16,
    paddingTop: 0,
    borderBottomWidth: 1,
  },
  image: { width: 40, height: 40, borderRadius: 4 },
  name: { flex: 1 },
});
