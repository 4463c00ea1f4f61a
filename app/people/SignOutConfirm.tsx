import { useState } from "react";
import { signOutOfDevice } from "../auth/reset";
import { Button, type PopupProps, Text } from "../components";
import { DialogBox } from "../components/DialogBox";
import { t } from "../core/translator";

/** A device of one's own is left with all that is on it. */
export const SignOutConfirm = ({ cancel }: PopupProps) => {
  const [isLeaving, setIsLeaving] = useState(false);
  const leave = () => {
    setIsLeaving(true);
    void signOutOfDevice();
  };
  return (
    <DialogBox title={t("Sign out of your account?")} close={isLeaving ? undefined : cancel}>
      <DialogBox.Content>
        <Text>
          {t(
            "All Kevra data including lists, logbook entries, and library documents will be removed from this device.",
          )}
        </Text>
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button asLink disabled={isLeaving} onPress={cancel}>
          {t("Cancel")}
        </Button>
        <Button type="red" loading={isLeaving} disabled={isLeaving} onPress={leave}>
          {t("Sign Out")}
        </Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};
