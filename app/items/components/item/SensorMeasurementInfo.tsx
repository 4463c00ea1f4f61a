/*
 * Builds a chip for an item that is measured by a sensor, and the texts for the modal behind it.
 * The item result and its list are merged into one object, which the measurement helpers read.
 * From it come a reading text and an alert text, and an empty string stands for "nothing to say"
 * in both. With both empty there is no chip.
 */
import { graphql } from "react-relay";
import { useAppTheme, usePromisePortal } from "../../../components";
import { Chip } from "../../../components/Chip";
import { getOpenAlerts, getSensorAlertStatus } from "../../../core/sensorAlerts";
import { fromSeconds, inTextLanguage } from "../../../core/time";
import { t } from "../../../core/translator";
import {
  getAttachedSensorDevice,
  getConvertedSensorTemperature,
  getLastSensorTemperatureReading,
  getMeasurementControlTypeByLastRecorded,
  getUnitDisplayName,
  isSensorReadingValid,
  type MeasuredItem,
  MEASUREMENT_CONTROL,
} from "../../../listEngine/measurement";
import { SensorInfoModal } from "../measurement/SensorInfoModal";
import type { ItemResultRecord } from "../records/itemResultRecord";
import type { ListInstanceRecord } from "../records/listInstanceRecord";

// With mask: false the device's fields are part of this fragment's own data, so plain helpers can
// read them without another useFragment.
graphql`
  fragment SensorMeasurementInfo_itemResult on ItemResult {
    resultDouble
    completionTimestamp
    peripheral {
      id
      type
    }
    itemTemplate {
      unit
      sensorZone {
        id
        device {
          ...sensorDevice_device @relay(mask: false)
        }
      }
    }
  }
`;

graphql`
  fragment SensorMeasurementInfo_listInstance on ListInstance {
    workflowInstance {
      id
      sensorDevice {
        ...sensorDevice_device @relay(mask: false)
      }
    }
  }
`;

interface Props {
  readonly itemResult: ItemResultRecord;
  readonly listInstance?: ListInstanceRecord;
}

const DISPLAY_DATE_FORMAT = "h:mm A, MMM D";
/**
 * Takes seconds, not milliseconds, as both timestamps used here are in seconds.
 */
const formatDate = (seconds: number): string =>
  inTextLanguage(fromSeconds(seconds)).format(DISPLAY_DATE_FORMAT);

/** The sensor's newest value, or the one recorded for a completed item. */
function getReadingText(item: MeasuredItem, completionTimestamp: number | null | undefined): string {
  const unit = item.itemTemplate?.unit;
  const unitDisplay = getUnitDisplayName(unit);
  const temperature = item.resultDouble;
  // Compares with null because 0 is a real temperature: a resultDouble of 0 gives "Recorded: 0",
  // not the sensor's last reading. The time is added when there is a completion timestamp.
  if (temperature != null)
    return completionTimestamp
      ? t("Recorded: %{temperature}%{unitDisplay} at %{dateDisplay}", {
          temperature,
          unitDisplay,
          dateDisplay: formatDate(completionTimestamp),
        })
      : t("Recorded: %{temperature}%{unitDisplay}", { temperature, unitDisplay });
  const reading = getLastSensorTemperatureReading(item);
  // A reading without a time, or one that is not valid, gives the empty text that the component
  // checks for.
  if (reading?.readingTimestamp == null || !isSensorReadingValid(reading)) return "";
  // The sensor's value is converted to the unit of the item first. The recorded value above is
  // shown as it stands.
  return t("Last Reading: %{temperature}%{unitDisplay} at %{dateDisplay}", {
    temperature: getConvertedSensorTemperature(reading.value, unit),
    unitDisplay,
    dateDisplay: formatDate(reading.readingTimestamp),
  });
}

/** Says that a sensor measures the item. A press shows more. */
export const SensorMeasurementInfo = ({ itemResult, listInstance }: Props) => {
  const { colors } = useAppTheme();
  const { showPortal } = usePromisePortal();
  // The list goes in too, since a device can hang on its workflow as well as on the item's sensor
  // zone.
  const item = { ...itemResult, listInstance };
  if (getMeasurementControlTypeByLastRecorded(item) !== MEASUREMENT_CONTROL.SENSOR) return null;
  const readingText = getReadingText(item, itemResult.completionTimestamp);
  const alert = getSensorAlertStatus(getOpenAlerts(getAttachedSensorDevice(item)?.scenarioEvents));
  const alertText = alert?.description ? t(alert.description) : "";
  // An open alert with a description is enough for the chip, even when there is no usable reading.
  // The modal then gets an empty readingText.
  if (readingText === "" && alertText === "") return null;
  return (
    <Chip
      icon="information-outline"
      textUppercase
      onPress={() =>
        showPortal(SensorInfoModal, {
          alertText,
          readingText,
          readingTextColor: itemResult.resultDouble == null ? colors.text : colors.primary,
        })
      }
    >
      {t("Sensor")}
    </Chip>
  );
};
