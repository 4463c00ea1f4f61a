import { useEffect, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button, focusAtOnce, TextInput } from "../../components";
import { t } from "../../core/translator";
import { useIsOffline } from "../../graphql/client";
import { restart } from "../../platform/restart";
import { userLogout } from "../../state/auth/personAuth";
import { OtherLocationsButton, selectHasOtherLocations } from "../components/setup/OtherLocationsButton";
import { SetupScreen } from "../components/setup/SetupScreen";
import { useOpenStep } from "../components/setup/useOpenStep";
import { useResetApp } from "../useResetApp";

const getReason = () =>
  t("An Admin has remotely deactivated this device. It is no longer connected to Kevra account.");
const getAdvice = () => t("Contact your admin immediately if you suspect this was an error.");

/** Shown after an administrator has removed the device from its location. */
export const DeviceDeactivated = () => {
  const [isConfirming, setIsConfirming] = useState(false);
  const hasOtherLocations = useSelector(selectHasOtherLocations);
  if (isConfirming) return <ResetConfirmation onCancel={() => setIsConfirming(false)} />;
  return (
    <SetupScreen
      title={t("Device Deactivated.")}
      text={[getReason(), getAdvice()].join(" ")}
      footer={
        <>
          {hasOtherLocations && (
            <Button size="large" onPress={() => restart.restart()}>
              {t("Go to another location")}
            </Button>
          )}
          <Button size="large" outlined type="red" onPress={() => setIsConfirming(true)}>
            {t("Delete Data")}
          </Button>
        </>
      }
    />
  );
};

/** Shown on the own device of somebody who has left the location, until everything from there is sent. */
export const OwnerLeft = () => (
  <SetupScreen
    title={t("Device Deactivated.")}
    text={[
      getReason(),
      t("Keep this device online until everything that was entered on it has been sent."),
      getAdvice(),
    ].join(" ")}
    footer={<OtherLocationsButton />}
  />
);

/** Shown when the device's key for the location is gone. All other data are still there. */
export const Deauthenticated = () => {
  const openStep = useOpenStep();
  const [isConfirming, setIsConfirming] = useState(false);
  if (isConfirming) return <ResetConfirmation onCancel={() => setIsConfirming(false)} />;
  return (
    <SetupScreen
      title={t("This device has lost its access.")}
      text={t("Connect it to its location again. What was entered on it is still there.")}
      footer={
        <>
          <Button size="large" onPress={() => openStep("INTRODUCTION")}>
            {t("Connect again")}
          </Button>
          <Button asLink type="red" onPress={() => setIsConfirming(true)}>
            {t("Delete Data")}
          </Button>
        </>
      }
    />
  );
};

/** Deleting everything needs a typed word, so that no accidental tap does it. */
const ResetConfirmation = ({ onCancel }: { readonly onCancel: () => void }) => {
  const dispatch = useDispatch();
  const isOffline = useIsOffline();
  const { reset, resetInProgress } = useResetApp();
  const [text, setText] = useState("");
  useEffect(() => void dispatch(userLogout()), [dispatch]);

  const isConfirmed = !isOffline && text.trim().toLowerCase() === "confirm";
  const deleteAll = () => {
    if (isConfirmed) void reset("device_deactivated", true, true);
  };
  return (
    <SetupScreen
      isForm
      title={t("Confirm Data Deletion")}
      text={t("Type the word confirm in the box below to delete all Kevra data from this device.")}
      errorMessage={isOffline ? t("Internet connection is required to reset the app.") : null}
      footer={
        <>
          <Button
            size="large"
            type="red"
            loading={resetInProgress}
            disabled={!isConfirmed || resetInProgress}
            onPress={deleteAll}
          >
            {t("Delete all data")}
          </Button>
          <Button asLink disabled={resetInProgress} onPress={onCancel}>
            {t("Cancel")}
          </Button>
        </>
      }
    >
      <TextInput
        ref={focusAtOnce}
        label={t("Confirmation")}
        aria-label={t("Confirmation Input")}
        autoCapitalize="none"
        autoCorrect={false}
        editable={!resetInProgress}
        enterKeyHint="go"
        value={text}
        onChangeText={setText}
        onSubmitEditing={deleteAll}
      />
    </SetupScreen>
  );
};
