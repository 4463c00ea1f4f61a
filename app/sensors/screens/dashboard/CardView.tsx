/*
 * Sorts sensors and gateways into groups by urgency, turns each device into a card that opens its
 * details, and lays the groups out from critical down to those without issues. Lights follow at
 * the end, outside the grouping. The cards are built before anything is laid out, because the
 * counts decide which headings and which divider appear.
 */
import type { ReactElement } from "react";
import { StyleSheet, View } from "react-native";
import { Divider, Heading, Icon, type IconName } from "../../../components";
import { t } from "../../../core/translator";
import { useSensorNavigation } from "../../components/useSensorNavigation";
import { CardColumns } from "./CardColumns";
import type { ShownDevices } from "./devices";
import { GatewayCard } from "./GatewayCard";
import { type Card, groupGateways, groupSensors } from "./groups";
import { ICON_DISC_SIZE } from "./IconDisc";
import type { Severity } from "./issues";
import { LightCard } from "./lights/LightCard";
import type { Gateway, Sensor } from "./records";
import { SensorCard } from "./SensorCard";
import { StateIcon } from "./StateIcon";

interface GroupProps {
  readonly title: string;
  readonly icon: IconName;
  /**
   * Without it the icon is drawn plain, as for system alerts, which hold no single severity.
   */
  readonly severity?: Severity;
  readonly cards: readonly ReactElement[];
}

/**
 * Gives false for an empty group, which React draws as nothing, so no heading stands without
 * cards. A plain icon gets the width of the disc, which keeps the titles of all groups in line.
 */
const CardGroup = ({ title, icon, severity, cards }: GroupProps) =>
  cards.length > 0 && (
    <View style={styles.group}>
      <View style={styles.header}>
        {severity ? (
          <StateIcon name={icon} state={severity} />
        ) : (
          <Icon name={icon} style={{ width: ICON_DISC_SIZE }} />
        )}
        <Heading level={2} variant="subtitle2" style={styles.title}>
          {title}
        </Heading>
      </View>
      <CardColumns cards={cards} />
    </View>
  );

/** The dashboard as cards. Devices that need somebody come first. */
export const CardView = ({ sensors, gateways, lights, timezone, temperatureScale }: ShownDevices) => {
  const { toHubDetails, toSensorDetails } = useSensorNavigation();
  const ofSensors = groupSensors(sensors);
  const ofGateways = groupGateways(gateways);
  // The key is the device's id, so a card that stays in its place among the columns is updated by
  // new data and not built anew.
  const drawSensor = (card: Card<Sensor>) => (
    <SensorCard
      key={card.device.id}
      card={card}
      temperatureScale={temperatureScale}
      timezone={timezone}
      onPress={() => toSensorDetails(card.device.id)}
    />
  );
  // The name and the time zone may be missing, and the details then get empty texts.
  const drawGateway = (card: Card<Gateway>) => (
    <GatewayCard
      key={card.device.id}
      card={card}
      onPress={() => toHubDetails(card.device.id, card.device.name ?? "", timezone ?? "")}
    />
  );
  const critical = ofSensors.critical.map(drawSensor);
  const warning = ofSensors.warning.map(drawSensor);
  // Gateways come first here, while in the two groups below sensors do.
  const system = [...ofGateways.system.map(drawGateway), ...ofSensors.system.map(drawSensor)];
  const needsAttention = [
    ...ofSensors.needsAttention.map(drawSensor),
    ...ofGateways.needsAttention.map(drawGateway),
  ];
  // These have no heading of their own; only the divider sets them apart.
  const others = [...ofSensors.noIssues.map(drawSensor), ...ofGateways.noIssues.map(drawGateway)];
  // The divider needs something on both sides: a group with issues above and other devices below.
  // Lights don't count for either.
  const hasIssues = [critical, warning, system, needsAttention].some((cards) => cards.length > 0);
  return (
    <View style={styles.groups}>
      <CardGroup title={t("Critical")} icon="alert-circle" severity="critical" cards={critical} />
      <CardGroup title={t("Warning")} icon="alert-circle" severity="warning" cards={warning} />
      <CardGroup title={t("System Alerts")} icon="tools" cards={system} />
      <CardGroup title={t("Needs Attention")} icon="alert" severity="warning" cards={needsAttention} />
      {hasIssues && others.length > 0 && <Divider />}
      {others.length > 0 && <CardColumns cards={others} />}
      {lights.length > 0 && (
        <CardColumns
          cards={lights.map((light) => (
            <LightCard key={light.id} light={light} />
          ))}
        />
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  groups: { gap: 24, padding: 16 },
  group: { gap: 12 },
  header: { flexDirection: "row", alignItems: "center", gap: 8 },
  title: { textTransform: "uppercase", letterSpacing: 1 },
});
