/*
 * Switches an item between buttons for adding a photo and a view of the photos it has.
 * `useSavePhotoActions` supplies the handlers for taking, uploading and saving, all tied to this
 * item result and its `commit`. The view also appears before an answer exists, as soon as new
 * photos are being saved.
 */
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { t } from "../../../core/translator";
import { useUnsavedAnswer } from "../../saving/unsavedAnswers";
import { ItemTypeButton } from "../itemParts/ItemTypeButton";
import { Photos } from "./Photos";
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

/** Answers with one or several photos, taken now or chosen from the device. */
export const Photo = ({
  itemResult,
  itemTemplate,
  promptText,
  commit,
  isReadOnly,
  isSaving,
}: ItemControlProps) => {
  const { resultCompanyFiles, resultCompanyFile, completionTimestamp, isMarkedNA } = itemResult;
  const { onTakePhoto, onUploadPhoto, onSavePhoto } = useSavePhotoActions({
    itemResultId: itemResult.id,
    commit,
  });
  // Both conditions are needed: `isSaving` alone may belong to another change, and kept photos
  // that aren't being saved leave the buttons in place.
  const isAdding = useUnsavedAnswer(itemResult.id)?.changes.photos !== undefined && isSaving;

  // An item marked as not applicable can still be answered.
  const isAnswered = completionTimestamp && !isMarkedNA;
  // An item marked as not applicable shows the buttons even if it has a completion time, unless
  // photos are being added at the moment.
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

  // An empty or missing list falls back to the single file. While a first photo is being added
  // that file can be missing too, so `Photos` has to accept a list whose one entry is empty. In a
  // read-only list it gets no `onSavePhoto`.
  return (
    <Photos
      photos={resultCompanyFiles?.length ? resultCompanyFiles : [resultCompanyFile]}
      promptText={promptText}
      isSaving={isSaving}
      onSavePhoto={isReadOnly ? undefined : onSavePhoto}
    />
  );
};

const styles = StyleSheet.create({
  buttons: { flexDirection: "row", flexWrap: "wrap", justifyContent: "flex-end", gap: 8 },
});
