import type { PopupProps } from "../../../components";
import { ConfirmModal } from "../../../components/ConfirmModal";
import { t } from "../../../core/translator";

/** The last way out when a location's data cannot be opened. */
export const DownloadAgainDialog = ({ cancel, complete }: PopupProps) => (
  <ConfirmModal
    title={t("Download the location again?")}
    text={t(
      "The location's data on this device is set aside and downloaded anew. Answers that have not reached the server yet are kept and sent afterwards.",
    )}
    confirmText={t("Download again")}
    onCancel={cancel}
    onConfirm={complete}
  />
);
