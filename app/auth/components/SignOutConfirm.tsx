import { useState } from "react";
import { Button, type PopupProps, Text, useAppTheme } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { t } from "../../core/translator";
import { sendLastChanges } from "../../sync/sendLastChanges";
import { checkHasUnsent } from "../../sync/unsent";
import { signOutOfDevice } from "../reset";

/** A device of one's own is left with all that is on it, but not with what the server does not have yet. */
export const SignOutConfirm = ({ cancel }: PopupProps) => {
  const { colors } = useAppTheme();
  const [isLeaving, setIsLeaving] = useState(false);
  const [hasUnsent, setHasUnsent] = useState(false);
  const leave = async () => {
    setIsLeaving(true);
    // Also after the warning: there may be a connection again.
    await sendLastChanges();
    // The data of all locations goes, and only the open one's can be sent from here.
    if (hasUnsent || !(await checkHasUnsent())) return signOutOfDevice();
    setHasUnsent(true);
    setIsLeaving(false);
  };
  return (
    <DialogBox title={t("Sign out of your account?")} close={isLeaving ? undefined : cancel}>
      <DialogBox.Content>
        <Text>
          {t(
            "All Kevra data including lists, logbook entries, and library documents will be removed from this device.",
          )}
        </Text>
        {hasUnsent && (
          <Text role="alert" style={{ color: colors.error }}>
            {t(
              "Some of what you entered has not reached the server yet. If you sign out now, it is lost. Try again later with a connection.",
            )}
          </Text>
        )}
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button asLink disabled={isLeaving} onPress={cancel}>
          {t("Cancel")}
        </Button>
        <Button type="red" loading={isLeaving} disabled={isLeaving} onPress={() => void leave()}>
          {hasUnsent ? t("Sign out anyway") : t("Sign Out")}
        </Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};
