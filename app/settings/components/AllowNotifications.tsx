/*
 * Offers a button that asks the browser for permission to notify, and shows what the current
 * permission allows. A denied permission gives a notice without a button, a granted one gives
 * nothing, and anything else gives the row that asks.
 */
import { Button } from "../../components";
import { NoticeRow, SplitRow } from "../../components/settingsRows";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { t } from "../../core/translator";
import { useSave } from "../../graphql/client";
import type { AskInTap } from "../../platform/push";

interface Props {
  readonly inTap: AskInTap;
}

/** Only for browsers: they ask for permission only after a tap. Other devices ask by themselves. */
export const AllowNotifications = ({ inTap }: Props) => {
  const ask = async () => {
    await inTap.ask();
    // The permission is read again, because asking can also end without consent; the message
    // appears only when it was granted.
    if (inTap.permission() === "granted")
      SnackbarManager.show(t("Notifications come to this device from now on."));
  };
  const { save, isSaving } = useSave(ask, {
    event: "NOTIFICATIONS_NOT_ALLOWED",
    text: t("Notifications can't reach this browser at the moment."),
  });
  const permission = inTap.permission();
  if (permission === "denied")
    return (
      <NoticeRow
        icon="bell-off-outline"
        text={t(
          "This browser blocks notifications from Kevra. You can allow them in its settings for this page.",
        )}
      />
    );
  // While the request still runs, the row stays even if permission is already granted, so the
  // button keeps showing progress until the end.
  if (permission === "granted" && !isSaving) return null;
  return (
    <SplitRow
      title={t("Notifications on this device")}
      description={t("They come also while Kevra is closed.")}
    >
      <Button outlined loading={isSaving} disabled={isSaving} onPress={() => void save()}>
        {t("Allow")}
      </Button>
    </SplitRow>
  );
};
