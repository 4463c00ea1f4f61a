/*
 * Offers the menu on an opened photo and turns a choice into a list of changes for onSave.
 * Deleting reports at once, while editing first waits for the result of PhotoEditModal. After
 * either one, complete closes the photo from which the menu was opened.
 */
import { useState } from "react";
import { Icon, IconButton, usePromisePortal } from "../../../components";
import { ContextMenu } from "../../../components/Menu";
import { t } from "../../../core/translator";
import { PhotoEditModal } from "../../../files/PhotoEditModal";
import type { PhotoChange } from "../../../listEngine/answers/photos";

interface Props {
  /** Closes the photo on which the menu was opened. */
  readonly complete: (data: unknown) => void;
  /** Global id of the photo. */
  readonly resultId: string;
  readonly filePath: string;
  readonly onSave: (photos: readonly PhotoChange[]) => void;
}

/** Lets people draw on a photo or delete it. */
export const PhotoActionMenu = ({ complete, resultId, filePath, onSave }: Props) => {
  const { showPortalAsync } = usePromisePortal();
  // The menu starts open, so it shows as soon as this is mounted. The dotted button brings it back
  // after it was dismissed.
  const [isOpen, setIsOpen] = useState(true);

  const edit = async () => {
    setIsOpen(false);
    const { data } = await showPortalAsync(PhotoEditModal, { filePath, fileId: resultId });
    // An editor left without a result saves nothing, and the photo stays open behind it.
    if (!data) return;
    // The id goes with the new path, so that the change names the photo that was edited.
    onSave([{ photoPath: data.filePath, resultId }]);
    complete({});
  };
  const remove = () => {
    onSave([{ resultId, deleted: true }]);
    setIsOpen(false);
    complete({});
  };
  return (
    <ContextMenu
      visible={isOpen}
      onDismiss={() => setIsOpen(false)}
      accessibilityLabel={t("Photo")}
      anchor={
        <IconButton
          iconName="dots-vertical"
          accessibilityLabel={t("photo menu button")}
          onPress={() => setIsOpen(true)}
        />
      }
    >
      <ContextMenu.Item title={t("Edit")} leadingIcon={<Icon name="pencil" />} onPress={() => void edit()} />
      <ContextMenu.Item
        title={t("Delete")}
        leadingIcon={<Icon name="trash-can-outline" />}
        onPress={remove}
      />
    </ContextMenu>
  );
};
