/*
 * Shows a spinner with optional content below it, at once or after a delay. Until then it draws
 * nothing, so the children wait too. Once visible, it stays so until it is unmounted.
 */
import { type ReactNode, useEffect, useState } from "react";
import { type ActivityIndicatorProps, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { t } from "../core/translator";
import { clock } from "../platform/clock";
import { Spinner } from "./Spinner";
import { useAppTheme } from "./theme";

interface LoaderProps extends Pick<ActivityIndicatorProps, "size" | "color"> {
  /** Milliseconds until the indicator appears, so that it doesn't flash when loading is quick. */
  readonly delay?: number;
  readonly containerStyle?: StyleProp<ViewStyle>;
  readonly children?: ReactNode;
}

export const Loader = ({ delay = 0, size = "large", color, containerStyle, children }: LoaderProps) => {
  const { colors } = useAppTheme();
  // Without a delay it is visible in the very first render, and no timer is started.
  const [isVisible, setIsVisible] = useState(delay === 0);
  useEffect(() => {
    if (isVisible) return;
    // With a delay of 300, a loader that is unmounted after 200 never shows, because the cleanup
    // stops the timer. A new delay during the wait starts the wait again from zero.
    const timer = clock.setTimeout(() => setIsVisible(true), delay);
    return () => clock.clearTimeout(timer);
  }, [delay, isVisible]);
  if (!isVisible) return null;
  return (
    <View role="status" aria-label={t("Loading")} style={[styles.container, containerStyle]}>
      <Spinner size={size} color={color ?? colors.primaryTheme.blue} />
      {children}
    </View>
  );
};

const styles = StyleSheet.create({
  container: { flexGrow: 1, alignItems: "center", justifyContent: "center", gap: 16 },
});
