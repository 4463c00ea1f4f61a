import { useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button, TextInput } from "../../components";
import { selectStartupError } from "../../core/startup";
import { t } from "../../core/translator";
import { useLocation } from "../../shell/router";
import { ConnectionSteps } from "../components/ConnectionSteps";
import { SetupScreen } from "../components/SetupScreen";
import { useOpenStep } from "../components/useOpenStep";
import { SETUP_ROUTES, selectDeviceConfiguration } from "../state/actions";
import { DeviceMode } from "../state/types";

/** Connects the device by the code of a location. A refused code leads back here, with the reason. */
export const LocationCode = () => {
  const dispatch = useDispatch();
  const openStep = useOpenStep();
  const isRefused = useLocation().pathname === SETUP_ROUTES.QR_CODE_INVALID;
  const hasFailed = useSelector(selectStartupError) != null;
  const [code, setCode] = useState("");

  const entered = code.trim();
  // Nobody has signed in, so the device can only be everybody's.
  const connect = () => {
    if (entered) dispatch(selectDeviceConfiguration(DeviceMode.Shared, entered));
  };
  return (
    <ConnectionSteps>
      <SetupScreen
        needsConnection
        title={isRefused ? t("Unable to connect.") : t("Connect to a location")}
        text={t("Enter the location code. An admin of your location can give it to you.")}
        errorMessage={
          isRefused && !hasFailed
            ? t("The code is not right, has expired or was used already. Check it, or ask for a new one.")
            : null
        }
        onBack={() => openStep("INTRODUCTION")}
        footer={
          <Button size="large" disabled={entered === ""} onPress={connect}>
            {t("Connect")}
          </Button>
        }
      >
        <TextInput
          label={t("Location code")}
          autoCapitalize="characters"
          autoComplete="off"
          autoCorrect={false}
          enterKeyHint="go"
          value={code}
          onChangeText={setCode}
          onSubmitEditing={connect}
        />
      </SetupScreen>
    </ConnectionSteps>
  );
};
