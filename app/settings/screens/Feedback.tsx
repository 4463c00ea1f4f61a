import { useState } from "react";
import { useSelector } from "react-redux";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { OfflineState } from "../../components";
import { Page } from "../../components/Page";
import { useUnsaved } from "../../components/useUnsaved";
import { SUPPORT_NUMBER } from "../../core/application/support";
import { t } from "../../core/translator";
import { useIsOffline } from "../../graphql/client";
import { useFeedback } from "../../help/Feedback";
import { SETTINGS_ROOT } from "../../router/paths";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { FeedbackForm } from "../components/FeedbackForm";

const Feedback = () => {
  const personId = useSelector(selectAuthedPersonId);
  const isOffline = useIsOffline();
  // Drafts by person: after signing out and in again, people find their own text, and nobody else sees it.
  const [drafts, setDrafts] = useState<Readonly<Record<string, string>>>({});
  useUnsaved(Object.values(drafts).some((text) => text.trim() !== ""));
  const write = (id: string, text: string) => setDrafts((others) => ({ ...others, [id]: text }));
  return (
    <Page title={t("Send Kevra Feedback")} parent={SETTINGS_ROOT}>
      {personId === undefined ? (
        <LoginFirst
          icon="comment-quote-outline"
          header={t("Login to send your feedback to Kevra.")}
          caption={t(
            "If you are experiencing a problem, contact your Kevra admin or customer support at %{supportNumber}",
            { supportNumber: SUPPORT_NUMBER },
          )}
        />
      ) : isOffline ? (
        <OfflineState caption={t("Providing feedback requires an internet connection.")} />
      ) : (
        <FeedbackOf
          key={personId}
          text={drafts[personId] ?? ""}
          onChange={(text) => write(personId, text)}
          onSent={() => write(personId, "")}
        />
      )}
    </Page>
  );
};

interface Props {
  readonly text: string;
  readonly onChange: (text: string) => void;
  readonly onSent: () => void;
}

const FeedbackOf = ({ text, onChange, onSent }: Props) => {
  const { save, isSaving } = useFeedback({ text, onSent });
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
