/*
 * Shows a value as text, cut to a number of lines with a button for the rest. Only line breaks in
 * the text count, so a long line that wraps on the screen is still one.
 */
import { useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Text } from "../../components/Text";
import { useAppTheme } from "../../components/theme";
import { Touchable } from "../../components/Touchable";

interface Props {
  /** Anything but a text is shown as JSON. */
  readonly text: unknown;
  readonly maxLines?: number;
  readonly style?: StyleProp<ViewStyle>;
}

/**
 * JSON.stringify returns undefined for values such as undefined or a function, which would break
 * the split.
 */
const toLines = (value: unknown): readonly string[] =>
  (typeof value === "string" ? value : (JSON.stringify(value, null, 4) ?? "")).split("\n");

/** Shows the beginning of a text until somebody wants the rest. */
export const TextItemWithShowMore = ({ text, maxLines = Infinity, style }: Props) => {
  const { colors } = useAppTheme();
  const [isExpanded, setIsExpanded] = useState(false);
  const lines = toLines(text);
  // Counted from the full text, so the button stays to hide it again. With 25 lines and a limit of
  // 10 it offers 15 more; without a limit the result is negative and no button appears.
  const hidden = lines.length - maxLines;
  const shown = isExpanded ? lines : lines.slice(0, maxLines);
  return (
    <View style={style}>
      <Text variant="caption">{shown.join("\n")}</Text>
      {hidden > 0 && (
        <Touchable
          aria-expanded={isExpanded}
          onPress={() => setIsExpanded(!isExpanded)}
          style={styles.toggle}
        >
          <Text variant="body2" style={{ color: colors.primary }}>
            {isExpanded ? "Hide" : `Show ${hidden} more lines...`}
          </Text>
        </Touchable>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  toggle: { minHeight: 48, justifyContent: "center", alignItems: "flex-end" },
});
