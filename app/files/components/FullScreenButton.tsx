/*
 * Draws a white button over the top right corner of its container and calls onPress when pressed.
 */
import { StyleSheet } from "react-native";
import { Button, layoutMetrics } from "../../components";
import { t } from "../../core/translator";

interface Props {
  readonly disabled?: boolean;
  readonly onPress: () => void;
}

/** The button in the corner of a file. */
export const FullScreenButton = ({ disabled, onPress }: Props) => (
  <Button type="white" disabled={disabled} onPress={onPress} style={styles.button}>
    {t("Fullscreen")}
  </Button>
);

const { margin } = layoutMetrics;

/**
 * Being absolute, the button takes no room in the layout, so content that must not lie under it
 * needs padding of its own.
 */
const styles = StyleSheet.create({
  button: {
    position: "absolute",
    top: margin.lg,
    right: margin.lg,
    zIndex: 1,
    boxShadow: "0 1px 4px #00000060",
  },
});
