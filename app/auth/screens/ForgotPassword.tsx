import { useState } from "react";
import { useDispatch } from "react-redux";
import { Button, focusAtOnce } from "../../components";
import { useUnsaved } from "../../components/useUnsaved";
import { t } from "../../core/translator";
import { useHistory, useIsStillHere, useLocation } from "../../router";
import { SETUP_ROUTES } from "../../router/setupRoutes";
import { setStartupError } from "../../state/startup";
import { sendForgotPasswordEmail } from "../accountSignIn";
import { EmailInput } from "../components/setup/EmailInput";
import { SetupForm } from "../components/setup/SetupForm";
import { SetupScreen } from "../components/setup/SetupScreen";
import type { Typed } from "./EmailPasswordForm";

export const ForgotPassword = () => {
  const dispatch = useDispatch();
  const history = useHistory();
  const isStillHere = useIsStillHere();
  /** The address typed at the sign-in before. */
  const typed = (useLocation().state as Typed | undefined)?.email ?? "";
  const [email, setEmail] = useState(typed);
  useUnsaved(email !== typed);
  const [isBusy, setIsBusy] = useState(false);

  const send = async () => {
    setIsBusy(true);
    dispatch(setStartupError(null));
    const failure = await sendForgotPasswordEmail(email);
    setIsBusy(false);
    if (!isStillHere()) return;
    if (failure) dispatch(setStartupError(failure));
    else history.push(SETUP_ROUTES.FORGOT_PASSWORD_CONFIRMATION);
  };
  const goBack = () => {
    dispatch(setStartupError(null));
    history.goBack();
  };
  return (
    <SetupForm
      needsConnection
      title={t("Forgot password?")}
      text={t("Enter your email address below to reset your password.")}
      onBack={goBack}
      submitText={t("Reset password")}
      isComplete={email !== ""}
      isBusy={isBusy}
      onSubmit={() => void send()}
    >
      {(submit) => (
        <EmailInput
          ref={focusAtOnce}
          enterKeyHint="send"
          value={email}
          onChangeText={setEmail}
          onSubmitEditing={submit}
        />
      )}
    </SetupForm>
  );
};

export const ForgotPasswordConfirmation = () => {
  const history = useHistory();
  return (
    <SetupScreen
      icon="email-outline"
      title={t("Check your inbox.")}
      text={t("Password reset instructions have been sent to your email inbox.")}
      footer={
        <Button size="large" onPress={() => history.replace(SETUP_ROUTES.INTRODUCTION)}>
          {t("OK")}
        </Button>
      }
    />
  );
};
