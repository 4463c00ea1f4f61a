/*
 * Draws a row of a form with an icon, a title and the current choice, and optionally a button that
 * clears it. The parent holds the value: pressing the row calls `onPress`, the button calls
 * `onClear`, and the new state comes back through the props.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, IconButton, type IconName, Text, Touchable, useAppTheme } from "../../components";
import { layoutMetrics } from "../../components/theme";
import { t } from "../../core/translator";

interface Props {
  readonly title: string;
  readonly description?: string | null;
  readonly icon: IconName;
  readonly onPress?: () => void;
  readonly disabled?: boolean;
  /** What can be taken away with the icon at the end. */
  readonly value?: unknown;
  /**
   * Without it no clear button appears, whatever the value is.
   */
  readonly onClear?: () => void;
  readonly descriptionNumberOfLines?: number;
  readonly style?: StyleProp<ViewStyle>;
}

/** One choice of a form: what it is about, and below it what is chosen. */
export const ListConfigurationItem = ({
  title,
  description,
  icon,
  onPress,
  disabled = false,
  value,
  onClear,
  descriptionNumberOfLines = 2,
  style,
}: Props) => {
  const { colors } = useAppTheme();
  // Shared by the icon and the description; the title has a stronger colour while the row is
  // enabled.
  const muted = disabled ? colors.disabled : colors.textMuted;
  // The clear button stands beside the touchable, not inside it, so clearing doesn't also open the
  // choice. It is hidden for null and undefined only: 0, false or an empty string can still be
  // cleared.
  return (
    <View style={[styles.row, style]}>
      <Touchable
        disabled={disabled}
        onPress={onPress}
        aria-label={[title, description].filter(Boolean).join(". ")}
        style={styles.choice}
      >
        <Icon name={icon} size={25} color={muted} />
        <View style={styles.texts}>
          <Text variant="subtitle1" style={{ color: disabled ? colors.disabled : colors.text }}>
            {title}
          </Text>
          {description != null && description !== "" && (
            <Text variant="body2" numberOfLines={descriptionNumberOfLines} style={{ color: muted }}>
              {description}
            </Text>
          )}
        </View>
      </Touchable>
      {value != null && !disabled && onClear && (
        <IconButton iconName="close" accessibilityLabel={t("Clear %{title}", { title })} onPress={onClear} />
      )}
    </View>
  );
};

/**
 * `minWidth: 0` lets long texts wrap or be cut instead of pushing the clear button out of the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", paddingRight: 8 },
  choice: {
    flex: 1,
    minHeight: layoutMetrics.sideDrawerRowHeight,
    flexDirection: "row",
    alignItems: "center",
    gap: 24,
    paddingHorizontal: 16,
    paddingVertical: 12,
  },
  texts: { flex: 1, minWidth: 0 },
});
