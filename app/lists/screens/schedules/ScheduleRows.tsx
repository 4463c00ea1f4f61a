/*
 * Shows one schedule plan as form rows and reports edits without keeping the plan itself. Values
 * come in through `plan`, and an edit goes out through `onChange` as a partial plan with a single
 * key, so the parent has to merge it and pass the result back before a row shows it. Comparing
 * `plan` with `initial` decides whether a row offers a way back. The one piece of state held here
 * is whether the time picker is unfolded.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { usePromisePortal } from "../../../components";
import { DateTimePicker } from "../../../components/time/DateTimePicker";
import { isDeepEqual } from "../../../core/records/isDeepEqual";
import { t } from "../../../core/translator";
import { ListConfigurationItem } from "../../../items/components/listPlan/ListConfigurationItem";
import { getDueTimeDescription, getExpiryTimeDescription } from "../../../items/components/listPlan/moment";
import { CountdownRow } from "./CountdownRow";
import { getRepeatText } from "./repeat";
import { RepeatOptions } from "./RepeatOptions";
import { type TimeOfDay, toDateTime } from "./schedule";
import type { SchedulePlan } from "./schedulePlan";

/**
 * Hour 13 with minute 5 reads "1:05 PM", and hour 0 with minute 0 reads "12:00 AM".
 */
export const getTimeText = (time: TimeOfDay): string => toDateTime(time).format("h:mm A");

interface Props {
  readonly plan: SchedulePlan;
  /** The schedule as it was opened. Each row can be set back to it. */
  readonly initial: SchedulePlan;
  readonly onChange: (changes: Partial<SchedulePlan>) => void;
}

/** The rows of the form: when a list appears, how long people have for it, and on which days. */
export const ScheduleRows = ({ plan, initial, onChange }: Props) => {
  const { displayTime, repeatOption, dueTime, expiryTime } = plan;
  const { showPortal } = usePromisePortal();
  const [isTimeOpen, setIsTimeOpen] = useState(false);
  // Gives undefined while the value equals the one at opening, so the row has nothing to restore.
  // The comparison goes by content, since times, intervals and repeat options are objects or
  // arrays that edits replace with new ones. After a move from 12:00 to 13:00 this gives a
  // function that writes 12:00 back; picking 12:00 by hand makes it undefined again.
  const getRestore = (key: keyof SchedulePlan) =>
    isDeepEqual(plan[key], initial[key]) ? undefined : () => onChange({ [key]: initial[key] });
  const restoreTime = getRestore("displayTime");
  return (
    <>
      <ListConfigurationItem
        title={t("Display at")}
        description={getTimeText(displayTime)}
        icon="clock-outline"
        isOpen={isTimeOpen}
        onPress={() => setIsTimeOpen(!isTimeOpen)}
        onClear={
          restoreTime &&
          (() => {
            // Restoring also folds the picker away, so the row returns to its closed look together
            // with its old time.
            setIsTimeOpen(false);
            restoreTime();
          })
        }
      >
        <View style={styles.picker}>
          <DateTimePicker
            mode="time"
            date={toDateTime(displayTime)}
            // Half past midnight isn't near to the evening before it. Eleven in the evening is near to the next midnight.
            startDate={toDateTime({ hour: 0, minute: 0 })}
            onDateChange={(time) => onChange({ displayTime: { hour: time.hour(), minute: time.minute() } })}
          />
        </View>
      </ListConfigurationItem>
      <CountdownRow
        title={t("Due")}
        description={getDueTimeDescription(dueTime)}
        icon="alarm"
        value={dueTime}
        suggestion={[10, "Hours"]}
        onChange={(value) => onChange({ dueTime: value })}
        onRestore={getRestore("dueTime")}
      />
      <CountdownRow
        title={t("Expires")}
        description={getExpiryTimeDescription(expiryTime)}
        icon="trash-can-outline"
        value={expiryTime}
        suggestion={[1, "Weeks"]}
        onChange={(value) => onChange({ expiryTime: value })}
        onRestore={getRestore("expiryTime")}
      />
      <ListConfigurationItem
        title={t("Repeat")}
        description={getRepeatText(repeatOption)}
        icon="replay"
        onPress={() =>
          showPortal(RepeatOptions, {
            initialValue: repeatOption,
            // The portal starts from the choice of the moment it was opened; later choices reach
            // the plan through this callback.
            onChange: (option) => onChange({ repeatOption: option }),
          })
        }
      />
    </>
  );
};

const styles = StyleSheet.create({ picker: { paddingVertical: 8 } });
