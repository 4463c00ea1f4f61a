/*
 * Loads the sensors and shows the row in which one can be picked, replaced or cleared. A tap opens
 * a drawer whose first option starts the camera and whose others are the active sensors with their
 * last reading. Both ways end in the same check: a sensor without a valid reading brings up a
 * notice and is not passed to the parent. The same reading text serves as detail in the list, as
 * that check and as part of the row's description.
 */
import { graphql } from "react-relay";
import { usePromisePortal } from "../../../components";
import { SingleSelectDrawer } from "../../../components/SelectDrawer";
import { t } from "../../../core/translator";
import { useQuery } from "../../../graphql/client";
import { ListConfigurationItem } from "../../../items/components/listPlan/ListConfigurationItem";
import { ListTypes } from "../../../listEngine/constants";
import {
  getConvertedSensorTemperature,
  getLastTemperatureReading,
  isSensorReadingValid,
  unitTypesEnums,
} from "../../../listEngine/measurement";
import type {
  SensorDeviceSelector_online_Query,
  SensorDeviceSelector_online_Query$data,
} from "./__generated__/SensorDeviceSelector_online_Query.graphql";
import { ScanSensor } from "./ScanSensor";
import { SensorNotFoundModal, SensorUnavailableModal } from "./sensorNotices";

const query = graphql`
  query SensorDeviceSelector_online_Query($mode: ModeInput!) {
    sensorDevices(mode: $mode) {
      id
      name
      userReadableId
      isActive
      readings {
        type
        value
        readingTimestamp
      }
    }
  }
`;

type Sensor = NonNullable<SensorDeviceSelector_online_Query$data["sensorDevices"]>[number];
/**
 * Carries the readings along, because the row formats the temperature of the chosen sensor again
 * on each render, in the unit of the process at that time.
 */
export type ChosenSensor = Pick<Sensor, "id" | "name" | "readings">;

/**
 * Marks the scan option among values that are otherwise sensor ids. It must differ from all of
 * them, or choose would open the camera for that sensor.
 */
const SCAN = "";

/**
 * Undefined means that there is no reading or no valid one; choose relies on this to refuse a
 * sensor.
 */
const getReadingText = (sensor: ChosenSensor, unit: string | null): string | undefined => {
  const reading = getLastTemperatureReading(sensor, ListTypes.Log);
  if (!reading || !isSensorReadingValid(reading)) return undefined;
  // The unit is matched by its symbol. Null, as before a process is chosen, or an unknown symbol
  // falls back to Fahrenheit.
  const { string, symbol } =
    Object.values(unitTypesEnums).find((known) => known.symbol === unit) ?? unitTypesEnums.FAHRENHEIT;
  return `${getConvertedSensorTemperature(reading.value, string)}${symbol}`;
};

interface Props {
  readonly disabled: boolean;
  readonly selectedSensorDevice: ChosenSensor | null;
  readonly onSelectSensorDevice: (sensor: ChosenSensor | null) => void;
  /** Temperature unit of the process. */
  readonly unit: string | null;
}

/** Lets people choose the sensor that measures the product, by scanning its code or from a list. */
export const SensorDeviceSelector = ({
  disabled,
  selectedSensorDevice,
  onSelectSensorDevice,
  unit,
}: Props) => {
  const { showPortal, showPortalAsync } = usePromisePortal();
  const { data, loading, error, retry } = useQuery<SensorDeviceSelector_online_Query>(query, {});
  // Inactive sensors are left out of the scan as well, so scanning one ends in the same notice as
  // an unknown code.
  const sensors = (data?.sensorDevices ?? []).filter(({ isActive }) => isActive);

  const scan = async (): Promise<Sensor | undefined> => {
    const found = await showPortalAsync(ScanSensor<Sensor>, { sensorDevices: sensors });
    // Null says that a code was read but matched no sensor. Without data the scan was cancelled,
    // which needs no notice. Either way the result is undefined, and choose stops.
    if (found.data?.sensorDevice === null) showPortal(SensorNotFoundModal);
    return found.data?.sensorDevice ?? undefined;
  };
  const choose = async () => {
    const choice = await showPortalAsync(SingleSelectDrawer<string>, {
      title: t("Select a sensor"),
      options: [
        { value: SCAN, label: t("Scan the code on the sensor") },
        ...sensors.map((sensor) => ({
          value: sensor.id,
          label: sensor.name ?? sensor.userReadableId ?? "",
          details: getReadingText(sensor, unit),
        })),
      ],
      selected: selectedSensorDevice?.id,
    });
    if (!choice.data) return;
    const { value } = choice.data;
    const sensor = value === SCAN ? await scan() : sensors.find(({ id }) => id === value);
    if (!sensor) return;
    // Checked before the parent hears of the sensor, so a refused one leaves the earlier choice in
    // place.
    if (getReadingText(sensor, unit) === undefined) return showPortal(SensorUnavailableModal);
    onSelectSensorDevice(sensor);
  };

  // A chosen sensor comes first, so its name stays visible while the list reloads or after it
  // failed.
  const getDescription = () => {
    if (selectedSensorDevice)
      return [selectedSensorDevice.name, getReadingText(selectedSensorDevice, unit)]
        .filter(Boolean)
        .join(", ");
    if (error !== null) return t("The sensors could not be read. Tap to try again.");
    return loading ? t("Loading") : t("Select sensor (optional)...");
  };
  // The row is blocked while the first load runs; a reload with data at hand leaves it usable.
  // After an error a tap loads the list again instead of opening the drawer.
  return (
    <ListConfigurationItem
      icon="access-point"
      title={t("Sensor")}
      description={getDescription()}
      disabled={disabled || (loading && data === null)}
      onPress={() => (error === null ? void choose() : retry())}
      onClear={selectedSensorDevice ? () => onSelectSensorDevice(null) : undefined}
    />
  );
};
