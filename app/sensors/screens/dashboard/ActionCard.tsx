/*
 * Draws a title and a description beside a button whose label and press handler come from the
 * caller. It keeps no state, so whether the button can be pressed is also up to the caller.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, Button, layoutMetrics, Text, useDynamicStyleSheet } from "../../../components";

interface Props {
  readonly title: string;
  readonly description: string;
  readonly action: string;
  /**
   * Left out, the button can be pressed.
   */
  readonly disableAction?: boolean;
  readonly onPressAction: () => void;
}

/** Says what has to be done next, with a button for it. */
export const ActionCard = ({ title, description, action, disableAction, onPressAction }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.card}>
      <View style={styles.texts}>
        <Text variant="subtitle1">{title}</Text>
        <Text variant="body2">{description}</Text>
      </View>
      <Button type="blueLight" disabled={disableAction} onPress={onPressAction}>
        {action}
      </Button>
    </View>
  );
};

/**
 * The texts ask for 240 and take what is left of the row. Where the button doesn't fit beside
 * that, flexWrap puts it below them.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: {
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "center",
      gap: 16,
      margin: 16,
      padding: 16,
      borderWidth: 1,
      borderRadius: layoutMetrics.borderRadius.med,
      borderColor: colors.accent,
      backgroundColor: colors.surface,
    },
    texts: { flexGrow: 1, flexShrink: 1, flexBasis: 240 },
  });
