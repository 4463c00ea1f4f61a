import { useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { OfflineState } from "../../components";
import { SettingsPage } from "../../components/settingsRows";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { SUPPORT_NUMBER } from "../../core/application/support";
import {
  getPhoneDigits,
  getPrimaryEmailFromPerson,
  getPrimaryPhoneNumberFromPerson,
} from "../../core/text/contacts";
import { t } from "../../core/translator";
import { OnlineOnlyWrapper, useQuery, useSave } from "../../graphql/client";
import { sendFeedback } from "../../help/feedbackForm";
import { SETTINGS_ROOT } from "../../router/paths";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { FeedbackForm } from "../components/FeedbackForm";
import { LoginFirst } from "../components/LoginFirst";
import type { FeedbackQuery } from "./__generated__/FeedbackQuery.graphql";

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

interface Draft {
  readonly personId: string | undefined;
  readonly text: string;
}

const Feedback = () => {
  const personId = useSelector(selectAuthedPersonId);
  // Whoever is signed out in the middle of a sentence finds it again, and nobody else does.
  const [draft, setDraft] = useState<Draft>({ personId, text: "" });
  return (
    <SettingsPage title={t("Send Kevra Feedback")} parent={SETTINGS_ROOT}>
      {personId === undefined ? (
        <LoginFirst
          icon="comment-quote-outline"
          header={t("Login to send your feedback to Kevra.")}
          caption={t(
            "If you are experiencing a problem, contact your Kevra admin or customer support at %{supportNumber}",
            { supportNumber: SUPPORT_NUMBER },
          )}
        />
      ) : (
        <OnlineOnlyWrapper
          renderOffline={<OfflineState caption={t("Providing feedback requires an internet connection.")} />}
        >
          <FeedbackOf
            key={personId}
            personId={personId}
            text={draft.personId === personId ? draft.text : ""}
            onChange={(text) => setDraft({ personId, text })}
          />
        </OnlineOnlyWrapper>
      )}
    </SettingsPage>
  );
};

interface Props {
  readonly personId: string;
  readonly text: string;
  readonly onChange: (text: string) => void;
}

const FeedbackOf = ({ personId, text, onChange }: Props) => {
  const { data } = useQuery<FeedbackQuery>(feedbackQuery, { id: personId });
  const { save, isSaving } = useSave(
    async () => {
      await sendFeedback(text, {
        email: getPrimaryEmailFromPerson(data?.person)?.email ?? null,
        phoneNumber: getPhoneDigits(getPrimaryPhoneNumberFromPerson(data?.person)?.number),
      });
      onChange("");
      SnackbarManager.show(t("Thank you. Your feedback has arrived."));
    },
    { event: "FEEDBACK_NOT_SENT", text: t("Your feedback could not be sent.") },
  );
  return (
    <FeedbackForm
      feedback={text}
      isSubmitting={isSaving}
      onChangeFeedback={onChange}
      onSubmit={() => void save()}
      submitDisabled={isSaving || text.trim() === ""}
    />
  );
};

export default Feedback;
