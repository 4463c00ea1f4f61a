/*
 * Shows the current reading of an item's sensor in the colour that the caller chose, and below it
 * the alert in the theme's error colour. Both texts arrive ready-made, and both ways of closing
 * call `cancel`.
 */
import { type PopupProps, Text, useAppTheme } from "../../../components";
import { Modal } from "../../../components/Modal";
import { t } from "../../../core/translator";

interface Props extends PopupProps {
  /** With an empty text the line is left out. */
  readonly alertText: string;
  /**
   * An empty text leaves this line out too, so with both empty only the header remains.
   */
  readonly readingText: string;
  readonly readingTextColor: string;
}

/** What the item's sensor measures, and what is wrong with it. */
export const SensorInfoModal = ({ alertText, readingText, readingTextColor, open, cancel }: Props) => {
  const { colors } = useAppTheme();
  return (
    <Modal visible={open} onDismiss={cancel}>
      <Modal.Header title={t("Sensor")} onClosePress={cancel} />
      <Modal.Content>
        {readingText !== "" && (
          <Text testID="sensorReadingText" variant="subtitle1" style={{ color: readingTextColor }}>
            {readingText}
          </Text>
        )}
        {alertText !== "" && (
          <Text testID="sensorAlertText" variant="subtitle1" style={{ color: colors.error }}>
            {alertText}
          </Text>
        )}
      </Modal.Content>
    </Modal>
  );
};
