import { useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button, TextInput } from "../../components";
import { INVALID_AUTH_CODE } from "../../core/constants";
import { selectStartupLoading, setStartupError, setStartupStep, startup } from "../../core/startup";
import { t } from "../../core/translator";
import { useHistory } from "../../shell/router";
import { PasswordInput } from "../components/PasswordInput";
import { SetupScreen } from "../components/SetupScreen";
import { SETUP_ROUTES, clearAuthState, locationAccessRequest } from "../state/actions";
import { selectDeviceAuthState } from "../state/deviceAuth";

/** Signs in with an account, which knows the locations that it may connect a device to. */
export const EmailPasswordForm = () => {
  const dispatch = useDispatch();
  const history = useHistory();
  const isBusy = useSelector(selectStartupLoading);
  const { statusCode } = useSelector(selectDeviceAuthState);
  const [email, setEmail] = useState("");
  const [password, setPassword] = useState("");

  const isRefused = String(statusCode) === String(INVALID_AUTH_CODE);
  const isComplete = email.trim() !== "" && password !== "";
  const submit = () => {
    if (isComplete && !isBusy) dispatch(locationAccessRequest(email.trim(), password));
  };
  const leave = () => {
    dispatch(clearAuthState());
    dispatch(setStartupError(null));
    dispatch(setStartupStep("INTRODUCTION"));
    dispatch(startup());
  };
  return (
    <SetupScreen
      needsConnection
      title={t("Sign in")}
      text={t("Use your Kevra account to choose one of your locations.")}
      errorMessage={isRefused ? t("Invalid email and password combination.") : null}
      onBack={leave}
      footer={
        <>
          <Button size="large" loading={isBusy} disabled={!isComplete || isBusy} onPress={submit}>
            {t("Sign in")}
          </Button>
          <Button asLink onPress={() => history.push(SETUP_ROUTES.FORGOT_PASSWORD)}>
            {t("Forgot password?")}
          </Button>
        </>
      }
    >
      <TextInput
        label={t("Email address")}
        inputMode="email"
        autoCapitalize="none"
        autoComplete="email"
        autoCorrect={false}
        enterKeyHint="next"
        value={email}
        onChangeText={setEmail}
      />
      <PasswordInput enterKeyHint="go" value={password} onChangeText={setPassword} onSubmitEditing={submit} />
    </SetupScreen>
  );
};
