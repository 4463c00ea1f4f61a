/*
 * Shows a loader at once and adds up to two messages below it while it stays on the screen. A
 * stage counts from 0 to 2, and each change of it starts the timer for the next one. The first
 * message stays when the second joins it, and the live region lets screen readers announce them.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { t } from "../core/translator";
import { clock } from "../platform/clock";
import { Loader } from "./Loader";
import { Text } from "./Text";
import { useAppTheme } from "./theme";

const STEP_DURATION = 4000;

interface Props {
  readonly firstLoadMessage?: string;
  readonly secondLoadMessage?: string;
  /** Milliseconds until the first message, and again until the second. */
  readonly durationTimeoutTrigger?: number;
}

/** A loader that says more the longer it takes. */
export const LoaderProgressive = ({
  firstLoadMessage = t("This is taking longer than expected."),
  secondLoadMessage = t("Check your internet connection and contact your Kevra admin if the issue persists."),
  durationTimeoutTrigger = STEP_DURATION,
}: Props) => {
  const { colors } = useAppTheme();
  // 0 is the loader alone, 1 adds the first message and 2 the second. With the default duration
  // these begin at 0, about 4000 and about 8000 milliseconds.
  const [stage, setStage] = useState(0);
  useEffect(() => {
    // The last stage starts no timer, which ends the chain.
    if (stage === 2) return;
    const timer = clock.setTimeout(() => setStage(stage + 1), durationTimeoutTrigger);
    return () => clock.clearTimeout(timer);
  }, [durationTimeoutTrigger, stage]);
  return (
    <View aria-live="polite" style={styles.container}>
      <Loader containerStyle={styles.loader} />
      {stage > 0 && (
        <Text variant="h6" style={styles.message}>
          {firstLoadMessage}
        </Text>
      )}
      {stage > 1 && <Text style={[styles.message, { color: colors.textMuted }]}>{secondLoadMessage}</Text>}
    </View>
  );
};

const styles = StyleSheet.create({
  container: { alignItems: "center", gap: 8 },
  loader: { flexGrow: 0, margin: 32 },
  message: { textAlign: "center" },
});
