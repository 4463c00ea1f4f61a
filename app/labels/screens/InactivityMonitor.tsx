/*
 * Counts how long a screen has gone without a touch, and calls its owner back once 300 seconds
 * have passed. An interval compares the idle time of the whole app with the time since the monitor
 * began to count, and takes the smaller one. The rest goes into state, from which the dialog with
 * the ring is drawn when 20 seconds or fewer are left. A press on it notes activity for the whole
 * app, so the next tick begins from a small idle time again.
 */
import { useEffect, useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { type AppTheme, Heading, Text, useAppTheme, useDynamicStyleSheet } from "../../components";
import { DialogFrame } from "../../components/portal/Layer";
import { ProgressRing } from "../../components/ProgressRing";
import { useKeyboardAway } from "../../components/useKeyboardAway";
import { useStable } from "../../components/useStable";
import { getIdleSeconds, noteActivity } from "../../core/application/activity";
import { t } from "../../core/translator";
import { clock } from "../../platform/clock";

interface Props {
  /** The translated name of the screen that will be shown. */
  readonly screenName: string;
  /**
   * Is called again after another 300 idle seconds if the monitor is still mounted and enabled.
   */
  readonly onCountdownComplete: () => void;
  readonly enabled?: boolean;
}

// In seconds.
const COUNTDOWN = 300;
const SHOWN_AT_THE_END = 20;

/** Leaves a screen that nobody has touched for a while. The last seconds are counted down on screen. */
export const InactivityMonitor = ({ screenName, onCountdownComplete, enabled = true }: Props) => {
  const [remaining, setRemaining] = useState(COUNTDOWN);
  // The effect depends on this function. If it changed whenever the parent renders, the effect
  // would run anew, set start to now and begin the 300 seconds again.
  const complete = useStable(onCountdownComplete);
  useEffect(() => {
    if (!enabled) return;
    // Counts from here too, since people may have been idle for long before this screen was opened.
    let start = clock.now();
    const timer = clock.setInterval(() => {
      const idle = Math.min(getIdleSeconds(), Math.floor((clock.now() - start) / 1000));
      setRemaining(COUNTDOWN - idle);
      // With 280 idle seconds 20 remain and the dialog appears; with 300 none remain and the
      // screen is left.
      if (idle < COUNTDOWN) return;
      // The idle time of the app goes on growing, as leaving isn't a touch. Without a new start,
      // the next tick would find 301 seconds and complete again.
      start = clock.now();
      complete();
    }, 1000);
    return () => {
      clock.clearInterval(timer);
      // Otherwise a monitor that is enabled again would show the old number until its first tick.
      setRemaining(COUNTDOWN);
    };
  }, [enabled, complete]);
  // Zero stays in state from the completion until the next tick, and must not be drawn.
  if (!enabled || remaining > SHOWN_AT_THE_END || remaining <= 0) return null;
  return (
    <CountdownTimer
      remainingSeconds={remaining}
      screenName={screenName}
      onPress={() => {
        noteActivity();
        // Hides the dialog at once, rather than at the next tick.
        setRemaining(COUNTDOWN);
      }}
    />
  );
};

interface TimerProps extends Pick<Props, "screenName"> {
  readonly remainingSeconds: number;
  readonly onPress: () => void;
}

const CountdownTimer = ({ remainingSeconds, screenName, onPress }: TimerProps) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  useKeyboardAway();
  // The ring is one second ahead of the number: at 20 it is filled to 19/20, at 1 it is empty.
  return (
    <DialogFrame accessibilityLabel={t("Session timeout")} onDismiss={onPress} style={styles.frame}>
      <Pressable role="button" onPress={onPress} style={styles.content}>
        <View>
          <ProgressRing
            progress={(remainingSeconds - 1) / SHOWN_AT_THE_END}
            color={colors.primary}
            unfilledColor="transparent"
            size={150}
            thickness={8}
            seconds={1}
          />
          <View style={styles.seconds}>
            <Text variant="h2">{remainingSeconds}</Text>
          </View>
        </View>
        <Heading variant="h5">{t("Session timeout")}</Heading>
        <Text style={styles.text}>
          {t("Returning to the %{screen} screen due to inactivity", { screen: screenName })}
        </Text>
        <Text variant="body2" style={styles.muted}>
          {t("Tap anywhere to dismiss")}
        </Text>
      </Pressable>
    </DialogFrame>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    frame: { backgroundColor: colors.background },
    content: { flex: 1, alignItems: "center", justifyContent: "center", gap: 16, padding: 16 },
    seconds: { position: "absolute", inset: 0, alignItems: "center", justifyContent: "center" },
    text: { textAlign: "center" },
    muted: { color: colors.textMuted },
  });
