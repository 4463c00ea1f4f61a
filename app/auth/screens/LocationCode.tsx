import { useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button, focusAtOnce, TextInput } from "../../components";
import { useUnsaved } from "../../components/useUnsaved";
import { DEVICE_WAITING_FOR_APPROVAL } from "../../core/constants";
import { t } from "../../core/translator";
import { hasStatus } from "../../http/hasStatus";
import { useLeaving, useLocation } from "../../router";
import { SETUP_ROUTES } from "../../router/setupRoutes";
import { DeviceMode, selectDeviceAuthState, selectDeviceConfiguration } from "../../state/auth/deviceAuth";
import { selectStartupError, selectStartupLoading } from "../../state/startup";
import { ConnectionSteps } from "../components/setup/ConnectionSteps";
import { SetupForm } from "../components/setup/SetupForm";
import { useOpenStep } from "../components/setup/useOpenStep";
import { QrCodeInvalid } from "./QrCodeInvalid";

/** Connects the device with a location's code. A refused one stays in its field, to be corrected. */
export const LocationCode = () => {
  const dispatch = useDispatch();
  const openStep = useOpenStep();
  const isRefused = useLocation().pathname === SETUP_ROUTES.QR_CODE_INVALID;
  const hasFailed = useSelector(selectStartupError) != null;
  const [code, setCode] = useState("");
  // A code that was sent can't get lost, so leaving needs no question.
  const isWaiting = hasStatus(useSelector(selectDeviceAuthState), DEVICE_WAITING_FOR_APPROVAL);
  const isSent = useSelector(selectStartupLoading) || isWaiting;
  useUnsaved(code !== "" && !isSent);
  const scan = useLeaving(() => openStep("REQUIRE_QR_CODE"));
  const [wasSent, setWasSent] = useState(false);
  if (isRefused && !wasSent) return <QrCodeInvalid />;

  // Without a sign-in nobody can own the device, so it is a shared one.
  const connect = () => {
    setWasSent(true);
    dispatch(selectDeviceConfiguration(DeviceMode.Shared, code.trim()));
  };
  return (
    <ConnectionSteps>
      <SetupForm
        needsConnection
        title={isRefused ? t("Unable to connect.") : t("Enter the location code")}
        isRefusal={isRefused}
        text={isRefused ? undefined : t("An admin of your location can give it to you.")}
        errorMessage={
          isRefused && !hasFailed
            ? t("The code is not right, has expired or was used already. Check it, or ask for a new one.")
            : null
        }
        onBack={() => openStep("CONNECT_TO_LOCATION")}
        submitText={t("Connect")}
        isComplete={code.trim() !== ""}
        onSubmit={connect}
        links={
          <Button asLink icon="qrcode-scan" onPress={scan}>
            {t("Scan QR code")}
          </Button>
        }
      >
        {(submit) => (
          <TextInput
            ref={focusAtOnce}
            label={t("Location code")}
            aria-invalid={isRefused}
            autoCapitalize="characters"
            autoComplete="off"
            autoCorrect={false}
            enterKeyHint="go"
            value={code}
            onChangeText={setCode}
            onSubmitEditing={submit}
          />
        )}
      </SetupForm>
    </ConnectionSteps>
  );
};
