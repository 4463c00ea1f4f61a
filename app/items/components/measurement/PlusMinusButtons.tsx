/*
 * Draws a minus and a plus button that look like one control. It only reports presses; the caller
 * works out the new value and saves it.
 */
import { StyleSheet, View } from "react-native";
import { type IconName, Icon, Touchable } from "../../../components";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet, useAppTheme } from "../../../components/theme";

interface Props {
  /** Number of the row, which tells the buttons of several items apart. */
  readonly index: number;
  readonly disabled: boolean;
  readonly onDecrement: () => void;
  readonly onIncrement: () => void;
}

/** Raises or lowers a value by one. */
export const PlusMinusButtons = ({ index, disabled, onDecrement, onIncrement }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { colors } = useAppTheme();
  // `name` is used twice: with `index` it makes the label, such as "Plus Button 3", and alone it
  // is the key of a style in the sheet below. Change both together. The cast keeps the type
  // checker from noticing a name without a style, and that button would lose its round corners.
  const renderButton = (icon: IconName, name: string, onPress: () => void) => (
    <Touchable
      aria-label={`${name} ${index}`}
      disabled={disabled}
      onPress={onPress}
      style={[styles.button, styles[name as keyof typeof styles], disabled && styles.disabled]}
    >
      <Icon name={icon} size={14} color={colors.primary} />
    </Touchable>
  );
  return (
    <View style={styles.row}>
      {renderButton("minus", "Minus Button", onDecrement)}
      {renderButton("plus", "Plus Button", onIncrement)}
    </View>
  );
};

const { sm: RADIUS } = layoutMetrics.borderRadius;

/**
 * Plus has no left border, since the right border of minus already draws the line between them.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: { flexDirection: "row" },
    button: {
      width: layoutMetrics.touchTarget,
      height: layoutMetrics.touchTarget,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 1,
      borderColor: colors.primary,
      backgroundColor: colors.surface,
    },
    "Minus Button": { borderTopLeftRadius: RADIUS, borderBottomLeftRadius: RADIUS },
    "Plus Button": { borderLeftWidth: 0, borderTopRightRadius: RADIUS, borderBottomRightRadius: RADIUS },
    disabled: { opacity: 0.38 },
  });
