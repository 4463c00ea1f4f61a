import type { PopupProps } from "../../../components";
import { ConfirmModal } from "../../../components/ConfirmModal";
import { t } from "../../../core/translator";

/** The last way out when a location's data cannot be opened. */
export const DownloadAgainDialog = ({ cancel, complete }: PopupProps) => (
  <ConfirmModal
    title={t("Download the location again?")}
    text={t(
      "This deletes the location's data from this device and downloads it anew. Answers that have not reached the server yet are lost.",
    )}
    confirmText={t("Delete and download")}
    onCancel={cancel}
    onConfirm={complete}
  />
);
