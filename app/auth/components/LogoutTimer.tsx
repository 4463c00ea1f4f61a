import { useEffect, useEffectEvent, useRef, useState } from "react";
import { Keyboard } from "react-native";
import { Text, useAppTheme } from "../../components";
import { getIdleSeconds } from "../../core/application/activity";
import { followTime } from "../../core/async/followTime";
import { formatInTwoDigitString } from "../../core/time/durations";
import { clock } from "../../platform/clock";
import { useAuth } from "./AuthProvider";

const format = (seconds: number): string => {
  const left = Math.max(0, seconds);
  return `${formatInTwoDigitString(Math.floor(left / 60))}:${formatInTwoDigitString(left % 60)}`;
};

/** Counts down since the last touch. The person is signed out one second after zero. */
export const LogoutTimer = () => {
  const { colors } = useAppTheme();
  const { loginTimeout, logout } = useAuth();
  const getTimeLeft = () => loginTimeout - getIdleSeconds();
  const [timeRemaining, setTimeRemaining] = useState(getTimeLeft);

  const lastTick = useRef(clock.now());

  const tick = useEffectEvent(() => {
    // After a sleep the person is signed out at once: somebody else may have woken the device, and the first touch
    // would start the time anew.
    const hasSlept = clock.now() - lastTick.current > loginTimeout * 1000;
    lastTick.current = clock.now();
    const timeLeft = getTimeLeft();
    // Takes the focus from a text field, which saves its text then, while the person is still signed in.
    if (timeLeft <= 0) Keyboard.dismiss();
    if (timeRemaining <= 0 || timeLeft < 0 || hasSlept) logout(true);
    else setTimeRemaining(timeLeft);
  });
  useEffect(() => {
    // Checks at once: the timer may appear after the time has run out.
    tick();
    return followTime(() => tick(), 1000);
  }, []);
  return (
    <Text variant="subtitle2" style={{ color: colors.textMuted, fontVariant: ["tabular-nums"] }}>
      {format(timeRemaining)}
    </Text>
  );
};
