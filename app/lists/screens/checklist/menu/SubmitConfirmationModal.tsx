import type { PopupProps } from "../../../../components";
import { ConfirmModal } from "../../../../components/ConfirmModal";
import { t } from "../../../../core/translator";

interface Props extends PopupProps<object> {
  readonly onSubmit: () => void;
}

/** Before a list is submitted with items that are still open. */
export const SubmitConfirmationModal = ({ onSubmit, cancel, complete }: Props) => (
  <ConfirmModal
    title={t("Confirm list submission")}
    text={t("Are you sure you want to submit the list?  Unfinished items will be marked as incomplete.")}
    cancelText={t("No, cancel")}
    confirmText={t("Yes, submit")}
    onCancel={cancel}
    onConfirm={() => {
      onSubmit();
      complete({});
    }}
  />
);
