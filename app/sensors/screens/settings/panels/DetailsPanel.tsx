/*
 * Shows the chosen sensor under three tabs, or a hint while none is chosen. The sensor comes from
 * the settings context and the open tab is local state, so choosing another sensor keeps the tab.
 * The sensor's id is the key of each tab's content, which therefore mounts anew and carries no
 * state over from the sensor before.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { EmptyState, Heading } from "../../../../components";
import { TabBar } from "../../../../components/TabBar";
import { t } from "../../../../core/translator";
import { AlertScheduleTab } from "../../alertsOff/AlertScheduleTab";
import { useSensorSettingsContext } from "../useSensorSettings";
import { AlertsTab } from "./AlertsTab";
import { DetailsTab } from "./DetailsTab";

type Tab = "alerts" | "details" | "schedule";

/** The chosen sensor: its rules, its details, and when its alerts are off. */
export const DetailsPanel = () => {
  const { sensor, isSmallLayout, showPanel } = useSensorSettingsContext();
  // `PanelMenu` keeps this panel mounted even when it is out of view, so the open tab is still
  // there afterwards.
  const [tab, setTab] = useState<Tab>("alerts");
  // Has to come after the hooks, since React needs the same ones to run on each render.
  if (!sensor)
    return <EmptyState icon="access-point" caption={t("Choose a sensor to see its alerts and settings.")} />;
  return (
    <View style={styles.fill}>
      {!isSmallLayout && (
        <Heading level={2} variant="h6" style={styles.name}>
          {sensor.name}
        </Heading>
      )}
      <TabBar
        tabs={[
          { key: "alerts", title: t("Alerts") },
          { key: "details", title: t("Details") },
          { key: "schedule", title: t("Alerts off") },
        ]}
        selected={tab}
        onSelect={(next) => {
          setTab(next);
          // The settings of a rule close, since they belong to the tab with the rules.
          showPanel("middle");
        }}
      />
      {tab === "alerts" && <AlertsTab key={sensor.id} sensor={sensor} />}
      {tab === "details" && <DetailsTab key={sensor.id} sensor={sensor} />}
      {tab === "schedule" && <AlertScheduleTab key={sensor.id} sensorDeviceId={sensor.id} />}
    </View>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  name: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 8 },
});
