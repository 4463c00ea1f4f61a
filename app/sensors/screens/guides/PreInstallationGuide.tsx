/*
 * Shows the numbered steps between adding a sensor and installing it, on the shared Guide page.
 * The steps are built during render, and a flag decides whether the one about photos is among
 * them. Numbers come from the position in the list, so a step can be added or moved without
 * renumbering. Done leads to the sensors page.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { t } from "../../../core/translator";
import { useHistory } from "../../../router";
import { SENSORS_PATH } from "../../paths";
import { Guide } from "./Guide";

interface Step {
  /**
   * Also the React key of the step, so two steps may not have the same text.
   */
  readonly text: string;
  /**
   * Shown as indented lines with a dash below the step. A step without details gets none, since
   * the render falls back to an empty list.
   */
  readonly details?: readonly string[];
}

/**
 * Five steps are fixed. With SENSOR_PHOTOS on, the photo step follows as number 6; with it off,
 * the spread of an empty array adds nothing.
 */
const getSteps = (): readonly Step[] => [
  {
    text: t("Power the Sensor ON."),
    details: [
      t("If the sensor has a battery tab, pull it out."),
      t(
        'If it has a button labelled "ACT", press and hold it for 5 seconds until the green light blinks rapidly. After that the light blinks red and then shows a long green light: the sensor is online and sending data.',
      ),
    ],
  },
  { text: t("Label the sensor, so that you can tell it from the others.") },
  {
    text: t(
      "Set the sensor aside about 15 to 20 feet from the gateway, until its temperature readings show in the app.",
    ),
  },
  { text: t("Readings can take 10 to 20 minutes to show. You can set up more sensors meanwhile.") },
  { text: t("Once a reading has shown, the sensor can be installed.") },
  ...(isFlagEnabled("SENSOR_PHOTOS")
    ? [
        {
          text: t(
            "Add pictures of where the sensor is installed: one from arm's length that shows exactly where, one from farther away that shows the general area, and one of the outside of the unit when the sensor is inside a refrigerator, freezer or other container.",
          ),
        },
      ]
    : []),
];

/** What to do after adding a sensor and before putting it into its unit. */
export const PreInstallationGuide = () => {
  const history = useHistory();
  return (
    <Guide
      title={t("Next steps")}
      subtitle={t("Before you install the sensor")}
      onDone={() => history.push(SENSORS_PATH)}
    >
      {getSteps().map(({ text, details = [] }, at) => (
        <View key={text} style={styles.step}>
          <Text style={styles.bold}>{`${at + 1}. ${text}`}</Text>
          {details.map((detail) => (
            <Text key={detail} style={styles.detail}>{`- ${detail}`}</Text>
          ))}
        </View>
      ))}
    </Guide>
  );
};

const styles = StyleSheet.create({
  step: { gap: 8 },
  bold: { fontWeight: "700" },
  detail: { paddingLeft: 24 },
});
