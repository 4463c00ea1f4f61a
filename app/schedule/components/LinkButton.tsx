/*
 * Draws a coloured text that acts as a link, in one of two forms. A nested link is the text itself
 * with press and key handlers, so that it can flow within a paragraph. A link that stands alone is
 * wrapped in a Touchable, which takes the presses and has the minimum height of a touch target.
 */
import { StyleSheet } from "react-native";
import { Text, Touchable, layoutMetrics, useAppTheme } from "../../components";
import type { TouchableProps } from "../../components/Touchable";

interface Props {
  readonly label: string;
  readonly onPress: () => void;
  readonly size?: "standard" | "small";
  readonly underlined?: boolean;
  /** The link stands in the middle of a text. */
  readonly nestedText?: boolean;
}

type OnKeyDown = NonNullable<TouchableProps["onKeyDown"]>;

/** Lets people press the link by keyboard: a text doesn't listen to keys by itself, as buttons do. */
const pressWithKey =
  (onPress: () => void): OnKeyDown =>
  (event) => {
    // Other keys return before preventDefault, so Tab still moves the focus. For the space bar,
    // preventDefault keeps a web page from scrolling.
    if (event.nativeEvent.key !== "Enter" && event.nativeEvent.key !== " ") return;
    event.preventDefault();
    onPress();
  };

export const LinkButton = ({
  label,
  onPress,
  size = "standard",
  underlined = false,
  nestedText = false,
}: Props) => {
  const { colors } = useAppTheme();
  const text = (
    <Text
      variant={size === "standard" ? "subtitle1" : "subtitle2"}
      style={[{ color: colors.primary }, underlined && styles.underlined]}
      {...(nestedText && { role: "button", tabIndex: 0, onPress, onKeyDown: pressWithKey(onPress) })}
    >
      {label}
    </Text>
  );
  if (nestedText) return text;
  return (
    <Touchable activeOpacity={0.2} onPress={onPress} style={styles.area}>
      {text}
    </Touchable>
  );
};

const styles = StyleSheet.create({
  area: { minHeight: layoutMetrics.touchTarget, justifyContent: "center" },
  underlined: { textDecorationLine: "underline" },
});
