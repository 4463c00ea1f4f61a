/*
 * Shows a warning icon for an item's sensor status and opens a modal with the details on a press.
 * The status's reading type is looked up in a table that gives the picture and the title, and a
 * type outside that table shows nothing. Title, description and start time go to the modal through
 * the promise portal, and the modal hands the last two on to the text about what is wrong and
 * since when.
 */
import {
  Button,
  type IconName,
  IconButton,
  type PopupProps,
  Text,
  useAppTheme,
  usePromisePortal,
} from "../../../components";
import { Modal } from "../../../components/Modal";
import {
  type AlertStatus,
  getDurationFromCurrentTime,
  PRIORITIZED_SENSOR_STATUS,
} from "../../../core/sensorAlerts";
import { fromSeconds } from "../../../core/time";
import { t } from "../../../core/translator";

const { DISCONNECT, TEMPERATURE, TEMPERATURE_SIMULATED, BATTERY } = PRIORITIZED_SENSOR_STATUS;
/**
 * Shared by real and simulated temperatures. The title is a function, so that it is translated at
 * each render and not once when the module loads.
 */
const outOfRange = { icon: "thermometer-alert", getTitle: () => t("Temperature Out of Range") } as const;

const ALERTS: Readonly<
  Record<number, { readonly icon: IconName; readonly getTitle: () => string } | undefined>
> = {
  [DISCONNECT]: { icon: "network-strength-off-outline", getTitle: () => t("Sensor Disconnected") },
  [TEMPERATURE]: outOfRange,
  [TEMPERATURE_SIMULATED]: outOfRange,
  [BATTERY]: { icon: "battery-alert-variant-outline", getTitle: () => t("Low Battery") },
};

/** Says that something is wrong with the item's sensor. A press shows more. */
export const SensorAlertIcon = ({ status }: { readonly status: AlertStatus }) => {
  const { colors } = useAppTheme();
  const { showPortal } = usePromisePortal();
  const alert = ALERTS[status.readingType];
  // Returns only after both hooks have run, since their order must be the same with and without an
  // alert.
  if (!alert) return null;
  const title = alert.getTitle();
  const { description, startTimestamp } = status;
  return (
    <IconButton
      iconName={alert.icon}
      size={24}
      color={colors.error}
      accessibilityLabel={title}
      onPress={() => showPortal(SensorAlertModal, { title, description, startTimestamp })}
    />
  );
};

interface DescriptionProps {
  readonly description?: string | null;
  /** Unix seconds. */
  readonly startTimestamp?: number | null;
}

/**
 * The arrow around `complete` keeps the press event from becoming the popup's result.
 */
const SensorAlertModal = ({
  title,
  open,
  complete,
  ...alert
}: PopupProps & DescriptionProps & { readonly title: string }) => (
  <Modal visible={open} onDismiss={() => complete()}>
    <Modal.Header title={title} />
    <Modal.Content>
      <AlertDescription {...alert} />
    </Modal.Content>
    <Modal.Footer>
      <Button onPress={() => complete()}>{t("OK")}</Button>
    </Modal.Footer>
  </Modal>
);

/** What is wrong, and since when. */
const AlertDescription = ({ description, startTimestamp }: DescriptionProps) => {
  // Compares with null, so that 0 still counts as a time.
  const start = startTimestamp == null ? "" : fromSeconds(startTimestamp).format("l LT");
  const age = startTimestamp == null ? "" : getDurationFromCurrentTime(startTimestamp, false);
  return <Text>{`${description ?? t("No Description")} - since ${start} (${age})`}</Text>;
};
