import type { PopupProps } from "../../../../components";
import { ConfirmModal } from "../../../../components/ConfirmModal";
import { useCancelWithPerson } from "../../../../components/portal/useCancelWithPerson";
import { t } from "../../../../core/translator";

export const DeleteWorkflowModal = ({ cancel, complete }: PopupProps) => {
  useCancelWithPerson({ cancel });
  return (
    <ConfirmModal
      title={t("Confirm deletion")}
      text={t("Are you sure you want to delete? It will be recorded as a deleted log.")}
      cancelText={t("No, cancel")}
      confirmText={t("Yes, delete")}
      onCancel={cancel}
      onConfirm={() => complete()}
    />
  );
};
