import { useState } from "react";
import { Button, TextInput } from "../../components";
import { t } from "../../core/translator";
import { useHistory } from "../../shell/router";
import { sendForgotPasswordEmail } from "../accountSignIn";
import { SetupScreen } from "../components/SetupScreen";
import { SETUP_ROUTES } from "../state/actions";

export const ForgotPassword = () => {
  const history = useHistory();
  const [email, setEmail] = useState("");
  const [isBusy, setIsBusy] = useState(false);

  // Whether it worked is not said, so that nobody learns which addresses have an account.
  const send = async () => {
    if (email === "" || isBusy) return;
    setIsBusy(true);
    await sendForgotPasswordEmail(email);
    history.push(SETUP_ROUTES.FORGOT_PASSWORD_CONFIRMATION);
  };
  return (
    <SetupScreen
      needsConnection
      title={t("Reset password")}
      text={t("Enter your email address below to reset your password.")}
      onBack={() => history.goBack()}
      footer={
        <Button size="large" loading={isBusy} disabled={email === "" || isBusy} onPress={() => void send()}>
          {t("Reset password")}
        </Button>
      }
    >
      <TextInput
        label={t("Email address")}
        inputMode="email"
        autoCapitalize="none"
        autoComplete="email"
        autoCorrect={false}
        enterKeyHint="send"
        value={email}
        onChangeText={setEmail}
        onSubmitEditing={() => void send()}
      />
    </SetupScreen>
  );
};

export const ForgotPasswordConfirmation = () => {
  const history = useHistory();
  return (
    <SetupScreen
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
