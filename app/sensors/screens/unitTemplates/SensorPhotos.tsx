/*
 * Shows a page of fixed, translated advice on taking pictures of an installed sensor, with the way
 * back leading to the sensors' dashboard.
 */
import { StyleSheet } from "react-native";
import { Text } from "../../../components";
import { Page } from "../../../components/Page";
import { t } from "../../../core/translator";
import { SENSORS_PATH } from "../../paths";

/** Explains how to photograph a sensor in its place. */
export const SensorPhotos = () => (
  <Page title={t("Sensor Photos")} parent={SENSORS_PATH}>
    <Text variant="body2" style={styles.text}>
      {t(
        "Add a picture to document where the sensor is installed. Take one from arm's length to show exactly where the sensor is installed and one farther away to show the general area where it is installed. If the sensor is placed inside a refrigerator, freezer, or other container, add a photo of the outside of the unit.",
      )}
    </Text>
  </Page>
);

/**
 * Can stand below the component because styles is read when SensorPhotos renders, after the module
 * has loaded.
 */
const styles = StyleSheet.create({ text: { padding: 16 } });
