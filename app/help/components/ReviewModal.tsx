import { useRef } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { openOrTell } from "../../components/openOrTell";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { openAppStore } from "../../core/application/openAppStore";
import {
  getPhoneDigits,
  getPrimaryEmailFromPerson,
  getPrimaryPhoneNumberFromPerson,
} from "../../core/text/contacts";
import { t } from "../../core/translator";
import { useQuery, useSave } from "../../graphql/client";
import { device } from "../../platform/device";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { sendFeedback } from "../feedbackForm";
import type { ReviewOutcome } from "../inAppReview";
import type { ReviewModalQuery } from "./__generated__/ReviewModalQuery.graphql";
import { ReviewDialog, type ReviewTexts } from "./ReviewDialog";

interface Props extends ReviewTexts {
  readonly isOpen: boolean;
  /** Once, when it ends. */
  readonly onDone: (outcome: ReviewOutcome) => void;
}

/** Asks whether people like the application, and tells the maker what they miss. */
export const ReviewModal = ({ onDone, ...rest }: Props) => {
  const personId = useSelector(selectAuthedPersonId);
  const { data } = useQuery<ReviewModalQuery>(
    graphql`
      query ReviewModalQuery($id: ID!) {
        person(id: $id) {
          id
          phoneNumbers {
            id
            number
            isPrimary
          }
          emails {
            id
            email
            isPrimary
          }
        }
      }
    `,
    { id: personId ?? "" },
    { online: true, skip: !personId },
  );
  const isDone = useRef(false);
  const end = (outcome: ReviewOutcome) => {
    if (isDone.current) return;
    isDone.current = true;
    onDone(outcome);
  };
  const { save, isSaving } = useSave(
    async (feedback: string) => {
      await sendFeedback(feedback, {
        email: getPrimaryEmailFromPerson(data?.person)?.email ?? null,
        phoneNumber: getPhoneDigits(getPrimaryPhoneNumberFromPerson(data?.person)?.number),
      });
      SnackbarManager.show(t("Thank you. Your feedback has arrived."));
      end("DISLIKE_APP");
    },
    { event: "FEEDBACK_NOT_SENT", text: t("Your feedback could not be sent.") },
  );
  return (
    <ReviewDialog
      {...rest}
      isSending={isSaving}
      sendFeedback={(feedback) => void save(feedback)}
      openStore={device.info.platform === "web" ? undefined : () => void openOrTell(openAppStore)}
      onDone={end}
    />
  );
};
