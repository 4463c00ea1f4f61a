/*
 * Tells people that syncing goes on once the internet is back; its own title and text win over
 * those in the popup's props.
 */
import type { PopupProps } from "../../components";
import { AlertModal } from "../../components/AlertModal";
import { t } from "../../core/translator";

export const DeviceOfflineModal = (popup: PopupProps) => (
  <AlertModal
    {...popup}
    title={t("No internet")}
    text={`${t("The device is offline.")}\n${t("Sync will continue once reconnected to the internet.")}`}
  />
);
