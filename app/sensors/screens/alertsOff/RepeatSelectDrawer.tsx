/*
 * Lets people pick one of three ways to repeat and gives the choice back as a Repetition. The
 * choice lives in local state until the drawer closes: finish marks it as done and asks for the
 * close, and the drawer's onClose then calls complete or, without the mark, cancel. Closing the
 * drawer in another way therefore hands no choice to the caller.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Divider, type PopupProps } from "../../../components";
import { Chip } from "../../../components/Chip";
import { Drawer } from "../../../components/Drawer";
import { RadioButtons } from "../../../components/RadioButtons";
import { DAYS_OF_THE_WEEK, getWeekDayByIndex } from "../../../core/time/calendar";
import { t } from "../../../core/translator";
import { type Repetition, WEEK, type Weekday } from "./draft";

/**
 * A function and not a constant, so the texts are translated when they are drawn and not once when
 * the module loads. TurnOffAlerts shows the same texts in its form.
 */
export const getRepeatTexts = () => ({
  does_not_repeat: t("Does not repeat"),
  every_day: t("Every day"),
  specific_days: t("Specific days"),
});

interface Props extends PopupProps<Repetition> {
  readonly selected: Repetition;
}

/** Chooses how alerts being off repeats. A choice closes the drawer, but single days need the button. */
export const RepeatSelectDrawer = ({ selected, open, requestClose, cancel, complete }: Props) => {
  const [repetition, setRepetition] = useState(selected);
  const [isDone, setIsDone] = useState(false);
  const { option, days } = repetition;
  const texts = getRepeatTexts();
  const finish = () => {
    setIsDone(true);
    requestClose();
  };
  return (
    <Drawer visible={open} onClose={() => (isDone ? complete(repetition) : cancel())}>
      <Drawer.Header title={t("Repeat")} onClose={requestClose} />
      <Divider />
      <Drawer.Content style={styles.content}>
        <RadioButtons
          accessibilityLabel={t("Repeat")}
          value={option}
          data={[
            { value: "does_not_repeat", label: texts.does_not_repeat },
            { value: "every_day", label: texts.every_day },
            {
              value: "specific_days",
              label: texts.specific_days,
              component: <DayChips days={days} onChange={(next) => setRepetition({ option, days: next })} />,
            },
          ]}
          onValueChange={(next) => {
            // Days belong to specific_days alone, so the other options clear them. An empty list
            // keeps Apply disabled until a day is chosen.
            setRepetition({ option: next, days: next === "specific_days" ? days : [] });
            if (next !== "specific_days") finish();
          }}
        />
      </Drawer.Content>
      {option === "specific_days" && (
        <Drawer.FooterButton text={t("Apply")} disabled={days.length === 0} onPress={finish} />
      )}
    </Drawer>
  );
};

interface DayChipsProps {
  readonly days: readonly Weekday[];
  readonly onChange: (days: readonly Weekday[]) => void;
}

const DayChips = ({ days, onChange }: DayChipsProps) => {
  // Comparing lengths is enough because a press adds a day only when it isn't in the list yet.
  const hasAll = days.length === WEEK.length;
  return (
    <View style={styles.chips}>
      <Chip allowPressWhenSelected selected={hasAll} onPress={() => onChange(hasAll ? [] : WEEK)}>
        {t("Select All")}
      </Chip>
      {WEEK.map((day) => {
        // A new day goes to the end, so the list keeps the order of the presses: Friday, then
        // Monday gives FRIDAY, MONDAY. Each press makes a new array, which matters because the
        // list may be the shared WEEK itself.
        const isChosen = days.includes(day);
        return (
          <Chip
            key={day}
            allowPressWhenSelected
            selected={isChosen}
            onPress={() => onChange(isChosen ? days.filter((other) => other !== day) : [...days, day])}
          >
            {getWeekDayByIndex(DAYS_OF_THE_WEEK.indexOf(day)) ?? day}
          </Chip>
        );
      })}
    </View>
  );
};

const styles = StyleSheet.create({
  content: { padding: 0 },
  chips: { flexDirection: "row", flexWrap: "wrap" },
});
