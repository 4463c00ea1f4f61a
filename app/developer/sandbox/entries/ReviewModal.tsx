/*
 * Opens the review dialog from a button, with texts that can be changed in the sandbox. The page
 * owns both the open flag and the written feedback, and passes them down to the dialog. Sending
 * and finishing both end in the same closing step, and opening the store does nothing.
 */
import { useState } from "react";
import { useAppTheme } from "../../../components";
import { PromoButton } from "../../../components/PromoButton";
import { ReviewDialog } from "../../../help/components/ReviewDialog";
import { useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

/** The dialog, without sending what is written in it. */
const ReviewModalSandbox = () => {
  const { colors } = useAppTheme();
  const [isOpen, setIsOpen] = useState(false);
  const [feedback, setFeedback] = useState("");
  const texts = {
    title: useText("Title", "Are you enjoying the new Kevra scheduling app experience?"),
    positiveAnswer: useText(
      "Positive Answer",
      "Your Reviews keep us motivated to continue making your experience even better.",
    ),
    negativeAnswer: useText(
      "Negative Answer",
      "We would love to hear from you! Please let us know how we can improve your experience.",
    ),
  };
  // The feedback lives in this component and not in the dialog, so it would outlast the closing
  // and show up again at the next opening if it were not emptied here.
  const close = () => {
    setIsOpen(false);
    setFeedback("");
  };
  return (
    <SamplePage>
      <PromoButton label="Show Review Modal" buttonColor={colors.primary} onPress={() => setIsOpen(true)} />
      {isOpen && (
        <ReviewDialog
          {...texts}
          isOpen
          isSending={false}
          feedback={feedback}
          onChangeFeedback={setFeedback}
          sendFeedback={close}
          openStore={() => {}}
          onDone={close}
        />
      )}
    </SamplePage>
  );
};

const reviewModal: SandboxEntry = { name: "ReviewModal", components: { ReviewModalSandbox } };

export default reviewModal;
