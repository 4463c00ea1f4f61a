import { useState } from "react";
import { Button, focusAtOnce } from "../../components";
import { t } from "../../core/translator";
import { useHistory, useLocation } from "../../router";
import { sendForgotPasswordEmail } from "../accountSignIn";
import { EmailInput } from "../components/setup/EmailInput";
import { SetupForm } from "../components/setup/SetupForm";
import { SetupScreen } from "../components/setup/SetupScreen";
import { SETUP_ROUTES } from "../../state/auth/actions";

export const ForgotPassword = () => {
  const history = useHistory();
  /** What was typed for the sign-in that failed. */
  const typed = useLocation().state as { readonly email: string } | undefined;
  const [email, setEmail] = useState(typed?.email ?? "");
  const [isBusy, setIsBusy] = useState(false);

  // Whether it worked is not said, so that nobody learns which addresses have an account.
  const send = async () => {
    setIsBusy(true);
    await sendForgotPasswordEmail(email);
    history.push(SETUP_ROUTES.FORGOT_PASSWORD_CONFIRMATION);
  };
  return (
    <SetupForm
      needsConnection
      title={t("Forgot password?")}
      text={t("Enter your email address below to reset your password.")}
      onBack={() => history.goBack()}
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
