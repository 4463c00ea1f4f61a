/*
 * Shows a chip on a required item, and a press on it opens a popup that explains what the chip
 * means.
 */
import { type PopupProps, Text, usePromisePortal } from "../../../components";
import { Chip } from "../../../components/Chip";
import { Modal } from "../../../components/Modal";
import { t } from "../../../core/translator";

/** Marks an item that has to be answered before the work order can be closed. */
export const RequiredInfoChip = () => {
  const { showPortal } = usePromisePortal();
  return (
    <Chip icon="information-outline" textUppercase onPress={() => showPortal(RequiredInfoModal)}>
      {t("Required")}
    </Chip>
  );
};

/**
 * The chip above may use this constant before its declaration, since it is read only on a press,
 * when the module has long been run.
 */
const RequiredInfoModal = ({ open, cancel }: PopupProps) => (
  <Modal visible={open} onDismiss={cancel}>
    <Modal.Header title={t("Required")} onClosePress={cancel} />
    <Modal.Content>
      <Text variant="subtitle1">{t("Required to close work order")}</Text>
    </Modal.Content>
  </Modal>
);
