/*
 * Three separate blocks of text for the time before a scale is calibrated: the reasons with the
 * date of the last calibration, a checklist, and the instruction to zero the empty scale. They
 * hold no state and don't call each other, so a parent can place them in whatever order it needs.
 * The styles at the end are what they share.
 */
import { StyleSheet, View } from "react-native";
import { Heading, Icon, layoutMetrics, Text, useAppTheme } from "../../../../components";
import { fromSeconds, inTextLanguage } from "../../../../core/time";
import { t } from "../../../../core/translator";

/** Tells why and when to calibrate. */
export const ScaleCalibrationPrepInfo = ({ lastCalibration }: { readonly lastCalibration?: number }) => (
  <View style={styles.texts}>
    <ScalePicture />
    <Text>
      {t(
        "It's important to calibrate your scale for accurate weight measurements. Calibrate your scale after installation, after moving it, following heavy usage, or if readings seem inaccurate. We recommend calibrating at least once per year.",
      )}
    </Text>
    {lastCalibration !== undefined && (
      <View>
        <Text variant="subtitle1">{t("Last calibration")}</Text>
        <Text>{inTextLanguage(fromSeconds(lastCalibration)).format("lll")}</Text>
      </View>
    )}
  </View>
);

export const ScaleCalibrationPrepChecklist = () => (
  <View style={styles.texts}>
    <Heading variant="h6">{t("Calibration Checklist")}</Heading>
    <CheckedItem text={t("Ensure your scale is clean and level before starting the process.")} />
    <CheckedItem text={t("You will need standardized calibration weights before continuing.")} />
  </View>
);

/**
 * Reads the theme itself, so that the info above needs no hook of its own.
 */
const ScalePicture = () => <Icon name="scale" size={96} color={useAppTheme().colors.primary} />;

/**
 * Expects a text that is already translated, since it is shown as it comes.
 */
const CheckedItem = ({ text }: { readonly text: string }) => {
  const { colors } = useAppTheme();
  return (
    <View style={styles.item}>
      <Icon name="check-circle" color={colors.green700} />
      <Text style={styles.itemText}>{text}</Text>
    </View>
  );
};

export const ScaleCalibrationPrepInstructions = () => (
  <View style={styles.texts}>
    <Text variant="h6">
      {t(
        'Make sure nothing is on the scale, then press the "Zero Scale" button. This will set the scale reading to zero.',
      )}
    </Text>
    <Text>
      {t("Grams are used by default. Selecting a different unit is not necessary until the next step.")}
    </Text>
  </View>
);

/**
 * The item's text takes the width that the icon leaves, so a long sentence wraps inside the row
 * instead of running out of it.
 */
const styles = StyleSheet.create({
  texts: { gap: layoutMetrics.margin.med, padding: layoutMetrics.padding.lg, maxWidth: 560 },
  item: { flexDirection: "row", gap: 12 },
  itemText: { flex: 1 },
});
