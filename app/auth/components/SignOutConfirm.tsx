import { useState } from "react";
import { Button, type PopupProps, Text, useAppTheme } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { t } from "../../core/translator";
import { mayLoseAll } from "../../router";
import { sendLastChanges } from "../../sync/sendLastChanges";
import { checkHasUnsent } from "../../sync/unsent";
import { signOutOfDevice } from "../reset";

/**
 * Signing out of a device that belongs to one person deletes its data. Warns of changes that the server doesn't have.
 */
export const SignOutConfirm = ({ cancel }: PopupProps) => {
  const { colors } = useAppTheme();
  const [isLeaving, setIsLeaving] = useState(false);
  const [hasUnsent, setHasUnsent] = useState(false);
  const leave = async () => {
    if (!hasUnsent && !(await mayLoseAll())) return;
    setIsLeaving(true);
    // Tried again after the warning, since there may be a connection by now.
    await sendLastChanges();
    // Looks at all locations, since all are deleted. Only the open one's changes can be sent from here.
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
