/*
 * Decides what a press on each measurement source does and turns the sensor's newest reading into
 * a value that can be saved. Every press passes through the sign-in first. The sensor's answer is
 * then saved, the probe is started through the store, and manual input opens the number pad or
 * falls back to measuring. The controls also use the sensor's answer on its own, to show whether
 * the sensor can be used.
 */
import { useDispatch, useStore } from "react-redux";
import { useAuth } from "../../../auth/components/AuthProvider";
import { usePromisePortal } from "../../../components";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { getId } from "../../../core/globalId";
import { logLists } from "../../../core/logging";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { TEMPERATURE_MEASUREMENT_SOURCE } from "../../../listEngine/logEvents";
import {
  getAllowedMeasurementControl,
  getAttachedSensorDevice,
  getConvertedSensorTemperature,
  getLastSensorTemperatureReading,
  isMeasuredOnly,
  isSensorReadingValid,
  MEASUREMENT_CONTROL,
  temperatureMeasurementSources,
} from "../../../listEngine/measurement";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import { updateItemUuid } from "../../state/lists";
import { SensorUnavailableModal } from "./SensorUnavailableModal";
import type { InputPress, MeasurementControlProps, MeasurementItem } from "./types";

/** The answer that the sensor's newest reading gives, with the sensor. Null when that reading is missing or too old. */
export function getSensorAnswer(itemResult: MeasurementItem) {
  const reading = getLastSensorTemperatureReading(itemResult);
  if (!isSensorReadingValid(reading)) return null;
  const device = getAttachedSensorDevice(itemResult);
  // The value is converted to the item's unit, so a reading of 50 °C gives 122 for an item in
  // Fahrenheit.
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
  // The store itself, since a value selected at render could still belong to whoever was signed in
  // before the press.
  const store = useStore<State>();
  const { ifAuthedPersonDo } = useAuth();
  const { showPortal } = usePromisePortal();

  const recordSensorReading = () => {
    // Asked again at the press, as the reading may have grown too old since the control was drawn.
    // Without an answer, nothing is saved or logged.
    const answer = getSensorAnswer(itemResult);
    if (!answer) return showPortal(SensorUnavailableModal);
    saveMeasurement(answer.resultDouble, { peripheral: answer.peripheral });
    logLists(TEMPERATURE_MEASUREMENT_SOURCE, {
      type: temperatureMeasurementSources.SENSOR,
      unit: unitName,
      source: "RECORD",
    });
  };
  const measureWithProbe = () => dispatch(updateItemUuid(itemResult.id));
  // Items that are not limited to measuring open the pad for everybody, the others only for a
  // device administrator.
  const enterByHand = () => {
    // Asked after the sign-in, since the right is that person's.
    if (!isMeasuredOnly(itemResult) || selectIsDeviceAdmin(store.getState()))
      return openNumberPad?.(itemResult.id);
    // An administrator has typed the value. Others replace it by one that they measure.
    const allowed = getAllowedMeasurementControl(itemResult);
    // The probe goes before the sensor where both are allowed. These run directly, since the
    // sign-in is already done.
    if (allowed.includes(MEASUREMENT_CONTROL.PROBE)) measureWithProbe();
    else if (allowed.includes(MEASUREMENT_CONTROL.SENSOR)) recordSensorReading();
    else SnackbarManager.show(t("Manual entry is not allowed for this item."));
  };
  return {
    [MEASUREMENT_CONTROL.MANUAL]: () => ifAuthedPersonDo(enterByHand),
    [MEASUREMENT_CONTROL.PROBE]: () => ifAuthedPersonDo(measureWithProbe),
    [MEASUREMENT_CONTROL.SENSOR]: () => ifAuthedPersonDo(recordSensorReading),
  };
};
