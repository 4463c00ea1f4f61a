/*
 * Builds the options menu in the header of a person's record from the rights of the current user.
 * Renaming opens `EditPersonName` in a portal, deleting goes through `useDeletePerson`, and taking
 * a photo uses the function handed in by the record.
 */
import { useSelector } from "react-redux";
import { usePromisePortal } from "../../../components";
import { MenuButton } from "../../../components/Menu";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { selectMayDelete, selectMayRename, selectMayTakePhoto } from "../../rights";
import { EditPersonName } from "./EditPersonName";
import type { ShownPerson } from "./PersonDetail";
import { useDeletePerson } from "./useDeletePerson";

interface Props {
  readonly person: ShownPerson;
  readonly takePicture: () => Promise<void>;
  /**
   * Handed to `useDeletePerson`, which calls it once the deletion has succeeded.
   */
  readonly close: () => void;
}

export const PersonActions = ({ person, takePicture, close }: Props) => {
  const { showPortal } = usePromisePortal();
  const deletePerson = useDeletePerson(person, close);
  const mayRename = useSelector((state: State) => selectMayRename(state, person));
  const mayTakePhoto = useSelector((state: State) => selectMayTakePhoto(state, person));
  const mayDelete = useSelector((state: State) => selectMayDelete(state, person));
  // The right to rename decides about the whole menu, because "Edit name" is its one unconditional
  // option. The other two rights only add options to it.
  if (!mayRename) return null;
  return (
    <MenuButton
      type="BOTTOM_SHEET"
      accessibilityLabel={t("Options")}
      options={[
        {
          text: t("Edit name"),
          iconName: "pencil",
          onPress: () => showPortal(EditPersonName, { person }),
        },
        ...(mayTakePhoto
          ? [
              {
                text: t("Take a photo"),
                iconName: "face-recognition" as const,
                onPress: () => void takePicture(),
              },
            ]
          : []),
        ...(mayDelete
          ? [
              {
                text: t("Delete"),
                iconName: "trash-can-outline" as const,
                // `deletePerson` asks for confirmation itself, so the menu needs no question of
                // its own.
                onPress: () => void deletePerson(),
              },
            ]
          : []),
      ]}
    />
  );
};
