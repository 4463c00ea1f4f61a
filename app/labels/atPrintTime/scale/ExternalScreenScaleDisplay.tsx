/*
 * Draws one guest view on each attached external screen, as long as some input takes its value
 * from the scale. The guest view holds no weight of its own: it reads the active label's name from
 * the store, and the weight from the same hook as the entry on the main screen. While there is no
 * weight it shows a scale icon.
 */
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Icon, Text, useAppTheme } from "../../../components";
import { Logo } from "../../../components/Logo";
import { useExternalScreens } from "../../../components/useExternalScreens";
import { externalScreens } from "../../../platform/externalScreens";
import { selectVisuals } from "../../../state/visuals";
import { selectActiveLabel } from "../state/atPrintTime";
import { ScaleReadingDisplay } from "./ScaleReadingDisplay";
import { useWeighed } from "./useWeighed";
import { useWeightScale } from "./WeightScaleProvider";

/** Shows weight and price on a second screen, for the guests who pay. */
export const ExternalScreenScaleDisplay = () => {
  const screens = useExternalScreens();
  const { scaleEnabledItems } = useWeightScale();
  if (scaleEnabledItems.length === 0) return null;
  return screens.map((screen) => (
    <externalScreens.View key={screen} screen={screen}>
      <GuestDisplay />
    </externalScreens.View>
  ));
};

/**
 * The logo's size before the factor from the settings is applied.
 */
const LOGO = 48;

const GuestDisplay = () => {
  const { colors } = useAppTheme();
  // The weight is scaled by a transform, which leaves the layout around it as it is. The logo gets
  // another size instead, so the room it takes changes too.
  const { scaleFactor } = useSelector(selectVisuals).externalDisplay;
  const name = useSelector(selectActiveLabel)?.name;
  const weighed = useWeighed();
  return (
    <View style={[styles.screen, { backgroundColor: colors.background }]}>
      <Text variant="h4">{name}</Text>
      <View style={[styles.weight, { transform: [{ scale: scaleFactor }] }]}>
        {weighed ? (
          <ScaleReadingDisplay {...weighed} />
        ) : (
          <Icon name="scale" size={72} color={colors.primary} />
        )}
      </View>
      <Logo size={LOGO * scaleFactor} />
    </View>
  );
};

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: "center", justifyContent: "space-between", padding: 16 },
  weight: { width: "60%", alignItems: "center" },
});
