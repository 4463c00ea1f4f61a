import { useDispatch } from "react-redux";
import { useAuth } from "../../../auth/components/AuthProvider";
import { usePromisePortal } from "../../../components";
import { getId } from "../../../core/globalId";
import { logLists } from "../../../core/logging";
import { TEMPERATURE_MEASUREMENT_SOURCE } from "../../../listEngine/logEvents";
import {
  getAttachedSensorDevice,
  getConvertedSensorTemperature,
  getLastSensorTemperatureReading,
  isSensorReadingValid,
  MEASUREMENT_CONTROL,
  temperatureMeasurementSources,
} from "../../../listEngine/measurement";
import { updateItemUuid } from "../../state/lists";
import { SensorUnavailableModal } from "./SensorUnavailableModal";
import type { InputPress, MeasurementControlProps, MeasurementItem } from "./types";

/** The answer that the sensor's newest reading gives, with the sensor. Null when that reading is missing or too old. */
export function getSensorAnswer(itemResult: MeasurementItem) {
  const reading = getLastSensorTemperatureReading(itemResult);
  if (!isSensorReadingValid(reading)) return null;
  const device = getAttachedSensorDevice(itemResult);
  return {
    resultDouble: getConvertedSensorTemperature(reading?.value, itemResult.itemTemplate?.unit),
    peripheral: {
      serial: null,
      uuid: getId(device?.sensorZone?.id),
      name: device?.name,
      type: "SENSOR" as const,
    },
  };
}

/** What a press on each source does, after a sign-in if need be. */
export const useInputPress = ({
  itemResult,
  saveMeasurement,
  unitName,
  openNumberPad,
}: Pick<
  MeasurementControlProps,
  "itemResult" | "saveMeasurement" | "unitName" | "openNumberPad"
>): InputPress => {
  const dispatch = useDispatch();
  const { ifAuthedPersonDo } = useAuth();
  const { showPortal } = usePromisePortal();

  const recordSensorReading = () => {
    const answer = getSensorAnswer(itemResult);
    if (!answer) return showPortal(SensorUnavailableModal);
    saveMeasurement(answer.resultDouble, { peripheral: answer.peripheral });
    logLists(TEMPERATURE_MEASUREMENT_SOURCE, {
      type: temperatureMeasurementSources.SENSOR,
      unit: unitName,
      source: "RECORD",
    });
  };
  return {
    [MEASUREMENT_CONTROL.MANUAL]: () => openNumberPad && ifAuthedPersonDo(openNumberPad, itemResult.id),
    [MEASUREMENT_CONTROL.PROBE]: () => ifAuthedPersonDo(() => dispatch(updateItemUuid(itemResult.id))),
    [MEASUREMENT_CONTROL.SENSOR]: () => ifAuthedPersonDo(recordSensorReading),
  };
};
