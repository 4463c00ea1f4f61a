import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { nowInSeconds } from "../../../core/time";
import type { Period } from "../../../core/time/dailyWindow";
import { t } from "../../../core/translator";
import { QueryState } from "../../../graphql/client";
import { selectSettings } from "../../../state/settings/companySettings";
import { AlertsOffCard } from "./AlertsOffCard";
import { type AlertSchedule, getCurrentPeriod } from "./schedules";
import { useAlertSchedules } from "./useAlertSchedules";

interface Props {
  readonly sensorDeviceId: string;
}

/**
 * The period in which the alerts are off. Whether a temporary one has begun is for the server to say, since this
 * device's clock may be wrong.
 */
const getPeriod = (schedule: AlertSchedule, zone: string | null): Period | null => {
  if (schedule.type === "repeating") return getCurrentPeriod(schedule, zone);
  const { startTimestamp: start, endTimestamp: end } = schedule;
  return nowInSeconds() <= end ? { start, end } : null;
};

/** Says that a sensor's alerts are off now, and for how long. */
export const ActiveOffAlerts = ({ sensorDeviceId }: Props) => {
  const { timezone } = useSelector(selectSettings);
  const { query, schedules } = useAlertSchedules(sensorDeviceId, false);
  const active = (schedules ?? []).flatMap((schedule) => {
    const period = getPeriod(schedule, timezone);
    return period ? { schedule, period } : [];
  });
  return (
    <QueryState
      inline
      query={query}
      data={schedules && active}
      loading={<></>}
      offline={<></>}
      failed={t("Whether alerts are off could not be read.")}
    >
      {(cards) => (
        <View style={styles.cards}>
          {cards.map(({ schedule, period }) => (
            <AlertsOffCard key={schedule.id} schedule={schedule} period={period} />
          ))}
        </View>
      )}
    </QueryState>
  );
};

const styles = StyleSheet.create({ cards: { gap: 16 } });
