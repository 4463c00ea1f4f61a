/*
 * Lays out the page of a sensor that has been loaded: a banner, then notices, alerts, the graph
 * and cards with details. It works out the open alerts and the history from one record and passes
 * each section the part it needs. It keeps no state of its own; the alert history opens in a
 * portal above the page.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { usePromisePortal } from "../../../components";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { getId } from "../../../core/globalId";
import { getOpenAlerts } from "../../../core/sensorAlerts";
import { lazyScreen } from "../../../router";
import { ActiveAlerts } from "../../components/ActiveAlerts";
import type { TemperatureScale } from "../../constants";
import { isSensorInitializing } from "../../devices";
import { isSimulationOn } from "../../simulation";
import { ActiveOffAlerts } from "../alertsOff/ActiveOffAlerts";
import type { SensorDetailsPage_online_Query$data } from "./__generated__/SensorDetailsPage_online_Query.graphql";
import { getShownHistory, hasDisconnectAlert, hasLowBatteryAlert } from "./details";
import { Graph } from "./graph/Graph";
import { InstallationBanner } from "./InstallationBanner";
import { LastReading } from "./LastReading";
import { SensorConnectingWidget } from "./SensorConnectingWidget";
import { SensorDetails } from "./SensorDetails";
import { SensorHistory } from "./SensorHistory";

/**
 * The import runs only when the screen is needed, which keeps it out of the first load.
 * `lazyScreen` gets an object with a `default`, so the named export is wrapped in one.
 */
const AlertsHistory = lazyScreen(async () => ({
  default: (await import("../alertHistory/AlertsHistory")).AlertsHistory,
}));

interface Props {
  readonly sensorDeviceId: string;
  /**
   * Never null here: the caller has to deal with a missing sensor first.
   */
  readonly sensor: NonNullable<SensorDetailsPage_online_Query$data["sensorDevice"]>;
  readonly temperatureScale: TemperatureScale;
}

/**
 * One shared array, so that a missing list has the same identity on each render; a new `[]` each
 * time would look like changed data to hooks and memoized children. As `never[]` it fits any
 * element type.
 */
const NONE: readonly never[] = [];

export const SensorContent = ({ sensorDeviceId, sensor, temperatureScale }: Props) => {
  const { showPortal } = usePromisePortal();
  const { simulation, batteryLevel, signalStrength } = sensor;
  const readings = sensor.readings ?? NONE;
  // The disconnect and low battery checks below look at these open alerts and not at all events of
  // the sensor.
  const alerts = getOpenAlerts(sensor.scenarioEvents);
  const historyItems = getShownHistory(sensor.historyItems);
  // Passed to both the notice and the last reading, so the advice and the battery icon can't
  // disagree.
  const isBatteryLow = hasLowBatteryAlert(alerts);
  // The banner stands outside the `ScrollView`, so it stays in place while the rest scrolls. The
  // two drain flags can be null, and `=== true` counts that as false. The history card is left out
  // when it has no items, because an empty one would still take its share of the row.
  return (
    <>
      <InstallationBanner sensorDeviceId={sensorDeviceId} createTimestamp={sensor.createTimestamp} />
      <ScrollView contentContainerStyle={styles.page}>
        <SensorConnectingWidget
          isInitializing={isSensorInitializing(readings)}
          hasDisconnectAlert={hasDisconnectAlert(alerts)}
          hasLowBatteryAlert={isBatteryLow}
          hasVibrationBatteryDrain={sensor.batteryDrainVibration === true}
          hasBatteryDrainSignal={sensor.batteryDrainSignal === true}
          sensorDeviceType={sensor.type}
        />
        {isFlagEnabled("TURN_OFF_ALERTS") && <ActiveOffAlerts sensorDeviceId={sensorDeviceId} />}
        <ActiveAlerts
          scenarioEvents={alerts}
          simulation={simulation}
          temperatureScale={temperatureScale}
          onSeeHistory={() => showPortal(AlertsHistory, { sensorDeviceId })}
        />
        <Graph
          sensorId={getId(sensor.id) ?? ""}
          readings={readings}
          scenarios={sensor.scenarios ?? NONE}
          simulation={simulation}
          temperatureScale={temperatureScale}
        />
        <View style={styles.cards}>
          <View style={styles.card}>
            <LastReading
              readings={readings}
              batteryLevel={batteryLevel}
              signalStrength={signalStrength}
              hasLowBatteryAlert={isBatteryLow}
              isSimulationOn={isSimulationOn(simulation)}
              temperatureScale={temperatureScale}
            />
          </View>
          <View style={styles.card}>
            <SensorDetails {...sensor} />
          </View>
          {historyItems.length > 0 && (
            <View style={styles.card}>
              <SensorHistory historyItems={historyItems} />
            </View>
          )}
        </View>
      </ScrollView>
    </>
  );
};

/**
 * Cards share a row as long as each gets 300 and the gaps fit, and then grow to fill it. Two need
 * 300 + 16 + 300 = 616, plus 32 of page padding, so they stand side by side from a width of 648
 * and below each other on a narrower page.
 */
const styles = StyleSheet.create({
  page: { width: "100%", maxWidth: 1080, alignSelf: "center", gap: 16, padding: 16 },
  cards: { flexDirection: "row", flexWrap: "wrap", gap: 16 },
  card: { flexGrow: 1, flexBasis: 300 },
});
