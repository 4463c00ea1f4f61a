/*
 * Question shown before a location is removed, with a stronger text if unsent data would be lost.
 * It only displays what it is given; the parent checks for unsent data and does the removal.
 */
import { BottomSheet } from "../../../components/BottomSheet";
import { t } from "../../../core/translator";

interface Props {
  readonly locationName: string;
  /**
   * Changes the message and the red button's label together: "Remove" with unsent data, "Delete"
   * without.
   */
  readonly hasUnsyncedData: boolean;
  readonly isRemoving: boolean;
  readonly cancel: () => void;
  readonly remove: () => void;
}

export const ConfirmRemoveLocation = ({
  locationName,
  hasUnsyncedData,
  isRemoving,
  cancel,
  remove,
}: Props) => (
  <BottomSheet.ConfirmationDialog
    message={
      hasUnsyncedData
        ? t("Data on this device has not finished syncing and will be lost if you reset %{locationName}.", {
            locationName,
          })
        : t("All data associated with %{locationName} will be deleted from this device.", { locationName })
    }
    buttonDefs={[
      { children: t("Cancel"), outlined: true, disabled: isRemoving, onPress: cancel },
      {
        children: hasUnsyncedData ? t("Remove") : t("Delete"),
        type: "red",
        loading: isRemoving,
        disabled: isRemoving,
        onPress: remove,
      },
    ]}
  />
);
