import { useEffect, useState } from "react";
import { useDispatch } from "react-redux";
import { Button, TextInput } from "../../components";
import { t } from "../../core/translator";
import { useIsOffline } from "../../graphql/client/OnlineOnlyWrapper";
import { SetupScreen } from "../components/SetupScreen";
import { resetApp } from "../reset";
import { userLogout } from "../state/actions";

export const DeviceDeactivated = () => {
  const [isConfirming, setIsConfirming] = useState(false);
  if (isConfirming)
    return (
      <ResetConfirmation
        onCancel={() => setIsConfirming(false)}
        onReset={() => void resetApp("device_deactivated", true, true)}
      />
    );
  return (
    <SetupScreen
      title={t("Device Deactivated.")}
      text={[
        t("An Admin has remotely deactivated this device. It is no longer connected to Kevra account."),
        t("Contact your admin immediately if you suspect this was an error."),
      ].join(" ")}
      footer={
        <Button size="large" outlined type="red" onPress={() => setIsConfirming(true)}>
          {t("Delete Data")}
        </Button>
      }
    />
  );
};

interface Props {
  readonly onCancel: () => void;
  readonly onReset: () => void;
}

/** Deleting everything takes a word, so that no stray tap does it. */
const ResetConfirmation = ({ onCancel, onReset }: Props) => {
  const dispatch = useDispatch();
  const isOffline = useIsOffline();
  const [text, setText] = useState("");
  useEffect(() => void dispatch(userLogout()), [dispatch]);
  return (
    <SetupScreen
      title={t("Confirm Data Deletion")}
      text={t("Type the word confirm in the box below to delete all Kevra data from this device.")}
      errorMessage={isOffline ? t("Internet connection is required to reset the app.") : null}
      footer={
        <>
          <Button
            size="large"
            type="red"
            disabled={isOffline || text.trim().toLowerCase() !== "confirm"}
            onPress={onReset}
          >
            {t("Delete all data")}
          </Button>
          <Button asLink onPress={onCancel}>
            {t("Cancel")}
          </Button>
        </>
      }
    >
      <TextInput
        label={t("Confirmation")}
        autoCapitalize="none"
        autoCorrect={false}
        value={text}
        onChangeText={setText}
      />
    </SetupScreen>
  );
};
