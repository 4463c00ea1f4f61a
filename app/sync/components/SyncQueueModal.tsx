/*
 * Takes either the uploads or the downloads from the store, depending on the type, sorts them and
 * turns each into a SyncListItem. An empty list gives way to a message that everything is up to
 * date. As the files are read through selectors, the list follows the store while it is open.
 */
import { useMemo } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { EmptyState, type PopupProps, ROWS_COLUMN } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { IconButton } from "../../components/IconButton";
import { t } from "../../core/translator";
import { selectLocationId } from "../../state/auth/deviceAuth";
import { type FileDownload, selectDownloads } from "../state/fileDownload";
import { COMPLETE } from "../state/fileQueue";
import { type FileUpload, selectUploads } from "../state/fileUpload";
import { sortFiles, SyncType, toListedFile } from "../state/syncQueue";
import { SyncListItem } from "./SyncListItem";

/**
 * Files are converted row by row in renderItem, so only rows that FlatList renders cost anything.
 * Ids have to be unique within the list, as they are its keys.
 */
const Items = ({ items }: { readonly items: readonly (FileUpload | FileDownload)[] }) => {
  const locationId = useSelector(selectLocationId) ?? "";
  return (
    <FlatList
      data={items}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <SyncListItem {...toListedFile(item, locationId)} />}
    />
  );
};

interface Props extends PopupProps {
  /**
   * Changed records have no list here, only files.
   */
  readonly type: SyncType.FilesUp | SyncType.FilesDown;
}

/** Lists the files that are uploaded or downloaded, and how far each one is. */
export const SyncQueueModal = ({ type, cancel }: Props) => {
  const isUpload = type === SyncType.FilesUp;
  const uploads = useSelector(selectUploads);
  const downloads = useSelector(selectDownloads);
  // Sorting is repeated only when the type or one of the two collections changes, not on each
  // render.
  const items = useMemo(() => {
    // Completed downloads are left out, but completed uploads are not: an upload with the status
    // "complete" still appears, with the icon for Done. This is a function so that downloads are
    // filtered only when they are the ones shown.
    const waiting = () => downloads.values().filter(({ status }) => status !== COMPLETE);
    return sortFiles<FileUpload | FileDownload>(isUpload ? uploads.values() : waiting());
  }, [isUpload, uploads, downloads]);
  const title = isUpload ? t("File upload") : t("File download");
  return (
    <DialogBox size="full" close={cancel} accessibilityLabel={title}>
      <DialogBox.Header
        title={title}
        leftButtonItems={[
          <IconButton key="back" iconName="arrow-left" accessibilityLabel={t("Back")} onPress={cancel} />,
        ]}
      />
      <View style={styles.column}>
        {items.length > 0 ? (
          <Items items={items} />
        ) : (
          <EmptyState
            icon="cloud-check"
            header={t("Everything is up to date.")}
            caption={
              isUpload
                ? t("This is where you’ll see files syncing up to the cloud.")
                : t("This is where you’ll see files syncing down from the cloud.")
            }
          />
        )}
      </View>
    </DialogBox>
  );
};

const styles = StyleSheet.create({
  column: { flex: 1, ...ROWS_COLUMN },
});
