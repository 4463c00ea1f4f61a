/*
 * Draws the texts of a timer: the time left, the time since it ran out, and its full length.
 * Minutes and seconds arrive already split, and no display here counts them by itself. The only
 * state is whether the blinking colon is on.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { ONE_HOUR_IN_SECONDS, ONE_MINUTE_IN_SECONDS } from "../../core/time";
import { formatInTwoDigitString } from "../../core/time/durations";
import { t } from "../../core/translator";
import { clock } from "../../platform/clock";
import { Icon } from "../icon/Icon";
import { Text } from "../Text";
import { typography } from "../theme";

const FLASH = 500;

interface RemainingProps {
  /** Minutes and seconds are whole numbers. */
  readonly minutes: number;
  readonly seconds: number;
  /** Shows the seconds too. */
  readonly isFinalCountdown: boolean;
  /** The colon blinks. */
  readonly isOverTime: boolean;
  readonly textColor: string;
}

export const TimeRemainingDisplay = ({
  minutes,
  seconds,
  isFinalCountdown,
  isOverTime,
  textColor: color,
}: RemainingProps) => {
  // The hooks stand before the early return, since React needs the same ones at each drawing. This
  // state also flips while the time still runs, but shows only once it is over.
  const [flashOn, setFlashOn] = useState(true);
  useEffect(() => {
    // The updater gets the present state. `flashOn` itself would stay true in this effect, which
    // runs once.
    const timer = clock.setInterval(() => setFlashOn((isOn) => !isOn), FLASH);
    return () => clock.clearInterval(timer);
  }, []);
  if (!isFinalCountdown)
    return (
      <View style={styles.row}>
        <Text variant="h4" style={{ color }}>
          {minutes}
        </Text>
        <Text variant="h6" style={{ color }}>
          m
        </Text>
      </View>
    );
  // The colon turns transparent instead of being left out, so it keeps its width and the digits
  // don't jump.
  return (
    <Text variant="h4" style={[styles.time, { color }]}>
      {formatInTwoDigitString(minutes)}
      <Text variant="h4" style={{ color: isOverTime && !flashOn ? "transparent" : color }}>
        :
      </Text>
      {formatInTwoDigitString(seconds)}
    </Text>
  );
};

interface OverProps {
  /**
   * The full count, not the rest of an hour: 59 with 59 seconds gives 59:59, while 60 gives the
   * text for more than an hour.
   */
  readonly minutes: number;
  readonly seconds: number;
  readonly textColor: string;
  readonly secondaryTextColor: string;
}

/** How long ago the time was up. */
export const TimeOverDisplay = ({ minutes, seconds, textColor, secondaryTextColor }: OverProps) => (
  <View style={styles.row}>
    <Text variant="h6" style={[styles.time, { color: secondaryTextColor }]}>
      {minutes >= 60
        ? t("> 1 hour")
        : `${formatInTwoDigitString(minutes)}:${formatInTwoDigitString(seconds)}`}
    </Text>
    <Icon name="volume-source" size={typography.h4.fontSize} color={textColor} />
  </View>
);

interface LengthProps {
  readonly timeInSeconds: number;
  readonly textColor: string;
}

/** "5 minutes", "1.5 hours". */
export const TimerLengthLabel = ({ timeInSeconds, textColor }: LengthProps) => {
  // Exactly one hour already counts in hours.
  const isLong = timeInSeconds >= ONE_HOUR_IN_SECONDS;
  const unit = isLong ? ONE_HOUR_IN_SECONDS : ONE_MINUTE_IN_SECONDS;
  // Rounds to two decimals: 5400 seconds give 1.5 hours, and 100 seconds give 1.67 minutes.
  const count = Math.round((timeInSeconds / unit) * 100) / 100;
  const text = isLong
    ? t({ one: "1 hour", other: "%{count} hours" }, { count })
    : t({ one: "1 minute", other: "%{count} minutes" }, { count });
  return (
    <Text variant="h6" numberOfLines={1} style={{ color: textColor }}>
      {text}
    </Text>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "flex-end", gap: 4 },
  // The digits stand still while they count.
  time: { fontVariant: ["tabular-nums"] },
});
