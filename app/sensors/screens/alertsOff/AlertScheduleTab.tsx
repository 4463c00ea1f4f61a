/*
 * Lists the times at which one sensor's alerts are off and opens the portals that add or delete
 * them. The schedules come from useAlertSchedules; a press on a row hands that schedule and the
 * query's retry to ScheduleDetails, and the add button opens the form with this sensor already
 * chosen. Nothing is written from here, since the two portals save for themselves.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Divider, EmptyState, Icon, ListItem, useAppTheme, usePromisePortal } from "../../../components";
import { FAB } from "../../../components/FAB";
import { t } from "../../../core/translator";
import { QueryState } from "../../../graphql/client";
import { selectSettings } from "../../../state/settings/companySettings";
import { ScheduleBadge } from "./ScheduleBadge";
import { ScheduleDetails } from "./ScheduleDetails";
import { type AlertSchedule, getAlertTypesText, getCurrentPeriod, getScheduleText } from "./schedules";
import { TurnOffAlertsContainer } from "./TurnOffAlertsContainer";
import { useAlertSchedules } from "./useAlertSchedules";
import { useEnsureMayTurnOff } from "./useEnsureMayTurnOff";

interface Props {
  readonly sensorDeviceId: string;
}

/** The times at which a sensor's alerts are off. */
export const AlertScheduleTab = ({ sensorDeviceId }: Props) => {
  const { showPortal } = usePromisePortal();
  const ensureMayTurnOff = useEnsureMayTurnOff();
  const { query, schedules } = useAlertSchedules(sensorDeviceId, true);

  // Asks for permission before the form is opened, so a refused user doesn't get to fill it in.
  // The form's result isn't awaited, since it saves the schedule itself.
  const add = async () => {
    if (await ensureMayTurnOff()) showPortal(TurnOffAlertsContainer, { selectedDeviceIds: [sensorDeviceId] });
  };
  return (
    <QueryState
      query={query}
      data={schedules}
      failed={t("The schedules could not be read")}
      offline={t("Viewing Sensors requires an internet connection.")}
      empty={
        <View style={styles.fill}>
          <EmptyState header={t("No schedules")} caption={t("Add a schedule to turn alerts off.")} />
          <AddButton onPress={add} />
        </View>
      }
    >
      {(rows) => (
        <View style={styles.fill}>
          <ScrollView contentContainerStyle={styles.list}>
            {rows.map((schedule) => (
              <ScheduleRow
                key={schedule.id}
                schedule={schedule}
                onPress={() => showPortal(ScheduleDetails, { schedule, refresh: query.retry })}
              />
            ))}
          </ScrollView>
          <AddButton onPress={add} />
        </View>
      )}
    </QueryState>
  );
};

/**
 * Drawn in the empty state as well as over the list, so that a first schedule can be added too.
 * Both places put it in a view that fills the tab.
 */
const AddButton = ({ onPress }: { readonly onPress: () => Promise<void> }) => (
  <FAB
    icon="plus"
    position="bottom-right"
    accessibilityLabel={t("Turn off alerts")}
    onPress={() => void onPress()}
  />
);

interface RowProps {
  readonly schedule: AlertSchedule;
  readonly onPress: () => void;
}

const ScheduleRow = ({ schedule, onPress }: RowProps) => {
  const { colors } = useAppTheme();
  const { timezone } = useSelector(selectSettings);
  // Judged in the time zone of the company settings, and only when the row is drawn. Null means
  // that no period is running now: a schedule from 9:00 to 11:00 colours the bell at 9:30 and
  // leaves it muted at noon.
  const isActive = getCurrentPeriod(schedule, timezone) !== null;
  return (
    <>
      <ListItem
        title={getScheduleText(schedule)}
        description={getAlertTypesText(schedule)}
        left={<Icon name="bell-off-outline" color={isActive ? colors.primary : colors.textMuted} />}
        right={<ScheduleBadge schedule={schedule} />}
        onPress={onPress}
      />
      <Divider />
    </>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // Room to scroll the last row out from under the button.
  list: { paddingBottom: 96 },
});
