import { useState } from "react";
import { StyleSheet, View } from "react-native";
import type { IconName } from "../../../components";
import { Chip } from "../../../components/Chip";
import { DateTimePicker } from "../../../components/time/DateTimePicker";
import { RelativeMomentSelector } from "../../../components/time/RelativeMomentSelector";
import { type DateTime, fromSeconds, ONE_MINUTE_IN_SECONDS } from "../../../core/time";
import type { Interval } from "../../../core/time/intervals";
import { t } from "../../../core/translator";
import { ListConfigurationItem } from "./ListConfigurationItem";
import { getDueTimeDescription, type Moment } from "./moment";

interface Props {
  readonly title: string;
  readonly icon: IconName;
  readonly value: Moment;
  /** Display time of the list in unix seconds. Nothing can be due before it. */
  readonly from: number;
  /** Where intervals count from, when that is later than `from`. */
  readonly countsFrom?: number;
  readonly onChange: (value: Moment) => void;
  readonly canClear?: boolean;
}

const HALF_AN_HOUR: Interval = [30, "Minutes"];

/** A row that opens to set a time: an interval after the display time, or a certain day and hour. */
export const MomentPicker = ({
  title,
  icon,
  value,
  from,
  countsFrom = from,
  onChange,
  canClear = false,
}: Props) => {
  const [isOpen, setIsOpen] = useState(false);
  // One tap sets half an hour, so it must be possible to take that back.
  const [wasNever] = useState(value === null);
  const isFixed = typeof value === "number";

  const toggle = () => {
    if (!isOpen && value === null) onChange(HALF_AN_HOUR);
    setIsOpen(!isOpen);
  };
  const clear = () => {
    onChange(null);
    setIsOpen(false);
  };
  const setTime = (date: DateTime) => {
    const time = date.startOf("minute").unix();
    if (time > from) onChange(time);
  };
  return (
    <ListConfigurationItem
      title={title}
      description={getDueTimeDescription(value)}
      icon={icon}
      isOpen={isOpen}
      onPress={toggle}
      onClear={(canClear || wasNever) && value !== null ? clear : undefined}
    >
      <View style={styles.content}>
        {isFixed ? (
          <DateTimePicker
            mode="datetime"
            date={fromSeconds(value)}
            startDate={fromSeconds(from + ONE_MINUTE_IN_SECONDS)}
            isPlanned
            onDateChange={setTime}
          />
        ) : (
          <RelativeMomentSelector value={value ?? undefined} onChange={onChange} />
        )}
        <View style={styles.chips}>
          <Chip allowPressWhenSelected selected={!isFixed} onPress={() => onChange(HALF_AN_HOUR)}>
            {t("Time Interval")}
          </Chip>
          <Chip
            allowPressWhenSelected
            selected={isFixed}
            onPress={() => onChange(countsFrom + 30 * ONE_MINUTE_IN_SECONDS)}
          >
            {t("Specific Time")}
          </Chip>
        </View>
      </View>
    </ListConfigurationItem>
  );
};

const styles = StyleSheet.create({
  content: { alignItems: "center", gap: 8, paddingVertical: 8, paddingHorizontal: 16 },
  chips: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center" },
});
