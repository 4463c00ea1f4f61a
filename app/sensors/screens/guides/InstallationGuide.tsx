/*
 * Shows placement tips with their icons, then three drawings of units with captions, all inside
 * the shared Guide page. The id of the sensor zone comes from the route and isn't needed for the
 * content: it serves to open that sensor's details when the reader is done.
 */
import { StyleSheet, View } from "react-native";
import { Heading, Icon, type IconName, Text, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import { useParams } from "../../../router";
import { useSensorNavigation } from "../../components/useSensorNavigation";
import { Guide } from "./Guide";
import { UnitPicture } from "./UnitPicture";

/**
 * The icon is also the React key of its tip, so no two tips may share one. The list is built
 * during render, so that t runs then and not at import.
 */
const getTips = (): readonly { readonly icon: IconName; readonly text: string }[] => [
  {
    icon: "carabiner",
    text: t(
      "Wherever possible, fasten the sensor with both its magnet and its carabiner. That protects it against movement and damage.",
    ),
  },
  {
    icon: "fan-off",
    text: t(
      "Never place the sensor directly in front of fans or cooling vents. They make its readings colder than normal.",
    ),
  },
  {
    icon: "water-off",
    text: t(
      "The plastic casing is not waterproof. Place the sensor in a dry spot high up in the unit, clear of spills and drips, and out of the way of what is put in or taken out.",
    ),
  },
];

/** Shows where a sensor goes in each kind of unit. */
export const InstallationGuide = () => {
  const { colors } = useAppTheme();
  // The name has to match the segment :sensorZoneInstanceId in routes.ts, or Done has no id with
  // which to open the details.
  const { sensorZoneInstanceId = "" } = useParams<"sensorZoneInstanceId">();
  const { toSensorDetails } = useSensorNavigation();
  return (
    <Guide
      title={t("Installation Guide")}
      subtitle={t("Tips for optimal placement")}
      onDone={() => toSensorDetails(sensorZoneInstanceId)}
    >
      {getTips().map(({ icon, text }) => (
        <View key={icon} style={styles.tip}>
          <Icon name={icon} size={32} color={colors.textMuted} />
          <Text style={styles.text}>{text}</Text>
        </View>
      ))}
      <Heading variant="h6">{t("Placement Examples:")}</Heading>
      <UnitPicture unit="drawer" label={t("In a drawer unit, at the back of the upper drawer")} />
      <UnitPicture unit="freezer" label={t("In a walk-in freezer, high on the wall away from the fan")} />
      <UnitPicture unit="rack" label={t("In a vertical rack, below the top shelf")} />
    </Guide>
  );
};

/**
 * The text takes the width that the icon and the gap leave, and so wraps beside the icon instead
 * of running out of the row.
 */
const styles = StyleSheet.create({
  tip: { flexDirection: "row", gap: 16 },
  text: { flex: 1 },
});
