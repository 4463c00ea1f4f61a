/*
 * Connects the dialog with the sending: it holds the text, passes it to `useFeedback` and hands
 * the progress back to the dialog. Both ways out, leaving the dialog and a successful sending, go
 * through `end`.
 */
import { useRef, useState } from "react";
import { openOrTell } from "../../components/openOrTell";
import { openAppStore } from "../../core/application/openAppStore";
import { device } from "../../platform/device";
import { useFeedback } from "../Feedback";
import type { ReviewOutcome } from "../inAppReview";
import { ReviewDialog, type ReviewTexts } from "./ReviewDialog";

interface Props extends ReviewTexts {
  readonly isOpen: boolean;
  /** Called once, at the end. */
  readonly onDone: (outcome: ReviewOutcome) => void;
}

/** Asks whether people like the application, and sends what they miss to the maker. */
export const ReviewModal = ({ onDone, ...rest }: Props) => {
  // A ref changes at once and without a render, so even two calls within one render are told
  // apart.
  const isDone = useRef(false);
  const end = (outcome: ReviewOutcome) => {
    // Somebody may leave while the text is being sent. `onSent` then comes second and must not
    // report another outcome.
    if (isDone.current) return;
    isDone.current = true;
    onDone(outcome);
  };
  const [feedback, setFeedback] = useState("");
  const { save, isSaving } = useFeedback({ text: feedback, online: true, onSent: () => end("DISLIKE_APP") });
  return (
    <ReviewDialog
      {...rest}
      isSending={isSaving}
      feedback={feedback}
      onChangeFeedback={setFeedback}
      sendFeedback={() => void save()}
      openStore={device.info.platform === "web" ? undefined : () => void openOrTell(openAppStore)}
      onDone={end}
    />
  );
};
