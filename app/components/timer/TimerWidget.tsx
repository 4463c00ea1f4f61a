/*
 * Draws a card that counts down from a given length and, once that is used up, shows how long it
 * has been over. A hook reads the clock each second and returns the seconds passed. The remaining
 * seconds, which may go below zero, then decide the background, the text colour and which displays
 * appear. The start lives only in the component's state, so a card that is mounted anew begins
 * again.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { nowInSeconds } from "../../core/time";
import { clock } from "../../platform/clock";
import { Icon, type IconName } from "../icon/Icon";
import { ResolvedImage } from "../image/ResolvedImage";
import { Text } from "../Text";
import { type AppTheme, getForegroundColor, layoutMetrics, useAppTheme } from "../theme";
import { TimeOverDisplay, TimeRemainingDisplay, TimerLengthLabel } from "./timerDisplays";

interface Props {
  readonly name: string;
  /**
   * Another length starts the count anew.
   */
  readonly timeInSeconds: number;
  /** Lets the picture run over the edge of the card. */
  readonly offsetImage?: boolean;
  /**
   * Takes precedence over `iconName`. With neither, the picture's space stays empty.
   */
  readonly imageUri?: string;
  readonly iconName?: IconName;
}

/** The last seconds are counted one by one. */
const FINAL_COUNTDOWN = 600;

const useSecondsSinceStart = (timeInSeconds: number): number => {
  const [start, setStart] = useState({ timeInSeconds, time: nowInSeconds() });
  const [now, setNow] = useState(start.time);
  // Setting state while drawing makes React draw again at once with the new start. Object.is also
  // takes NaN as unchanged, where `!==` would set it again without end.
  if (!Object.is(start.timeInSeconds, timeInSeconds)) setStart({ timeInSeconds, time: nowInSeconds() });
  useEffect(() => {
    // Reads the clock instead of adding one, so late ticks lose no time.
    const timer = clock.setInterval(() => setNow(nowInSeconds()), 1000);
    return () => clock.clearInterval(timer);
  }, []);
  // After a restart, `now` may be older than the new start until the next tick.
  return Math.max(0, now - start.time);
};

/**
 * Zero must be tested first, since it is also within the final countdown.
 */
const getBackground = ({ colors }: AppTheme, remaining: number): string => {
  if (remaining <= 0) return colors.red500;
  return remaining <= FINAL_COUNTDOWN ? colors.yellow200 : colors.surface;
};

/** A card for a timer that runs from when it is first shown. */
export const TimerWidget = ({ name, timeInSeconds, offsetImage = false, imageUri, iconName }: Props) => {
  const theme = useAppTheme();
  const remaining = timeInSeconds - useSecondsSinceStart(timeInSeconds);
  const backgroundColor = getBackground(theme, remaining);
  const color = getForegroundColor(backgroundColor);
  const isOverTime = remaining <= 0;
  // Stays true once the time is over, so 00:00 remains above the time since then.
  const isFinalCountdown = remaining <= FINAL_COUNTDOWN;
  // Without this floor, 5 seconds over would give minute -1. Before the final countdown minutes
  // are rounded up: 601 seconds show 11, and 600 show 10:00.
  const left = Math.max(0, remaining);
  return (
    <View style={[styles.card, { backgroundColor, borderColor: theme.colors.divider }]}>
      <View style={[styles.picture, offsetImage && styles.offset]}>
        {imageUri !== undefined ? (
          <ResolvedImage uri={imageUri} resizeMode="cover" accessibilityLabel={name} style={styles.image} />
        ) : (
          iconName && <Icon name={iconName} size={48} color={color} />
        )}
      </View>
      <View style={styles.texts}>
        <Text variant="h6" numberOfLines={2} style={{ color }}>
          {name}
        </Text>
        <TimerLengthLabel timeInSeconds={timeInSeconds} textColor={color} />
      </View>
      <View style={styles.times}>
        <TimeRemainingDisplay
          minutes={isFinalCountdown ? Math.floor(left / 60) : Math.ceil(left / 60)}
          seconds={left % 60}
          isFinalCountdown={isFinalCountdown}
          isOverTime={isOverTime}
          textColor={color}
        />
        {isOverTime && (
          <TimeOverDisplay
            minutes={Math.floor(-remaining / 60)}
            seconds={-remaining % 60}
            textColor={color}
            secondaryTextColor={color}
          />
        )}
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  card: {
    flex: 1,
    flexDirection: "row",
    gap: 12,
    padding: 16,
    overflow: "hidden",
    borderWidth: 1,
    borderRadius: layoutMetrics.borderRadius.med,
  },
  picture: { width: 72, alignItems: "center", justifyContent: "center" },
  offset: { marginLeft: -36 },
  image: { width: 72, height: 72, borderRadius: 36, overflow: "hidden" },
  texts: { flex: 1, minWidth: 0, justifyContent: "space-between" },
  times: { alignItems: "flex-end", justifyContent: "space-between" },
});
