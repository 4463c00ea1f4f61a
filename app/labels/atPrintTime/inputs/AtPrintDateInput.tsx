/*
 * Offers two tabs that write to one value: a picker for an exact day and time, and a selector for
 * a span from now. The parent owns the date, while the open tab and the chosen span live here and
 * are lost when the control is unmounted. Both ways end in `setValue` with a complete date, so the
 * parent can't tell which was used.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { type AppTheme, layoutMetrics, Text, Touchable, useDynamicStyleSheet } from "../../../components";
import { DateTimePicker } from "../../../components/time/DateTimePicker";
import { RelativeMomentSelector } from "../../../components/time/RelativeMomentSelector";
import { type DateTime, now } from "../../../core/time";
import { addInterval, type Interval } from "../../../core/time/intervals";
import { t } from "../../../core/translator";

interface Props {
  readonly value: DateTime;
  readonly setValue: (value: DateTime) => void;
}

/** Chooses a day and a time, either directly or as a time from now. */
export const AtPrintDateInput = ({ value, setValue }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // Changing the tab leaves the value alone. Only a choice within a tab writes it.
  const [selectionMode, setSelectionMode] = useState<"absolute" | "interval">("absolute");
  // Merely what the selector shows at first. It isn't applied to the value until somebody chooses
  // a span.
  const [selectedInterval, setSelectedInterval] = useState<Interval>([1, "Minutes"]);

  const selectInterval = (interval: Interval) => {
    setSelectedInterval(interval);
    // Counts from the moment of the choice and not from `value`, so choosing 1 minute and then 5
    // minutes gives 5 minutes from now, not 6. The result is a fixed date that doesn't move on
    // with the clock.
    setValue(addInterval(now(), interval));
  };
  const tab = (mode: typeof selectionMode, text: string) => (
    <Touchable
      role="tab"
      aria-label={mode}
      aria-selected={mode === selectionMode}
      onPress={() => setSelectionMode(mode)}
      style={[styles.tab, mode === selectionMode && styles.selected]}
    >
      <Text variant="subtitle2" style={mode === selectionMode && styles.selectedText}>
        {text}
      </Text>
    </Touchable>
  );
  return (
    <View style={styles.area}>
      <View role="tablist" style={styles.tabs}>
        {tab("absolute", t("Specific Date"))}
        {tab("interval", t("Interval"))}
      </View>
      <ScrollView contentContainerStyle={styles.content}>
        {selectionMode === "absolute" ? (
          <DateTimePicker mode="datetime" date={value} onDateChange={setValue} />
        ) : (
          <RelativeMomentSelector value={selectedInterval} onChange={selectInterval} />
        )}
      </ScrollView>
    </View>
  );
};

/**
 * `selected` is applied after `tab` in the style list, so its border colour replaces the
 * divider's.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    area: { flex: 1, backgroundColor: colors.background },
    tabs: { flexDirection: "row" },
    tab: {
      flex: 1,
      height: layoutMetrics.touchTarget,
      alignItems: "center",
      justifyContent: "center",
      borderBottomWidth: 2,
      borderBottomColor: colors.divider,
    },
    selected: { borderBottomColor: colors.blue500 },
    selectedText: { color: colors.primary },
    content: { flexGrow: 1, alignItems: "center", justifyContent: "center", paddingVertical: 8 },
  });
