/*
 * Draws a request as a pressable card with an icon, its status in words and the first and last
 * moment of the time off. Whether the request is finished decides between a gray card with muted
 * text and one with a colored border. The bounds come from getBounds as day and time, and the same
 * texts describe the card to screen readers.
 */
import { useId } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, Text, Touchable, useAppTheme } from "../../components";
import type { TimeOffRequest } from "../timeOff/requests";
import { getBounds } from "../timeOff/span";
import { CARD_RADIUS } from "./cardSheet";
import { getSubtitleColor } from "./requestStatus";

interface Props extends Pick<
  TimeOffRequest,
  "cardColor" | "endTimestamp" | "iconName" | "isFinished" | "startTimestamp" | "status"
> {
  /** The request's status in words. */
  readonly title: string;
  /**
   * Takes the place of the card's texts for screen readers, so the times would go unheard without
   * the description that points to them.
   */
  readonly accessibilityLabel?: string;
  readonly onPress: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

/** Shows a request for time off. */
export const TimeOffRequestCard = ({
  title,
  accessibilityLabel,
  cardColor,
  iconName,
  isFinished,
  startTimestamp,
  endTimestamp,
  status,
  onPress,
  style,
}: Props) => {
  const theme = useAppTheme();
  const { colors } = theme;
  // Unique for each card, since several can be on one screen and aria-describedby has to find the
  // times of its own card.
  const timesId = useId();
  // Colors both the icon and the title. Being finished goes before the status, so a finished
  // request looks muted whatever was decided.
  const titleColor = isFinished ? colors.textMuted : getSubtitleColor(status, theme);
  // Either bound may be missing and is then skipped. The dash follows the first one only if there
  // is a last one. Each day serves as a React key, so two bounds must not share the same day text.
  const [first, last] = getBounds({ startTimestamp, endTimestamp });
  return (
    <Touchable
      aria-label={accessibilityLabel}
      aria-describedby={timesId}
      onPress={onPress}
      style={[
        styles.card,
        isFinished ? { backgroundColor: colors.gray100 } : { borderColor: cardColor },
        style,
      ]}
    >
      <Icon name={iconName} color={titleColor} />
      <View style={styles.texts}>
        <Text variant="subtitle1" style={{ color: titleColor }}>
          {title}
        </Text>
        <View id={timesId} style={styles.bounds}>
          {[first, last].map(
            (bound) =>
              bound && (
                <View key={bound.day} style={styles.bound}>
                  <Text variant="h6">{bound.day}</Text>
                  <Text variant="subtitle2">
                    {bound.time}
                    {bound === first && last && " –"}
                  </Text>
                </View>
              ),
          )}
        </View>
      </View>
      <Icon name="chevron-right" color={colors.textMuted} />
    </Touchable>
  );
};

/**
 * The transparent border keeps its width of 2, so finished cards, which set no border color, are
 * as large as the others.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: "row",
    alignItems: "center",
    gap: 16,
    padding: 14,
    borderWidth: 2,
    borderRadius: CARD_RADIUS,
    borderColor: "transparent",
  },
  texts: { flex: 1, minWidth: 0 },
  bounds: { flexDirection: "row", flexWrap: "wrap", columnGap: 8 },
  bound: { flexDirection: "row", flexWrap: "wrap", alignItems: "baseline", columnGap: 6 },
});
