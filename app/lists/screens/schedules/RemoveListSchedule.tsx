/*
 * Shows a bottom sheet in two steps, first a small menu and then a question that spells out what
 * will stop. The popup completes only from the delete button of the second step, which is how the
 * caller tells a yes from the other ways of closing.
 */
import { useState } from "react";
import type { PopupProps } from "../../../components";
import { BottomSheet } from "../../../components/BottomSheet";
import { t } from "../../../core/translator";

interface Props extends PopupProps {
  readonly listScheduleTitle: string;
  /** Both are texts for people. */
  readonly repeatDisplayValue: string;
  /**
   * Put into the message as it is, so the caller must have formatted it for the user's language.
   */
  readonly displayTime: string;
}

/** Asks twice whether to delete the schedule, and completes when both answers are yes. */
export const RemoveListSchedule = ({
  listScheduleTitle,
  repeatDisplayValue,
  displayTime,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  // Goes from false to true and not back: cancelling the question closes the sheet instead of
  // returning to the menu.
  const [isAsking, setIsAsking] = useState(false);
  return (
    <BottomSheet
      visible={open}
      onClose={cancel}
      accessibilityLabel={listScheduleTitle}
      renderContent={() =>
        isAsking ? (
          <BottomSheet.ConfirmationDialog
            message={t(
              "A %{listScheduleTitle} list will no longer be displayed %{repeatDisplayValue} at %{displayTime}",
              { listScheduleTitle, repeatDisplayValue, displayTime },
            )}
            buttonDefs={[
              { children: t("Cancel"), outlined: true, onPress: requestClose },
              { children: t("Delete"), type: "red", onPress: () => complete() },
            ]}
          />
        ) : (
          <>
            <BottomSheet.RowItem
              iconName="trash-can-outline"
              text={t("Delete")}
              onPress={() => setIsAsking(true)}
            />
            <BottomSheet.RowItem iconName="close" text={t("Cancel")} onPress={requestClose} />
          </>
        )
      }
    />
  );
};
