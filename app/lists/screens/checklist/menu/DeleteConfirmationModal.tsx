import type { PopupProps } from "../../../../components";
import { ConfirmModal } from "../../../../components/ConfirmModal";
import { t } from "../../../../core/translator";

interface Props extends Pick<PopupProps, "cancel"> {
  readonly listTitle: string;
  readonly onDelete: () => void;
}

export const DeleteConfirmationModal = ({ listTitle, onDelete, cancel }: Props) => (
  <ConfirmModal
    title={t("Confirm deletion")}
    text={t(
      "Are you sure you want to delete %{listTitle}? Once deleted, there will be no record of this list or the values that have been entered on it.",
      { listTitle },
    )}
    cancelText={t("No, cancel")}
    confirmText={t("Yes, delete")}
    onCancel={cancel}
    onConfirm={() => {
      onDelete();
      cancel();
    }}
  />
);
