/*
 * Lists the latest values of a sensor as labelled rows. Each reading is looked up by its type, and
 * temperatures are converted to the chosen scale before they get their unit. The time and the
 * temperature have a row in any case, while humidity, battery and signal can drop out.
 */
import { StyleSheet, View } from "react-native";
import { Icon, type IconName, Text } from "../../../components";
import { getDurationFromCurrentTime } from "../../../core/sensorAlerts";
import { getTextLanguage, t } from "../../../core/translator";
import { DetailsRow, DetailsSection } from "../../components/DetailsSection";
import { formatTimestamp, LiveTimestamp } from "../../components/LiveTimestamp";
import { PERCENTAGE, type TemperatureScale } from "../../constants";
import { canRenderEmptyReading } from "../../devices";
import { getBatteryLevelText, getReadingTypeText, getSignalStrengthText } from "../../readingTexts";
import { celsiusToFahrenheit, getTemperatureUnitSymbol, noReadingCheck } from "../../units";

/**
 * Names just the fields used here, so any record with this shape fits, whichever query it comes
 * from.
 */
interface Reading {
  readonly type?: string | null;
  readonly value?: number | null;
  readonly readingTimestamp?: number | null;
}

interface Props {
  readonly readings: readonly Reading[];
  readonly batteryLevel: string | null | undefined;
  readonly signalStrength: string | null | undefined;
  /**
   * Affects only the icon of a battery that is neither high nor medium.
   */
  readonly hasLowBatteryAlert: boolean;
  /** The sensor also tells how warm food would be. */
  readonly isSimulationOn: boolean;
  readonly temperatureScale: TemperatureScale;
}

/** The sensor's last readings, and when they came. */
export const LastReading = ({
  readings,
  batteryLevel,
  signalStrength,
  hasLowBatteryAlert,
  isSimulationOn,
  temperatureScale,
}: Props) => {
  // If a type occurs more than once, the first reading in the array is taken.
  const find = (type: string) => readings.find((reading) => reading.type === type);
  const getTemperature = (type: string): string => {
    // Compared with null and not by truthiness, because 0 °C is a real value that has to be
    // converted, to 32 in Fahrenheit. A missing value skips the conversion and goes to
    // `noReadingCheck` as it is.
    const value = find(type)?.value;
    return noReadingCheck(
      value == null ? value : celsiusToFahrenheit(value, temperatureScale),
      getTemperatureUnitSymbol(temperatureScale),
    );
  };
  // Undefined without such a reading; `canRenderEmptyReading` then decides whether the row
  // appears.
  const humidity = find("HUMIDITY")?.value;
  const texts = getReadingTypeText({ showBatteryLevel: true });
  // The time is that of the air temperature, also for a sensor that simulates food. Such a sensor
  // gets two temperature rows, food first and air second; others get one. A signal strength
  // without a text of its own is shown as the raw value.
  return (
    <DetailsSection title={t("Last Reading")}>
      <DetailsRow label={texts.TIME ?? ""}>
        <LiveTimestamp
          timestamp={find("TEMPERATURE")?.readingTimestamp}
          // `getDurationFromCurrentTime` speaks English only.
          format={getTextLanguage() === "en" ? getDurationFromCurrentTime : formatTimestamp}
        />
      </DetailsRow>
      {isSimulationOn ? (
        <>
          <DetailsRow label={texts.FOOD_SIMULATION ?? ""}>
            {getTemperature("TEMPERATURE_SIMULATED")}
          </DetailsRow>
          <DetailsRow label={texts.AIR_TEMPERATURE ?? ""}>{getTemperature("TEMPERATURE")}</DetailsRow>
        </>
      ) : (
        <DetailsRow label={texts.TEMPERATURE ?? ""}>{getTemperature("TEMPERATURE")}</DetailsRow>
      )}
      {canRenderEmptyReading("HUMIDITY", humidity) && (
        <DetailsRow label={texts.HUMIDITY ?? ""}>{noReadingCheck(humidity, PERCENTAGE)}</DetailsRow>
      )}
      {batteryLevel && (
        <DetailsRow label={texts.BATTERY ?? ""}>
          <BatteryReading batteryLevel={batteryLevel} hasLowAlert={hasLowBatteryAlert} />
        </DetailsRow>
      )}
      {signalStrength && (
        <DetailsRow label={texts.RSSI ?? ""}>
          {getSignalStrengthText()[signalStrength] ?? signalStrength}
        </DetailsRow>
      )}
    </DetailsSection>
  );
};

/**
 * Levels other than "HIGH" and "MEDIUM" count as low, unknown ones included. The alert icon is
 * chosen only among these: "MEDIUM" with an open low battery alert still gives "battery-medium".
 */
const getBatteryIcon = (batteryLevel: string, hasLowAlert: boolean): IconName => {
  if (batteryLevel === "HIGH") return "battery-high";
  if (batteryLevel === "MEDIUM") return "battery-medium";
  return hasLowAlert ? "battery-alert-variant-outline" : "battery-low";
};

interface BatteryProps {
  readonly batteryLevel: string;
  readonly hasLowAlert: boolean;
}

/**
 * A level that has no text is shown as it came, so an unknown one stays visible.
 */
const BatteryReading = ({ batteryLevel, hasLowAlert }: BatteryProps) => (
  <View style={styles.battery}>
    <Icon name={getBatteryIcon(batteryLevel, hasLowAlert)} />
    <Text>{getBatteryLevelText()[batteryLevel] ?? batteryLevel}</Text>
  </View>
);

const styles = StyleSheet.create({ battery: { flexDirection: "row", alignItems: "center", gap: 4 } });
