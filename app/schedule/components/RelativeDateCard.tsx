/*
 * Shows a date and its distance from today in whole calendar days. The distance is worked out anew
 * on each render from the current time. With onPress the card is a button, without it a plain
 * group, and both hold the same content.
 */
import { useId } from "react";
import { View } from "react-native";
import { Text, Touchable, useDynamicStyleSheet } from "../../components";
import { useMinute } from "../../components/useMinute";
import { fromSeconds, now } from "../../core/time";
import { t } from "../../core/translator";
import { formatTimestamp, SCHEDULE_FORMATS } from "../model/dates";
import { cardSheet } from "./cardSheet";

interface Props {
  /**
   * In seconds, not milliseconds.
   */
  readonly targetTimestamp: number;
  readonly onPress?: () => void;
}

/** Counts days of the calendar, since a day on which the clocks change has no 24 hours. */
const countDaysAhead = (timestamp: number): number =>
  Math.round(fromSeconds(timestamp).startOf("day").diff(now().startOf("day"), "day", true));

/**
 * Takes whole days, negative for the past: -3 gives "3 days ago", 0 gives "Today" and 1 gives "1
 * day from today".
 */
const getDistance = (days: number): string => {
  if (days === 0) return t("Today");
  return days < 0
    ? t({ one: "1 day ago", other: "%{count} days ago" }, { count: -days })
    : t({ one: "1 day from today", other: "%{count} days from today" }, { count: days });
};

/** A day, and how far away it is. */
export const RelativeDateCard = ({ targetTimestamp, onPress }: Props) => {
  const styles = useDynamicStyleSheet(cardSheet);
  const textsId = useId();
  // The card has to draw again as time passes; otherwise "Today" would still stand there after
  // midnight.
  useMinute();
  const content = (
    <View id={textsId}>
      <Text variant="h6">{formatTimestamp(targetTimestamp, SCHEDULE_FORMATS.WEEKDAY_OF_YEAR)}</Text>
      <Text>{getDistance(countDaysAhead(targetTimestamp))}</Text>
    </View>
  );
  const label = t("Relative date card");
  if (!onPress)
    return (
      <View role="group" aria-label={label} style={styles.told}>
        {content}
      </View>
    );
  // The label replaces the content as the name of the button, so the description points to the
  // texts to have the date read out too.
  return (
    <Touchable aria-label={label} aria-describedby={textsId} onPress={onPress} style={styles.told}>
      {content}
    </Touchable>
  );
};
