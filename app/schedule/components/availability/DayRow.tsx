/*
 * Draws one weekday: its abbreviation on the left, and on the right its time ranges, with a reason
 * below them when one applies. The old and the present hours are merged by enhanceTimeRanges into
 * one list in which each range carries a style type. That type then decides the colour, the text
 * variant, the strike-through and the spoken label, so sighted people and screen reader users
 * learn of the same change.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, Divider, Icon, Text, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import { type DayStyleType, DayStyleTypes, enhanceTimeRanges } from "../../availability/compareDays";
import type { DayAvailability, TimeRange } from "../../availability/records";
import { formatWeekdayAbbreviation, stringifyTimeRange } from "../../availability/texts";
import { getShouldRequireReasonForDay, isDayAvailable } from "../../availability/timeRanges";
import { ScheduleAvailabilityType } from "../../enums";

interface Props extends Pick<DayAvailability, "weekdayNumber" | "timeRangesOnDay" | "reason"> {
  /** If false, no range is marked as preferred. */
  readonly allowPreferred: boolean;
  /**
   * Goes to the merging, the wording and the reason check alike. They have to share one value, or
   * the row could contradict itself about the same hours.
   */
  readonly dayStartHour: number;
  /** Hours of the same weekday in the availability that this one replaces. */
  readonly contrastingTimeRangesOnDay?: readonly TimeRange[];
  /**
   * The parent sets it for all rows but the last, so that dividers stand between days and not
   * after them.
   */
  readonly showBottomDivider?: boolean;
  /** Tells that somebody can work in the hours, where they could be read as time off. */
  readonly saysAvailable?: boolean;
}

/**
 * There is no default case, so under strict type checks a new style type without a look here shows
 * up as an error where DayRow takes the result apart.
 */
const getLook = (styleType: DayStyleType, { colors }: AppTheme) => {
  switch (styleType) {
    case DayStyleTypes.Old:
      return { color: colors.error, variant: "subtitle1" } as const;
    case DayStyleTypes.New:
      return { color: colors.primary, variant: "subtitle1" } as const;
    case DayStyleTypes.Same:
      return { color: colors.text, variant: "subtitle1" } as const;
    case DayStyleTypes.NotAvailable:
      return { color: colors.textMuted, variant: "body1" } as const;
  }
};

/** Says what has changed, for people who don't see the colours. */
const getSpokenText = (styleType: DayStyleType, text: string): string => {
  // The hours are put into a translated sentence instead of being joined to a prefix, so a
  // language can place them where it needs to. Unchanged and unavailable ranges are spoken just as
  // they are written.
  if (styleType === DayStyleTypes.Old) return t("No longer: %{hours}", { hours: text });
  return styleType === DayStyleTypes.New ? t("New: %{hours}", { hours: text }) : text;
};

/** When somebody can work on one weekday. */
export const DayRow = ({
  weekdayNumber,
  timeRangesOnDay,
  reason,
  allowPreferred,
  dayStartHour,
  contrastingTimeRangesOnDay = [],
  showBottomDivider = false,
  saysAvailable = false,
}: Props) => {
  const theme = useAppTheme();
  const { colors } = theme;
  // Judged from the present hours alone. A day that was available before and no longer is gets a
  // muted name, even though its old hours are still listed.
  const isAvailable = isDayAvailable(timeRangesOnDay);
  // Both conditions are needed. A reason may still be stored on a day that doesn't call for one:
  // "None needed" on an all-day range stays hidden, while "School" on an evening is shown.
  const isReasonShown = Boolean(reason) && getShouldRequireReasonForDay(timeRangesOnDay, dayStartHour);
  return (
    <>
      <View style={styles.row}>
        <Text
          variant={isAvailable ? "subtitle1" : "body1"}
          style={[styles.weekday, !isAvailable && { color: colors.textMuted }]}
        >
          {formatWeekdayAbbreviation(weekdayNumber)}
        </Text>
        <View style={styles.ranges}>
          {saysAvailable && isAvailable && <Text>{t("Available")}</Text>}
          {enhanceTimeRanges(contrastingTimeRangesOnDay, timeRangesOnDay, dayStartHour).map(
            (range, index) => {
              const { color, variant } = getLook(range.styleType, theme);
              const text = stringifyTimeRange(range, dayStartHour);
              // Old hours are struck through as well as coloured, and so is their star.
              const isOld = range.styleType === DayStyleTypes.Old;
              // On a changed range the star takes the colour of the change, so that it reads as
              // part of it. Otherwise it has its usual yellow.
              const isChanged = isOld || range.styleType === DayStyleTypes.New;
              return (
                <View key={index} style={styles.range}>
                  <Text
                    variant={variant}
                    style={[{ color }, isOld && styles.struck]}
                    aria-label={getSpokenText(range.styleType, text)}
                  >
                    {text}
                  </Text>
                  {allowPreferred && range.type === ScheduleAvailabilityType.Preferred && (
                    <Icon
                      name="star"
                      size={24}
                      color={isChanged ? color : colors.yellow800}
                      style={isOld && styles.struck}
                      accessibilityLabel={t("Preferred")}
                    />
                  )}
                </View>
              );
            },
          )}
          {isReasonShown && (
            <Text variant="caption">
              {t("Reason:")} {reason}
            </Text>
          )}
        </View>
      </View>
      {showBottomDivider && <Divider />}
    </>
  );
};

/**
 * The minimum width of the weekday lines up the hours of neighbouring rows. With minWidth 0 the
 * column of ranges can shrink, and a range wraps its star onto a new line instead of overflowing.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: 16, paddingVertical: 10 },
  weekday: { minWidth: 48 },
  ranges: { flex: 1, minWidth: 0, gap: 4 },
  range: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 8 },
  struck: { textDecorationLine: "line-through" },
});
