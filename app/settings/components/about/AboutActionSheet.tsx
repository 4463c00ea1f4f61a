/*
 * Shows the actions for this device in a bottom sheet. The update check runs while the sheet stays
 * open and closes it at the end; disconnecting and resetting close it first and are then left to
 * the caller's callbacks.
 */
import { useState } from "react";
import type { PopupProps } from "../../../components";
import { BottomSheet } from "../../../components/BottomSheet";
import { t } from "../../../core/translator";
import { checkForUpdate } from "../../checkForUpdate";

interface Props extends PopupProps {
  readonly onDisconnectPressed: () => void;
  readonly onResetPressed: () => void;
}

export const AboutActionSheet = ({
  open,
  cancel,
  complete,
  requestClose,
  onDisconnectPressed,
  onResetPressed,
}: Props) => {
  const [isChecking, setIsChecking] = useState(false);
  const check = async () => {
    setIsChecking(true);
    // checkForUpdate reports its own failures, so the sheet closes after a failed check too. That
    // is why isChecking is not set back to false.
    await checkForUpdate();
    complete();
  };
  // Builds a press handler that completes the sheet before it calls next, so whatever next opens
  // does not have to share the screen with a sheet still in use.
  const leaveFor = (next: () => void) => () => {
    complete();
    next();
  };
  return (
    <BottomSheet
      visible={open}
      onClose={cancel}
      renderHeader={() => <BottomSheet.Header centerTitle title={t("This device")} />}
      renderContent={() => (
        <>
          <BottomSheet.RowItem
            iconName="arrow-up-circle"
            text={t("Check for updates")}
            busy={isChecking}
            disabled={isChecking}
            onPress={() => void check()}
          />
          <BottomSheet.RowItem
            iconName="store-remove"
            text={t("Disconnect from the location")}
            description={t("Deletes its data here. The device can then be connected to any location.")}
            onPress={leaveFor(onDisconnectPressed)}
          />
          <BottomSheet.RowItem
            iconName="restart"
            text={t("Reset the app")}
            description={t("Deletes the data here and downloads it again.")}
            onPress={leaveFor(onResetPressed)}
          />
          <BottomSheet.RowItem iconName="close" text={t("Cancel")} onPress={requestClose} />
        </>
      )}
    />
  );
};
