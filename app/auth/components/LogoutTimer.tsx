import { useEffect, useEffectEvent, useRef, useState } from "react";
import { Keyboard } from "react-native";
import { Text, useAppTheme } from "../../components";
import { getIdleSeconds } from "../../core/application/activity";
import { formatInTwoDigitString } from "../../core/time/durations";
import { clock } from "../../platform/clock";
import { useAuth } from "./AuthProvider";

const format = (seconds: number): string => {
  const left = Math.max(0, seconds);
  return `${formatInTwoDigitString(Math.floor(left / 60))}:${formatInTwoDigitString(left % 60)}`;
};

/** Counts down from the last touch, and signs the person out a second after it has reached zero. */
export const LogoutTimer = () => {
  const { colors } = useAppTheme();
  const { loginTimeout, logout } = useAuth();
  const getTimeLeft = () => loginTimeout - getIdleSeconds();
  const [timeRemaining, setTimeRemaining] = useState(getTimeLeft);

  const lastTick = useRef(clock.now());

  const tick = useEffectEvent(() => {
    // A device that was asleep may be woken by somebody else, whose first touch must not keep the old person.
    const hasSlept = clock.now() - lastTick.current > loginTimeout * 1000;
    lastTick.current = clock.now();
    if (timeRemaining <= 0 || hasSlept) {
      logout(true);
      return;
    }
    const timeLeft = getTimeLeft();
    // Fields save what was typed when they are left, which still happens in the name of whoever typed it.
    if (timeLeft <= 0) Keyboard.dismiss();
    setTimeRemaining(timeLeft);
  });
  useEffect(() => {
    // Nobody gets another second when it comes back after their time.
    tick();
    const timer = clock.setInterval(() => tick(), 1000);
    return () => clock.clearInterval(timer);
  }, []);
  return (
    <Text variant="subtitle2" style={{ color: colors.textMuted, fontVariant: ["tabular-nums"] }}>
      {format(timeRemaining)}
    </Text>
  );
};
