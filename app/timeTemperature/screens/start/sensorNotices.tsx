/*
 * Two notices that explain why a sensor can't be used for a process: one for a scanned code that
 * matches no sensor, with a way to the sensors screen, and one for a sensor without a usable
 * reading, which can just be closed.
 */
import { type PopupProps, Text } from "../../../components";
import { AlertModal } from "../../../components/AlertModal";
import { DialogBox } from "../../../components/DialogBox";
import { t } from "../../../core/translator";
import { useHistory } from "../../../router";
import { SENSORS_ROOT } from "../../../router/paths";

/**
 * The pop-up props are passed on whole, so the alert can close itself; the action adds the
 * navigation.
 */
export const SensorNotFoundModal = (popup: PopupProps) => {
  const history = useHistory();
  return (
    <AlertModal
      {...popup}
      title={t("Cannot add Sensor to Process yet")}
      text={t(
        "The sensor you scanned isn’t currently connected to your Kevra account. To connect it, navigate to the Sensors module and tap the plus button to add it. Contact your Kevra Admin for additional assistance.",
      )}
      dismissText={t("Cancel")}
      action={{ text: t("Go to sensors"), onPress: () => history.push(SENSORS_ROOT) }}
    />
  );
};

export const SensorUnavailableModal = ({ cancel }: PopupProps) => (
  <DialogBox title={t("Cannot add Sensor to Process yet")} close={cancel}>
    <DialogBox.Content>
      <Text>{t("The sensor hasn't recorded temperatures yet. Check back in 30 minutes.")}</Text>
    </DialogBox.Content>
  </DialogBox>
);
