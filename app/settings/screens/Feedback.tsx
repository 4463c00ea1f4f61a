/*
 * Lets a signed-in person write feedback and send it. Feedback hands OwnArea the frame, the login
 * prompt for the locked case and the framed form as its content. OwnFeedback keeps the text,
 * reports it as unsaved and sends it through useFeedback, which gets onSent to clean up
 * afterwards.
 */
import { type ReactNode, useState } from "react";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { OwnArea } from "../../auth/components/OwnArea";
import { OfflineState } from "../../components";
import { Page } from "../../components/Page";
import { useUnsaved } from "../../components/useUnsaved";
import { SUPPORT_NUMBER } from "../../core/application/support";
import { t } from "../../core/translator";
import { useIsOffline } from "../../graphql/client";
import { useFeedback } from "../../help/Feedback";
import { endWaiting, useHistory } from "../../router";
import { SETTINGS_ROOT } from "../../router/paths";
import { FeedbackForm } from "../components/FeedbackForm";

const Feedback = () => {
  const title = t("Send Kevra Feedback");
  // Has to be called as a function, as below. Used as a component it would be a new type on each
  // render, and React would remount the content and lose the typed text.
  const frame = (content: ReactNode) => (
    <Page title={title} parent={SETTINGS_ROOT}>
      {content}
    </Page>
  );
  return (
    <OwnArea
      title={title}
      frame={frame}
      locked={
        <LoginFirst
          icon="comment-quote-outline"
          header={t("Login to send your feedback to Kevra.")}
          caption={t(
            "If you are experiencing a problem, contact your Kevra admin or customer support at %{supportNumber}",
            { supportNumber: SUPPORT_NUMBER },
          )}
        />
      }
    >
      {frame(<OwnFeedback />)}
    </OwnArea>
  );
};

const OwnFeedback = () => {
  const history = useHistory();
  const isOffline = useIsOffline();
  const [text, setText] = useState("");
  // Spaces and line breaks alone count as empty: they neither enable the submit button nor mark
  // the page as unsaved.
  const isEmpty = text.trim() === "";
  useUnsaved(!isEmpty);
  // Clearing the text also ends the unsaved state, since isEmpty is then true.
  const onSent = () => {
    setText("");
    endWaiting(history);
  };
  const { save, isSaving } = useFeedback({ text, onSent });
  // Comes after the hooks, which must run on each render. The text lives in this component and not
  // in the form, so it is still there when the connection returns.
  if (isOffline) return <OfflineState caption={t("Providing feedback requires an internet connection.")} />;
  return (
    <FeedbackForm
      feedback={text}
      isSubmitting={isSaving}
      onChangeFeedback={setText}
      onSubmit={() => void save()}
      submitDisabled={isSaving || isEmpty}
    />
  );
};

export default Feedback;
