/*
 * Lets a person pick a first and a last day in a calendar and hands them back as a range for the
 * graph. It opens with the days of the current range, which a first pick replaces.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, type PopupProps, Text } from "../../../../components";
import { DateRangePicker } from "../../../../components/dateRange/DateRangePicker";
import { MONTH_HEIGHT } from "../../../../components/dateRange/sizes";
import { DialogBox } from "../../../../components/DialogBox";
import { type DateTime, fromSeconds, now, nowInSeconds } from "../../../../core/time";
import { t } from "../../../../core/translator";
import { getCustomRange, type Range } from "./ranges";

interface Props extends PopupProps<Range> {
  /** The range that the graph shows now. */
  readonly range: Range;
}

const DAY = "MMM D, YYYY";

/** Chooses any days of the last three months. */
export const CustomRangeDialog = ({ range, cancel, complete }: Props) => {
  // Stays null until a day is picked, which tells a real choice from the days that are merely
  // shown.
  const [chosen, setChosen] = useState<readonly (DateTime | undefined)[] | null>(null);
  // Computed once, when the dialog opens, so that a range that runs until now doesn't shift while
  // the dialog is open.
  const [shown] = useState(() => {
    const end = range.endDate ?? nowInSeconds();
    return [fromSeconds(end - range.duration), fromSeconds(end)] as const;
  });
  const [start, end] = chosen ?? shown;
  // Pressing DONE without a pick cancels. Otherwise a range that follows the present would turn
  // into one with a fixed end. After the first pick the end is undefined, and the button is
  // disabled until there is one.
  const finish = () => (chosen && start && end ? complete(getCustomRange(start, end)) : cancel());
  return (
    <DialogBox title={t("Custom Date Range")} close={cancel}>
      <View style={styles.days}>
        <Text>{start?.format(DAY) ?? t("Start Date")}</Text>
        <Text>{end?.format(DAY) ?? t("End Date")}</Text>
      </View>
      <View style={styles.calendar}>
        <DateRangePicker
          startDate={start}
          endDate={end}
          maxStartDate={now().subtract(3, "month")}
          maxEndDate={now()}
          onChange={setChosen}
        />
      </View>
      <DialogBox.Footer>
        <Button asLink onPress={cancel}>
          {t("Cancel")}
        </Button>
        <Button disabled={!end} onPress={finish}>
          {t("DONE")}
        </Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};

const styles = StyleSheet.create({
  days: { flexDirection: "row", justifyContent: "space-between", paddingHorizontal: 24, paddingBottom: 12 },
  calendar: { height: MONTH_HEIGHT, flexShrink: 1 },
});
