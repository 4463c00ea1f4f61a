/*
 * Connects the compact control with the item's data. The source of the last recorded value selects
 * the icon and also what a press on the value does, so a value from the probe leads back to the
 * probe.
 */
import {
  getAllowedMeasurementControl,
  getMeasurementControlTypeByLastRecorded,
  getUnitDisplayName,
  MEASUREMENT_CONTROL,
} from "../../../../listEngine/measurement";
import type { MeasurementControlProps } from "../types";
import { getSensorAnswer, useInputPress } from "../useInputPress";
import { MeasurementControlComponent } from "./MeasurementControlComponent";

export const MeasurementControlContainer = (props: MeasurementControlProps) => {
  const { itemResult, promptText, measurement, unitName, disabled, isSaving } = props;
  const inputPress = useInputPress(props);
  const selectedInput = getMeasurementControlTypeByLastRecorded(itemResult);
  // Worked out once for each render, so that the disabled sensor button and the caption agree.
  // Null disables the sensor alone, and the other sources depend only on `disabled`.
  const sensorAnswer = getSensorAnswer(itemResult);
  return (
    <MeasurementControlComponent
      itemResult={itemResult}
      promptText={promptText}
      measurement={measurement}
      measurementOptions={getAllowedMeasurementControl(itemResult)}
      onPress={(source) => inputPress[source]}
      onInputPress={inputPress[selectedInput]}
      selectedInput={selectedInput}
      unitName={unitName}
      isDisabled={(source) => disabled || (source === MEASUREMENT_CONTROL.SENSOR && !sensorAnswer)}
      isSaving={isSaving}
      getLastSensorReading={() =>
        sensorAnswer ? `${sensorAnswer.resultDouble}${getUnitDisplayName(unitName)}` : undefined
      }
    />
  );
};
