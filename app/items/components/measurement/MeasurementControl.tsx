/*
 * Draws the control of one measured item: a button for the source joined to a box with the value,
 * with the alert and the flags before it and a button from the caller behind it. It keeps no state
 * of its own and reports presses through callbacks. While the sensor is the source, a line below
 * tells its last reading, which is taken from the item and not from `measurement`.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, Text, Touchable } from "../../../components";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../../../components/theme";
import { type AlertEvent, getSensorAlertStatus } from "../../../core/sensorAlerts";
import { formatNumericDay, fromSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import {
  getConvertedSensorTemperature,
  getLastSensorTemperatureReading,
  MEASUREMENT_CONTROL,
  type MeasurementSource,
} from "../../../listEngine/measurement";
import { Flags } from "../itemParts/Flags";
import { ItemValueBox } from "./ItemValueBox";
import { getSourceIcon } from "./measurementControlOptions";
import { SensorAlertIcon } from "./SensorAlertIcon";
import type { MeasurementItem } from "./types";

interface Props {
  readonly itemResult: MeasurementItem;
  /**
   * Not drawn here. It begins the labels of the source button and the value, so that a screen
   * reader can tell the items apart.
   */
  readonly promptText: string;
  readonly measurement: string;
  /** Shown behind the value. */
  readonly unitName: string;
  readonly selectedControl: MeasurementSource;
  readonly disabled: boolean;
  /**
   * Only marks the value as busy for assistive technology. It doesn't block presses.
   */
  readonly isSaving: boolean;
  /** There is only one source, so none can be chosen. */
  readonly disableInputChange: boolean;
  /**
   * Affects nothing but the icon of the source.
   */
  readonly sensorInputDisabled: boolean;
  readonly scenarioEvents: readonly AlertEvent[];
  /**
   * Called even while `disabled` is set, because the value box only looks disabled. The caller has
   * to check.
   */
  readonly onInputPress: () => void;
  readonly onPressMeasurementDeviceSelect: () => void;
  readonly recordButton: ReactNode;
}

export const MeasurementControl = ({
  itemResult,
  promptText,
  measurement,
  unitName,
  selectedControl,
  disabled,
  isSaving,
  disableInputChange,
  sensorInputDisabled,
  scenarioEvents,
  onInputPress,
  onPressMeasurementDeviceSelect,
  recordButton,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // Several events are reduced to one status, and without a status there is no icon.
  const alert = getSensorAlertStatus(scenarioEvents);
  return (
    <View>
      <View style={styles.row}>
        {alert && <SensorAlertIcon status={alert} />}
        <Flags flagsToDisplay={itemResult.itemResultHasItemFlags} />
        <View style={styles.joined}>
          <Touchable
            aria-label={`${promptText} ${t("Measure with")}`}
            disabled={disableInputChange}
            onPress={onPressMeasurementDeviceSelect}
            style={styles.source}
          >
            <Icon name={getSourceIcon(selectedControl, sensorInputDisabled)} />
          </Touchable>
          <ItemValueBox
            accessibilityLabel={`${promptText} ${measurement} ${unitName}`}
            disabled={disabled}
            isBusy={isSaving}
            onPress={onInputPress}
            styleOverride={styles.value}
          >
            <View style={styles.texts}>
              <Text>{measurement}</Text>
              <Text>{unitName}</Text>
            </View>
          </ItemValueBox>
        </View>
        {recordButton}
      </View>
      {selectedControl === MEASUREMENT_CONTROL.SENSOR && (
        <SensorReading itemResult={itemResult} unitName={unitName} />
      )}
    </View>
  );
};

/** The newest reading, however old it is, with its time: people see since when the sensor has been silent. */
const SensorReading = ({ itemResult, unitName }: Pick<Props, "itemResult" | "unitName">) => {
  const reading = getLastSensorTemperatureReading(itemResult);
  // `== null` catches null and undefined but lets 0 through, so a reading of 0 degrees is shown
  // like any other.
  if (reading?.value == null || reading.readingTimestamp == null) return null;
  // The unit of the template goes into the conversion, since `unitName` is printed right behind
  // the result.
  const value = getConvertedSensorTemperature(reading.value, itemResult.itemTemplate?.unit);
  const date = fromSeconds(reading.readingTimestamp);
  const time = `${formatNumericDay(date, "MM/DD/YY")} ${date.format("h:mm a")}`;
  return (
    <Text variant="body2" style={{ textAlign: "center" }}>
      {`Last Reading: ${value}${unitName} (${time})`}
    </Text>
  );
};

const { sm: RADIUS } = layoutMetrics.borderRadius;

/**
 * The source and the value have to look like one box. Both are 56 high, the source leaves out its
 * right border, and only the outer corners are round. `marginLeft: 0` removes the margin of 5 that
 * `ItemValueBox` would otherwise keep on that side, which would leave a gap. Change the heights
 * together.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: { flexDirection: "row", alignItems: "center", justifyContent: "flex-end", gap: 8 },
    joined: { flexDirection: "row", alignItems: "center" },
    source: {
      width: layoutMetrics.touchTarget,
      height: 56,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 1,
      borderRightWidth: 0,
      borderColor: colors.border,
      borderTopLeftRadius: RADIUS,
      borderBottomLeftRadius: RADIUS,
      backgroundColor: colors.gray100,
    },
    value: {
      height: 56,
      minWidth: 124,
      marginLeft: 0,
      borderTopRightRadius: RADIUS,
      borderBottomRightRadius: RADIUS,
      backgroundColor: colors.surface,
    },
    texts: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: 8 },
  });
