/*
 * One row in a list of locations: pressing the name chooses the location, and an optional button
 * opens its actions. The row keeps no state; it marks itself from `isSelected` and reports presses
 * to the parent.
 */
import { StyleSheet, View } from "react-native";
import { Icon, IconButton, layoutMetrics, Text, Touchable, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";

export interface ChosenLocation {
  readonly locationId: string;
  readonly locationName: string;
}

interface Props extends ChosenLocation {
  /** This is the open location. */
  readonly isSelected: boolean;
  readonly onPress: (locationId: string) => void;
  /**
   * Without it the row has no actions button. It receives the name as well as the id, so the
   * parent needn't look the name up.
   */
  readonly onActionPress?: (location: ChosenLocation) => void;
}

/**
 * `aria-current` is left out rather than set to false on rows that aren't selected. The actions
 * button lies beside the touchable and not inside it, so pressing it doesn't choose the location.
 */
export const LocationRow = ({ locationId, locationName, isSelected, onPress, onActionPress }: Props) => {
  const { colors } = useAppTheme();
  return (
    <View style={[styles.row, { backgroundColor: colors.surface }]}>
      <Touchable
        activeOpacity={0.75}
        aria-label={locationName}
        aria-current={isSelected || undefined}
        onPress={() => onPress(locationId)}
        style={styles.choice}
      >
        <Icon
          name={isSelected ? "radiobox-marked" : "radiobox-blank"}
          size={24}
          color={isSelected ? colors.primary : colors.textMuted}
        />
        <Text style={[styles.name, { color: isSelected ? colors.primary : colors.textMuted }]}>
          {locationName}
        </Text>
      </Touchable>
      {onActionPress && (
        <IconButton
          iconName="dots-vertical"
          size={24}
          accessibilityLabel={t("Location actions")}
          onPress={() => onActionPress({ locationId, locationName })}
        />
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", paddingRight: 8 },
  choice: {
    flex: 1,
    minHeight: layoutMetrics.mainTarget,
    flexDirection: "row",
    alignItems: "center",
    gap: 16,
    padding: 16,
  },
  name: { flex: 1 },
});
