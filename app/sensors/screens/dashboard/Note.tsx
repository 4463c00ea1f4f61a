/*
 * Draws a small line of text with an optional icon in front, and builds the last-reading line on
 * top of it. LastReadingNote passes no colour, so it falls back to the muted one.
 */
import { StyleSheet, View } from "react-native";
import { Icon, type IconName, Text, useAppTheme } from "../../../components";
import { getLastReadingText } from "./lastReading";

interface Props {
  readonly icon?: IconName;
  readonly text: string;
  readonly color?: string;
}

/** A line about a device, below its name. */
export const Note = ({ icon, text, color }: Props) => {
  const { colors } = useAppTheme();
  // One tint serves both icon and text, so they can't drift apart.
  const tint = color ?? colors.textMuted;
  return (
    <View style={styles.row}>
      {icon && <Icon name={icon} size={20} color={tint} />}
      <Text variant="body2" style={[styles.text, { color: tint }]}>
        {text}
      </Text>
    </View>
  );
};

/** Says when the device was last heard. */
export const LastReadingNote = ({ timestamp }: { readonly timestamp: number | null | undefined }) => (
  <Note icon="clock-outline" text={getLastReadingText(timestamp)} />
);

/**
 * Without flexShrink a long text would run past the row's edge instead of wrapping beside the
 * icon.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: 8 },
  text: { flexShrink: 1 },
});
