/*
 * Lays out the photos of an item in a wrapping row and opens the pressed one in SmartImageModal.
 * The right to change a photo travels as onSavePhoto: without it the modal gets no menu.
 * PhotosBeside makes that callback from the item's commit and withholds it when the item is read
 * only.
 */
import { StyleSheet, View } from "react-native";
import { usePromisePortal } from "../../../components";
import { SmartImageModal } from "../../../files/SmartImageModal";
import type { CommitChange } from "../../saving/types";
import { PhotoActionMenu } from "./PhotoActionMenu";
import { PhotoItem, type ShownPhoto } from "./PhotoItem";
import { type PhotoActions, useSavePhotoActions } from "./useSavePhotoActions";

interface Props {
  /**
   * A photo that is still being saved has an empty entry. It is drawn and counted like the others,
   * but a press on it opens nothing.
   */
  readonly photos: readonly (ShownPhoto | null | undefined)[];
  readonly promptText: string;
  readonly isSaving?: boolean;
  /** Absent when the photos can't be changed. */
  readonly onSavePhoto: PhotoActions["onSavePhoto"] | undefined;
}

/** The photos of an item. A press opens one, which can be changed there. */
export const Photos = ({ photos, promptText, isSaving, onSavePhoto }: Props) => {
  const { showPortal } = usePromisePortal();
  // The modal hands its own complete to the menu, so that saving a change there closes the modal
  // too.
  const show = ({ id, fileURI }: ShownPhoto) =>
    showPortal(SmartImageModal, {
      uri: fileURI ?? "",
      fileId: id,
      title: promptText,
      renderActionMenu:
        onSavePhoto &&
        (({ complete }) => (
          <PhotoActionMenu complete={complete} resultId={id} filePath={fileURI ?? ""} onSave={onSavePhoto} />
        )),
    });
  return (
    <View aria-busy={isSaving} style={styles.photos}>
      {photos.map((photo) => (
        <PhotoItem
          key={photo?.id ?? "new"}
          photo={photo}
          hasMultiplePhotos={photos.length > 1}
          onPress={() => photo && show(photo)}
        />
      ))}
    </View>
  );
};

interface BesideProps extends Pick<Props, "photos" | "promptText"> {
  readonly itemResultId: string;
  readonly isReadOnly: boolean;
  readonly commit: CommitChange;
}

/** Photos that were added to an item of another type. */
export const PhotosBeside = ({ itemResultId, isReadOnly, commit, ...shown }: BesideProps) => {
  // Called even when the item is read only, since a hook can't depend on a condition. Its result
  // is then left out below.
  const { onSavePhoto } = useSavePhotoActions({ itemResultId, commit });
  return <Photos {...shown} onSavePhoto={isReadOnly ? undefined : onSavePhoto} />;
};

const styles = StyleSheet.create({
  photos: { flexDirection: "row", flexWrap: "wrap", justifyContent: "flex-end" },
});
