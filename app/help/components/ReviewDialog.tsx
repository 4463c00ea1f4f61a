/*
 * Asks a question with two answers and shows what fits the answer: thanks with a way to the store,
 * or a field for criticism. The answer and the error message are kept here, while the text and the
 * sending belong to the caller. Leaving reports an outcome through `onDone`. Sending reports
 * nothing from here, so the caller has to end the dialog once the text has been sent.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, Button, Heading, Text, TextInput, useDynamicStyleSheet } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { Logo } from "../../components/Logo";
import { useUnsaved } from "../../components/useUnsaved";
import { t } from "../../core/translator";
import { useLeaving } from "../../router";
import { LONGEST_FEEDBACK } from "../feedbackForm";
import type { ReviewOutcome } from "../inAppReview";

export interface ReviewTexts {
  /** The question. */
  readonly title: string;
  readonly positiveAnswer: string;
  /** Text above the field in which people write what is missing. */
  readonly negativeAnswer: string;
}

interface Props extends ReviewTexts {
  readonly isOpen: boolean;
  readonly isSending: boolean;
  readonly feedback: string;
  readonly onChangeFeedback: (feedback: string) => void;
  /**
   * Takes no text, because the caller has received each change through `onChangeFeedback`.
   */
  readonly sendFeedback: () => void;
  /** Absent on devices without an app store. */
  readonly openStore?: () => void;
  readonly onDone: (outcome: ReviewOutcome) => void;
}

/**
 * The numbers are positions in `OUTCOMES`, so the two must be changed together.
 */
const ReviewOptions = { NEGATIVE: 0, POSITIVE: 1 } as const;
type ReviewOption = (typeof ReviewOptions)[keyof typeof ReviewOptions];

/**
 * The order counts: position 0 belongs to `NEGATIVE` and 1 to `POSITIVE`.
 */
const OUTCOMES = ["DISLIKE_APP", "LIKE_APP"] as const;

/** Asks whether people like the application. Those who don't can write what would help. */
export const ReviewDialog = ({
  isOpen,
  title,
  positiveAnswer,
  negativeAnswer,
  isSending,
  feedback,
  onChangeFeedback,
  sendFeedback,
  openStore,
  onDone,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const [answer, setAnswer] = useState<ReviewOption | null>(null);
  const [error, setError] = useState<string | null>(null);
  // Whoever leaves before answering counts as `IGNORED`. After "Not really" the outcome is
  // `DISLIKE_APP`, also when no text was sent. The test is for null and not for falsiness, as
  // `NEGATIVE` is 0.
  const leave = () => onDone(answer === null ? "IGNORED" : OUTCOMES[answer]);
  // Spaces alone don't count as unsaved text, in line with `submit`, which doesn't send them
  // either.
  useUnsaved(feedback.trim() !== "");
  // Used by the Close button under the text field, where something may have been written but not
  // sent.
  const leaveUnsent = useLeaving(leave);
  const submit = () => {
    if (feedback.trim() === "") setError(t("Please write a few words."));
    else sendFeedback();
  };

  // Nothing is added before an answer; the title is the question. Once the first two cases are
  // ruled out, only the negative answer is left.
  const getContent = () => {
    if (answer === null) return null;
    if (answer === ReviewOptions.POSITIVE)
      return (
        <Text variant="body2" style={styles.answer}>
          {positiveAnswer}
        </Text>
      );
    return (
      <View style={styles.negativeAnswerContainer}>
        <Text variant="body2" style={styles.answer}>
          {negativeAnswer}
        </Text>
        <TextInput
          label={t("Your thoughts...")}
          value={feedback}
          onChangeText={(text) => {
            onChangeFeedback(text);
            // The message about the empty field goes away with the next change, and is only set
            // again by another `submit`.
            setError(null);
          }}
          error={error}
          readOnly={isSending}
          multiline
          maxLength={LONGEST_FEEDBACK}
          style={styles.textInput}
        />
      </View>
    );
  };
  const getActions = () => {
    // The key makes React mount a new view when an answer replaces the question, instead of
    // reusing this one with other buttons.
    if (answer === null)
      return (
        <View key="question" style={styles.buttonContainer}>
          <Button asLink onPress={() => setAnswer(ReviewOptions.NEGATIVE)} style={styles.flex}>
            {t("Not really")}
          </Button>
          <Button
            asLink
            onPress={() => setAnswer(ReviewOptions.POSITIVE)}
            style={[styles.flex, styles.optionDivider]}
          >
            {t("Yes")}
          </Button>
        </View>
      );
    if (answer === ReviewOptions.NEGATIVE)
      return (
        <View style={styles.action}>
          <Button loading={isSending} disabled={isSending} onPress={submit}>
            {t("Send feedback")}
          </Button>
          <Button asLink onPress={leaveUnsent}>
            {t("Close")}
          </Button>
        </View>
      );
    // Only the positive answer gets here. Without a store, "Done" is the sole button and is drawn
    // as a full one; beside "Write a review" it becomes a link.
    return (
      <View style={styles.action}>
        {openStore && (
          <Button
            onPress={() => {
              // Isn't waited for: `leave` follows at once and reports `LIKE_APP`, whether or not
              // the store opens or a review is written.
              openStore();
              leave();
            }}
          >
            {t("Write a review")}
          </Button>
        )}
        <Button asLink={openStore !== undefined} onPress={leave}>
          {t("Done")}
        </Button>
      </View>
    );
  };
  return (
    <DialogBox open={isOpen} close={leave} accessibilityLabel={title}>
      <DialogBox.Content>
        <Logo size={50} />
        <Heading variant="subtitle1" style={styles.title}>
          {title}
        </Heading>
        {getContent()}
      </DialogBox.Content>
      {getActions()}
    </DialogBox>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    title: { textAlign: "center" },
    answer: { textAlign: "center" },
    negativeAnswerContainer: { gap: 8 },
    textInput: { minHeight: 100 },
    buttonContainer: {
      flexDirection: "row",
      justifyContent: "space-between",
      borderTopWidth: 1,
      borderTopColor: colors.gray300,
    },
    optionDivider: { borderLeftWidth: 1, borderLeftColor: colors.gray300 },
    flex: { flex: 1, minHeight: 56, borderRadius: 0 },
    action: { gap: 8, margin: 24, marginTop: 8 },
  });
