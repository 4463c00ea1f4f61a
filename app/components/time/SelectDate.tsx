/*
 * Shows a date next to a chip with its time, whose menu holds a wheel of times and a way to all
 * day. The owner keeps the timestamp, and the component keeps only whether the menu is open, the
 * last time that wasn't all day, and where the wheel was turned to. A turn stays here and is
 * merely reported for checking. The owner gets the new time once the menu is saved or dismissed.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { fromSeconds, now } from "../../core/time";
import { t } from "../../core/translator";
import { Button } from "../Button";
import { Chip } from "../Chip";
import { Icon } from "../icon/Icon";
import { ContextMenu } from "../Menu";
import SnackbarManager from "../snackbar/SnackbarManager";
import { Text } from "../Text";
import { type AppTheme, layoutMetrics, useAppTheme, useDynamicStyleSheet } from "../theme";
import { Touchable } from "../Touchable";
import { moveToDay } from "./shiftTime";
import { buildDayTimeRange } from "./timeOptions";
import { ValuePicker } from "./ValuePicker";

interface Props {
  readonly title: string;
  readonly isTitleVisible?: boolean;
  /** The chosen date and time, in unix seconds. */
  readonly timestamp?: number | null;
  readonly isAllDay?: boolean;
  /** The start is not before the end. */
  readonly isRangeBroken?: boolean;
  readonly isReadOnly?: boolean;
  /** Opens and closes the time menu as it changes. */
  readonly showPickerDefault?: boolean;
  readonly onDatePress: () => void;
  readonly onChipPress?: () => void;
  readonly onChangeDate: (timestamp: number) => void;
  readonly onAllDayPress: () => void;
  /** Called at each turn of the wheel, so that the owner can check whether the range is still valid. */
  readonly validateRangeState?: (timestamp: number) => void;
}

/** The start or the end of a range of time: a date, and a time that can be all day. */
export const SelectDate = ({
  title,
  isTitleVisible = true,
  timestamp,
  isAllDay = false,
  isRangeBroken = false,
  isReadOnly = false,
  showPickerDefault = false,
  onDatePress,
  onChipPress,
  onChangeDate,
  onAllDayPress,
  validateRangeState,
}: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const [isOpen, setIsOpen] = useState(showPickerDefault);
  const [wasDefault, setWasDefault] = useState(showPickerDefault);
  // Compares with the value of the last render, so that only a change from the owner opens or
  // closes the menu. In between, the chip and the buttons decide. Setting wasDefault along with it
  // keeps this from repeating at each render.
  if (wasDefault !== showPickerDefault) {
    setWasDefault(showPickerDefault);
    setIsOpen(showPickerDefault);
  }
  // Also during "All day", after which somebody may want the time from before.
  const [timed, setTimed] = useState(timestamp);
  // Stands still during all day: if the owner then sets the timestamp to midnight, the 14:30 from
  // before is kept for the wheel. Setting state while rendering ends here because both are equal
  // the next time.
  if (!isAllDay && timed !== timestamp) setTimed(timestamp);
  /** Where somebody has turned the wheel to. Until then it follows the owner's time. */
  const [turned, setTurned] = useState<number | null>(null);

  const close = () => {
    // Without this, the next opening would show the old turn instead of the owner's time.
    setTurned(null);
    setIsOpen(false);
  };

  const getContent = () => {
    // Null, undefined and 0 all count as no date yet.
    if (!timestamp)
      return (
        <Touchable disabled={isReadOnly} onPress={onDatePress} style={styles.empty}>
          <Text variant="h6" style={styles.emptyText}>
            {t("Tap to select date...")}
          </Text>
        </Touchable>
      );
    const date = fromSeconds(timestamp);
    // The day is the timestamp's, the time of day comes from the wheel, else from the last timed
    // value. With 14:30 remembered from the 10th and a timestamp on the 12th, this is the 12th at
    // 14:30.
    const time = moveToDay(fromSeconds(turned ?? timed ?? timestamp), date);
    const { values, labels, selectedTimestamp } = buildDayTimeRange(time.unix());
    // Also runs when the menu is dismissed, so a tap beside it keeps the turned time instead of
    // dropping it.
    const save = () => {
      onChangeDate(selectedTimestamp);
      // A broken range is only reported. The time has been handed over by then, and the menu
      // closes all the same.
      if (isRangeBroken) SnackbarManager.show(t("Start date must be before end."));
      close();
    };
    return (
      <View style={styles.bar}>
        <Touchable
          aria-label={t("Open date picker")}
          disabled={isReadOnly}
          onPress={onDatePress}
          style={styles.date}
        >
          <Icon name="calendar" size={28} />
          <Text variant="h6" numberOfLines={1} style={styles.dateText}>
            {date.format(date.isSame(now(), "year") ? "MMM D, ddd" : "MMM D, ddd, YYYY")}
          </Text>
        </Touchable>
        <ContextMenu
          visible={isOpen}
          onDismiss={save}
          accessibilityLabel={t("Time")}
          contentStyle={styles.menu}
          anchor={
            <Chip
              accessibilityLabel={t("Time chip")}
              disabled={isReadOnly}
              onPress={() => {
                onChipPress?.();
                // The owner is told first, and at each press, whether that opens or closes the
                // menu.
                setIsOpen(!isOpen);
              }}
              textStyle={isRangeBroken ? styles.broken : { color: colors.text }}
            >
              {isAllDay ? t("All day") : time.format("h:mm A")}
            </Chip>
          }
        >
          <ValuePicker
            accessibilityLabel={t("Time")}
            values={values}
            labels={labels}
            value={selectedTimestamp}
            onValueChange={(value) => {
              setTurned(value);
              // The owner answers through isRangeBroken, which strikes out the time on the chip
              // while the wheel is still being turned.
              validateRangeState?.(value);
            }}
          />
          <View style={styles.buttons}>
            <Button
              outlined
              aria-label={t("Switch to all day")}
              onPress={() => {
                // No time is handed over here: closing forgets the turn, and the time from before
                // stays remembered.
                onAllDayPress();
                close();
              }}
            >
              {t("All day")}
            </Button>
            <Button onPress={save}>{t("Save")}</Button>
          </View>
        </ContextMenu>
      </View>
    );
  };

  return (
    <View style={styles.container}>
      {isTitleVisible && <Text variant="subtitle1">{title}</Text>}
      {getContent()}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    container: { gap: 8 },
    empty: {
      minHeight: layoutMetrics.mainTarget,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 2,
      borderColor: colors.primary,
      borderRadius: 16,
    },
    emptyText: { color: colors.primary },
    bar: {
      minHeight: layoutMetrics.mainTarget,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "space-between",
      paddingHorizontal: 12,
      borderRadius: 16,
      backgroundColor: colors.gray100,
    },
    date: {
      flexShrink: 1,
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
    },
    dateText: { flexShrink: 1 },
    broken: { textDecorationLine: "line-through", textDecorationStyle: "solid", color: colors.error },
    menu: { width: 238 },
    buttons: { flexDirection: "row", justifyContent: "space-between", padding: 8 },
  });
