/*
 * Draws the dialog for a printer problem: a title, the labels concerned, the message with the
 * printer's status, and up to two buttons. It decides nothing about the problem itself; texts and
 * actions come in as props, and the optional parts are drawn only when their text is there. The
 * one state it has is whether the technical details are unfolded.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, Button, Text, useDynamicStyleSheet } from "../../../components";
import { Modal } from "../../../components/Modal";
import { t } from "../../../core/translator";
import type { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { PrinterStatusMessage } from "./PrinterStatusMessage";

interface Props {
  readonly title: string;
  /** The labels that the message is about. */
  readonly subject?: string;
  readonly message: string;
  /** Technical details, for support. */
  readonly details?: string;
  /**
   * Handed on together with the message to PrinterStatusMessage, which draws both.
   */
  readonly status?: PrinterStatus;
  readonly primaryButton: string;
  readonly primaryAction: () => void;
  /**
   * This text decides whether the second button exists. An action without it can't be reached.
   */
  readonly secondaryButton?: string;
  readonly secondaryAction?: () => void;
  /**
   * Called by the cross in the header and when the dialog is dismissed in another way. The two
   * buttons don't call it, so their actions have to close the dialog themselves.
   */
  readonly hideDialog: () => void;
}

/** Says what is wrong with a printer, and what to do. */
export const PrintErrorModalComponent = ({
  title,
  subject,
  message,
  details,
  status,
  primaryButton,
  primaryAction,
  secondaryButton,
  secondaryAction,
  hideDialog,
}: Props) => (
  <Modal visible onDismiss={hideDialog}>
    <Modal.Header title={title} onClosePress={hideDialog} />
    <Modal.Content>
      {subject && <Text variant="subtitle1">{subject}</Text>}
      <PrinterStatusMessage status={status} message={message} />
      {details && <Details text={details} />}
    </Modal.Content>
    <Modal.Footer>
      {secondaryButton && (
        <Button asLink onPress={secondaryAction}>
          {secondaryButton}
        </Button>
      )}
      <Button onPress={primaryAction}>{primaryButton}</Button>
    </Modal.Footer>
  </Modal>
);

/**
 * Stays folded until somebody asks, and can't be folded again while the dialog is open. It is
 * defined below its use, which works because the dialog is drawn only after the module has loaded.
 */
const Details = ({ text }: { readonly text: string }) => {
  const styles = useDynamicStyleSheet(sheet);
  const [isExpanded, setIsExpanded] = useState(false);
  if (!isExpanded)
    return (
      <Button asLink icon="chevron-down" onPress={() => setIsExpanded(true)} style={styles.more}>
        {t("Show details")}
      </Button>
    );
  return (
    <View style={styles.details}>
      <Text variant="body2" style={styles.text}>
        {text}
      </Text>
    </View>
  );
};

/**
 * A function of the theme, because the border, background and text take their colours from it.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    more: { alignSelf: "flex-start" },
    details: { padding: 12, borderWidth: 1, borderColor: colors.error, backgroundColor: colors.red50 },
    text: { color: colors.error },
  });
