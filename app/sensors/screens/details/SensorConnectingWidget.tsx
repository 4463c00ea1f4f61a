/*
 * Turns the state flags of a sensor into at most one notice with a title, advice and a help
 * article. `getNotice` tests the flags in a fixed order and stops at the first that is set, so the
 * order of its branches is the order of importance. With none set, nothing is rendered.
 */
import { StyleSheet } from "react-native";
import { Button, Text } from "../../../components";
import { t } from "../../../core/translator";
import type { SupportArticleId } from "../../../help/articleIds";
import { useSupportArticles } from "../../../help/withSupportArticles";
import { DetailsSection } from "../../components/DetailsSection";

interface Props {
  /** The sensor has measured nothing yet. */
  readonly isInitializing: boolean;
  readonly hasDisconnectAlert: boolean;
  readonly hasLowBatteryAlert: boolean;
  readonly hasVibrationBatteryDrain: boolean;
  readonly hasBatteryDrainSignal: boolean;
  readonly sensorDeviceType: string | null | undefined;
}

interface Notice {
  readonly title: string;
  readonly text: string;
  /**
   * Has to be known before the article can be looked up, so each notice names one.
   */
  readonly articleId: SupportArticleId;
}

/**
 * For example, a sensor with a disconnect alert, a low battery and vibration gets "Sensor
 * Disconnected" with the advice to replace the battery; the vibration isn't mentioned.
 */
const getNotice = (sensor: Props): Notice | null => {
  // Any other type, also a missing one, leads to the LoRa articles.
  const isBluetooth = sensor.sensorDeviceType === "BLUETOOTH";
  const batteryArticle = isBluetooth ? "REPLACE_BLUETOOTH_SENSOR_BATTERY" : "REPLACE_LORA_SENSOR_BATTERY";
  // Comes first, so a sensor without a first reading is called connecting even if a disconnect
  // alert is open.
  if (sensor.isInitializing)
    return {
      title: t("Sensor Connecting"),
      text: t("Its first reading can take some minutes."),
      articleId: isBluetooth ? "CONNECT_BLUETOOTH_SENSOR" : "CONNECT_LORA_SENSOR",
    };
  // Has to stay ahead of the low battery branch, which would otherwise hide that readings have
  // stopped. The low battery only changes the text here.
  if (sensor.hasDisconnectAlert)
    return {
      title: t("Sensor Disconnected"),
      text: sensor.hasLowBatteryAlert
        ? t("The battery was low. Replace it to get new readings.")
        : t("No new readings arrive. See whether its battery is empty or a gateway is too far away."),
      articleId: batteryArticle,
    };
  // Reached only without a disconnect alert, which is why the text can speak of a sensor that
  // still reports.
  if (sensor.hasLowBatteryAlert)
    return {
      title: t("Low battery"),
      text: t("Replace the battery soon, before the sensor falls silent."),
      articleId: batteryArticle,
    };
  // With vibration and a weak signal together, only the vibration is named.
  if (sensor.hasVibrationBatteryDrain)
    return {
      title: t("Battery drains quickly"),
      text: t("The sensor is shaken, which empties its battery. Put it where it stays still."),
      articleId: "BATTERY_DRAIN_VIBRATION",
    };
  if (sensor.hasBatteryDrainSignal)
    return {
      title: t("Battery drains quickly"),
      text: t("The signal is weak, which empties the battery. Bring a gateway nearer."),
      articleId: "BATTERY_DRAIN_SIGNAL",
    };
  return null;
};

/** Says why a sensor doesn't measure, or soon won't. Only the most important reason is shown. */
export const SensorConnectingWidget = (props: Props) => {
  const notice = getNotice(props);
  return notice && <ConnectionNotice {...notice} />;
};

/**
 * A component of its own because it calls a hook that needs an article id:
 * `SensorConnectingWidget` may have no notice, and a hook must not be called conditionally.
 */
const ConnectionNotice = ({ title, text, articleId }: Notice) => {
  // The result is keyed by article id. Without an article the link is left out, but the advice
  // still shows.
  const { [articleId]: article } = useSupportArticles(articleId);
  return (
    <DetailsSection title={title}>
      <Text>{text}</Text>
      {article && (
        <Button asLink onPress={article.open} style={styles.link}>
          {t("Troubleshooting guide")}
        </Button>
      )}
    </DetailsSection>
  );
};

const styles = StyleSheet.create({ link: { alignSelf: "flex-start", marginLeft: -10, marginVertical: -8 } });
