import { useEffect, useRef, useState } from "react";
import type { TextInputInstance } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button, focusAtOnce } from "../../components";
import { useUnsaved } from "../../components/useUnsaved";
import { INVALID_AUTH_CODE } from "../../core/constants";
import { t } from "../../core/translator";
import { hasStatus } from "../../http/hasStatus";
import { useHistory, useLocation } from "../../router";
import { SETUP_ROUTES } from "../../router/setupRoutes";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";
import { selectStartupError, selectStartupLoading, setStartupError } from "../../state/startup";
import { EmailInput } from "../components/setup/EmailInput";
import { PasswordInput } from "../components/setup/PasswordInput";
import { SetupForm } from "../components/setup/SetupForm";
import { useStartOver } from "../components/setup/useStartOver";
import { locationAccessRequest } from "../state/locationAccess";

/** Passes the typed address to the form for a forgotten password, and back again. */
export interface Typed {
  readonly email: string;
}

/** Signs in with an account, which gives the locations to which the device can be connected. */
export const EmailPasswordForm = () => {
  const dispatch = useDispatch();
  const history = useHistory();
  const startOver = useStartOver();
  const isBusy = useSelector(selectStartupLoading);
  const hasFailed = useSelector(selectStartupError) != null;
  const connection = useSelector(selectDeviceAuthState);
  const { pathname, state: before } = useLocation();
  const [email, setEmail] = useState((before as Typed | undefined)?.email ?? "");
  const [password, setPassword] = useState("");
  // While the server is asked, going back needs no question: nothing typed is lost.
  useUnsaved(!isBusy && (email !== "" || password !== ""));
  const passwordField = useRef<TextInputInstance>(null);
  // A refused location code sets the same status, so it only counts after this form was sent.
  const [wasSent, setWasSent] = useState(false);
  const isRefused = wasSent && hasStatus(connection, INVALID_AUTH_CODE);
  // Goes to the password, which is more often wrong than the address.
  useEffect(() => {
    if (wasSent && !isBusy) passwordField.current?.focus();
  }, [wasSent, isBusy]);
  const signIn = () => {
    setWasSent(true);
    dispatch(locationAccessRequest(email.trim(), password));
  };
  const resetPassword = () => {
    dispatch(setStartupError(null));
    const typed: Typed = { email };
    // Keeps the address for when the person comes back.
    history.replace(pathname, typed);
    history.push(SETUP_ROUTES.FORGOT_PASSWORD, typed);
  };
  return (
    <SetupForm
      needsConnection
      title={t("Sign in")}
      text={t("Use your Kevra account to choose one of your locations.")}
      errorMessage={isRefused && !isBusy && !hasFailed ? t("Invalid email and password combination.") : null}
      onBack={startOver}
      submitText={t("Sign in")}
      isComplete={email.trim() !== "" && password !== ""}
      isBusy={isBusy}
      onSubmit={signIn}
      links={
        <Button asLink onPress={resetPassword}>
          {t("Forgot password?")}
        </Button>
      }
    >
      {(submit) => (
        <>
          <EmailInput
            ref={focusAtOnce}
            enterKeyHint="next"
            value={email}
            onChangeText={setEmail}
            onSubmitEditing={() => passwordField.current?.focus()}
          />
          <PasswordInput
            ref={passwordField}
            autoComplete="current-password"
            enterKeyHint="go"
            value={password}
            onChangeText={setPassword}
            onSubmitEditing={submit}
          />
        </>
      )}
    </SetupForm>
  );
};
