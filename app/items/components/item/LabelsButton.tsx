/*
 * Draws a button for an item's labels and, on a press, a modal that lists their names. The button
 * hands its labels to the modal through the portal, and the modal reports back through the popup's
 * cancel. Nothing is fetched or changed here.
 */
import { Button, IconButton, type PopupProps, Text, usePromisePortal } from "../../../components";
import { Modal } from "../../../components/Modal";
import { t } from "../../../core/translator";

interface Label {
  readonly id: string;
  /**
   * A label without a name still gets its row, which is then blank.
   */
  readonly name?: string | null;
}

/** Opens the labels that belong to an item. */
export const LabelsButton = ({ labels }: { readonly labels: readonly Label[] | null | undefined }) => {
  const { showPortal } = usePromisePortal();
  // Null, undefined and an empty list all end here, so the modal is never opened with nothing to
  // list.
  if (!labels?.length) return null;
  return (
    <IconButton
      iconName="label-outline"
      size={24}
      accessibilityLabel={t("Labels")}
      onPress={() => showPortal(LabelsModal, { labels })}
    />
  );
};

interface Props extends PopupProps {
  readonly labels: readonly Label[];
}

/** Names the labels until they can be printed from here. */
const LabelsModal = ({ labels, open, cancel }: Props) => (
  <Modal visible={open} onDismiss={cancel}>
    <Modal.Header title={t("Labels")} onClosePress={cancel} />
    <Modal.Content>
      {labels.map(({ id, name }) => (
        <Text key={id}>{name}</Text>
      ))}
      <Text variant="body2">{t("Labels cannot be printed from here in this version yet.")}</Text>
    </Modal.Content>
    <Modal.Footer>
      <Button asLink onPress={cancel}>
        {t("Close")}
      </Button>
    </Modal.Footer>
  </Modal>
);
