import type { PopupProps } from "../../components";
import { ConfirmModal } from "../../components/ConfirmModal";
import { t } from "../../core/translator";

/** Asks before what somebody has written is thrown away. */
export const DiscardNote = ({ cancel, complete }: PopupProps) => (
  <ConfirmModal
    title={t("Discard this note?")}
    text={t("What you wrote has not been saved.")}
    cancelText={t("Keep writing")}
    confirmText={t("Discard")}
    onCancel={cancel}
    onConfirm={complete}
  />
);
