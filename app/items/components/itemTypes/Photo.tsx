import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { usePromisePortal } from "../../../components";
import { t } from "../../../core/translator";
import { SmartImageModal } from "../../../files/SmartImageModal";
import { useUnsavedAnswer } from "../../saving/unsavedAnswers";
import { ItemTypeButton } from "../itemParts/ItemTypeButton";
import { PhotoActionMenu } from "./PhotoActionMenu";
import { PhotoItem, type ShownPhoto } from "./PhotoItem";
import type { ItemControlProps } from "./types";
import { useSavePhotoActions } from "./useSavePhotoActions";

graphql`
  fragment Photo_itemResult on ItemResult {
    completionTimestamp
    resultCompanyFile {
      id
      fileURI
      thumbnail {
        id
        fileURI
      }
    }
    resultCompanyFiles {
      id
      fileURI
      thumbnail {
        id
        fileURI
      }
    }
    itemTemplate {
      allowGalleryImage
    }
  }
`;

/** One photo or several, taken or chosen. */
export const Photo = ({
  itemResult,
  itemTemplate,
  promptText,
  commit,
  isReadOnly,
  isSaving,
}: ItemControlProps) => {
  const { showPortal } = usePromisePortal();
  const { resultCompanyFiles, resultCompanyFile, completionTimestamp, isMarkedNA } = itemResult;
  const { onTakePhoto, onUploadPhoto, onSavePhoto } = useSavePhotoActions({
    itemResultId: itemResult.id,
    commit,
  });
  const isAdding = useUnsavedAnswer(itemResult.id)?.changes.photos !== undefined && isSaving;

  // What didn't apply can still be photographed.
  const isAnswered = completionTimestamp && !isMarkedNA;
  if (!isAnswered && !isAdding)
    return (
      <View style={styles.buttons}>
        <ItemTypeButton
          label={t("Take Photo")}
          accessibilityLabel={`${promptText} ${t("Take photo button")}`}
          leadingIcon="camera"
          aria-busy={isSaving}
          outlined
          disabled={isReadOnly}
          onPress={() => void onTakePhoto()}
        />
        {itemTemplate.allowGalleryImage && (
          <ItemTypeButton
            label={t("Upload Photo")}
            accessibilityLabel={`${promptText} ${t("Upload photo button")}`}
            leadingIcon="image"
            outlined
            disabled={isReadOnly}
            onPress={() => void onUploadPhoto()}
          />
        )}
      </View>
    );

  const photos: readonly (ShownPhoto | null | undefined)[] = resultCompanyFiles?.length
    ? resultCompanyFiles
    : [resultCompanyFile];
  const show = ({ id, fileURI }: ShownPhoto) =>
    showPortal(SmartImageModal, {
      uri: fileURI ?? "",
      fileId: id,
      title: promptText,
      // What is done or only looked at stays as it is.
      renderActionMenu: isReadOnly
        ? undefined
        : ({ complete }) => (
            <PhotoActionMenu
              complete={complete}
              resultId={id}
              filePath={fileURI ?? ""}
              onSave={onSavePhoto}
            />
          ),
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

const styles = StyleSheet.create({
  buttons: { flexDirection: "row", flexWrap: "wrap", justifyContent: "flex-end", gap: 8 },
  photos: { flexDirection: "row", flexWrap: "wrap", justifyContent: "flex-end" },
});
