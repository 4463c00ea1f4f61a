import { Pressable } from "react-native";
import SnackbarManager from "../snackbar/SnackbarManager";
import { Text } from "../Text";
import { useDynamicStyleSheet } from "../theme";
import { useCurrent } from "../useCurrent";
import { cellSheet } from "./cellSheet";
import type { CellProps } from "./types";
import { getTimeText, toInstant } from "./values";

const INTERVAL = 10_000;

/** Shows how long ago a time was, and the time itself on a press. */
export const DateTimeCell = ({ label, value, row, transform }: CellProps) => {
  const styles = useDynamicStyleSheet(cellSheet);
  const shown = transform ? transform(value, row) : value;
  const text = useCurrent(() => getTimeText(shown), INTERVAL);
  return (
    <Pressable
      role="button"
      aria-label={`${label}: ${text}`}
      disabled={!shown}
      onPress={() => {
        const instant = toInstant(shown);
        if (instant) SnackbarManager.show(instant.format("MMMM D, YYYY @ h:mm A"));
      }}
      style={styles.content}
    >
      <Text numberOfLines={1} style={styles.text}>
        {text}
      </Text>
    </Pressable>
  );
};
