/*
 * Provides a hook that sends a text together with the signed-in person's e-mail and phone number.
 * The contact details come from a query that starts when the hook is used, and the sending starts
 * when the caller runs the returned save. A message and `onSent` follow only after the sending has
 * succeeded.
 */
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import SnackbarManager from "../components/snackbar/SnackbarManager";
import {
  getPhoneText,
  getPrimaryEmailFromPerson,
  getPrimaryPhoneNumberFromPerson,
} from "../core/text/contacts";
import { t } from "../core/translator";
import { orUnknown, useQuery, useSave } from "../graphql/client";
import { selectAuthedPersonId } from "../state/auth/personAuth";
import type { FeedbackQuery } from "./__generated__/FeedbackQuery.graphql";
import { sendFeedback } from "./feedbackForm";

const feedbackQuery = graphql`
  query FeedbackQuery($id: ID!) {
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
`;

interface Options {
  readonly text: string;
  /** Asks the server for the person's contact details, and not the device. */
  readonly online?: boolean;
  readonly onSent: () => void;
}

/** Sends the signed-in person's opinion to the maker, with contact details for an answer. */
export const useFeedback = ({ text, online, onSent }: Options) => {
  const personId = useSelector(selectAuthedPersonId);
  // The empty id only satisfies the type, because the query is skipped as long as nobody is signed
  // in.
  const { data } = useQuery<FeedbackQuery>(
    feedbackQuery,
    { id: personId ?? "" },
    { online, skip: personId === undefined },
  );
  return useSave(
    async () => {
      // Nothing waits for the query, so `data` can still be undefined here. If this rejects, the
      // two lines after it don't run, and the caller's form isn't told that it is finished.
      await sendFeedback(text, {
        email: getPrimaryEmailFromPerson(data?.person)?.email ?? null,
        phoneNumber: getPhoneText(getPrimaryPhoneNumberFromPerson(data?.person)),
      });
      SnackbarManager.show(t("Thank you. Your feedback has arrived."));
      onSent();
    },
    {
      event: "FEEDBACK_NOT_SENT",
      text: orUnknown(
        t("Your feedback could not be sent."),
        t("No answer has come. Nobody can tell whether your feedback has arrived."),
      ),
    },
  );
};
