import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { logGeneral } from "../core/logging";
import { t } from "../core/translator";
import { clipboard } from "../platform/clipboard";
import SnackbarManager from "./snackbar/SnackbarManager";
import { layoutMetrics } from "./theme";
import { Touchable } from "./Touchable";

interface Props {
  readonly value: string | number;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** Copies a value, and tells people whether it went well. */
export const copy = async (value: string | number): Promise<void> => {
  try {
    await clipboard.write(String(value));
    SnackbarManager.show(t("Copied"));
  } catch (error) {
    logGeneral.error("COPY_FAILED", error);
    SnackbarManager.show(t("This could not be copied."));
  }
};

/**
 * Copies a value when somebody holds its children, or presses the Enter key on them, since a keyboard has no long
 * press.
 */
export const ClipboardWrapper = ({ value, style, children }: Props) => (
  <Touchable
    onLongPress={() => void copy(value)}
    onKeyDown={({ nativeEvent }) => void (nativeEvent.key === "Enter" && copy(value))}
    style={[styles.target, style]}
  >
    {children}
  </Touchable>
);

const styles = StyleSheet.create({
  target: {
    minWidth: layoutMetrics.touchTarget,
    minHeight: layoutMetrics.touchTarget,
    justifyContent: "center",
  },
});
