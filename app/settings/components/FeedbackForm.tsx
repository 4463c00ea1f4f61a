/*
 * Lays out the feedback form and keeps no state of its own. The text comes in through props, each
 * edit goes back through onChangeFeedback, and the caller does the sending. The caller must
 * therefore store every edit, or the field would not show it.
 */
import { StyleSheet } from "react-native";
import { type AppTheme, Button, Heading, Text, TextInput, useDynamicStyleSheet } from "../../components";
import { KeyboardAvoider } from "../../components/KeyboardAvoider";
import { t } from "../../core/translator";
import { LONGEST_FEEDBACK } from "../../help/feedbackForm";

interface Props {
  readonly feedback: string;
  /**
   * Makes the field read-only and shows progress on the button, so the text on screen stays the
   * one being sent.
   */
  readonly isSubmitting: boolean;
  readonly onChangeFeedback: (text: string) => void;
  readonly onSubmit: () => void;
  /**
   * The only prop that disables the button. It is separate from isSubmitting, so the caller has to
   * cover the time of sending here as well.
   */
  readonly submitDisabled: boolean;
}

export const FeedbackForm = ({
  feedback,
  isSubmitting,
  onChangeFeedback,
  onSubmit,
  submitDisabled,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <KeyboardAvoider style={styles.form}>
      <Heading variant="h5">{t("Kevra wants to hear from you!")}</Heading>
      <Text>
        {t(
          "Customer feedback helps us improve our products and services. We would love to hear your feedback and ideas on how to make our app better.",
        )}
      </Text>
      <TextInput
        label={t("What can Kevra do to improve the app?")}
        placeholder={t("Your thoughts...")}
        value={feedback}
        onChangeText={onChangeFeedback}
        readOnly={isSubmitting}
        multiline
        maxLength={LONGEST_FEEDBACK}
        style={styles.input}
      />
      <Text variant="body2" style={styles.note}>
        {t("Note: This is not a way to contact Customer Service.")}
      </Text>
      <Button loading={isSubmitting} disabled={submitDisabled} onPress={onSubmit} style={styles.button}>
        {t("Send feedback")}
      </Button>
    </KeyboardAvoider>
  );
};

/**
 * The form fills narrow screens and stops growing at 552, where it is centered.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    form: { width: "100%", maxWidth: 552, alignSelf: "center", gap: 16, padding: 20 },
    input: { minHeight: 144 },
    note: { marginLeft: 16, marginBottom: 32, color: colors.textMuted },
    button: { alignSelf: "center" },
  });
