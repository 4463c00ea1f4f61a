/*
 * Connects the measurement control to its item: finds the allowed sources, keeps the chosen one
 * and decides what a press does. The value box and the Record button run the same handler, the one
 * `useInputPress` gives for the chosen source, while plus and minus save a new value directly. The
 * chosen source is local state that starts with the last recorded one and follows it when the item
 * gets a new timestamp.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { useAuth } from "../../../auth/components/AuthProvider";
import { Button, usePromisePortal } from "../../../components";
import { logLists } from "../../../core/logging";
import { addWhole } from "../../../core/numbers/decimals";
import { getOpenAlerts } from "../../../core/sensorAlerts";
import { t } from "../../../core/translator";
import {
  TEMPERATURE_MEASUREMENT_SOURCE,
  TEMPERATURE_MEASUREMENT_SOURCE_OVERRIDE,
} from "../../../listEngine/logEvents";
import {
  getAllowedMeasurementControl,
  getLastSensorTemperatureReading,
  getMeasurementControlTypeByLastRecorded,
  getUnitDisplayName,
  isMeasuredOnly,
  isSensorReadingValid,
  MEASUREMENT_CONTROL,
  type MeasurementSource,
  temperatureMeasurementSources,
} from "../../../listEngine/measurement";
import { MeasurementControl } from "./MeasurementControl";
import { getMeasurementControlOptions, measurementControlConfig } from "./measurementControlOptions";
import { PlusMinusButtons } from "./PlusMinusButtons";
import { SelectMeasurementDevice } from "./SelectMeasurementDevice";
import type { MeasurementControlProps } from "./types";
import { useInputPress } from "./useInputPress";

const { MANUAL, SENSOR } = MEASUREMENT_CONTROL;

/** The control with which people choose a source first, and then take the value. */
export const MeasurementControlContainer = (props: MeasurementControlProps) => {
  const { itemResult, promptText, measurement, unitName, index, disabled, isSaving, showItemMenu } = props;
  const { ifAuthedPersonDo } = useAuth();
  const { showPortal } = usePromisePortal();
  const inputPress = useInputPress(props);
  const allowed = getAllowedMeasurementControl(itemResult);
  const [selectedControl, handleMeasurementControlChange] = useSelectedControl(props, allowed[0]);
  const hasReading = isSensorReadingValid(getLastSensorTemperatureReading(itemResult));
  // A missing reading matters only while the sensor is the source. Even then Record is blocked
  // just for an empty value; with a value present it can still be pressed.
  const isSensorInputDisabled = selectedControl === SENSOR && !hasReading;

  // Choosing the sensor only selects it. Another source starts its input at once and leaves the
  // selection alone, which then changes when the item comes back with a new timestamp and
  // `useSelectedControl` follows it.
  const onMeasurementControlChange = (source: MeasurementSource) =>
    source === SENSOR ? handleMeasurementControlChange(source) : inputPress[source]();
  const selectMeasurementDevice = () =>
    showPortal(SelectMeasurementDevice, {
      onMeasurementControlChange,
      selectedControl,
      data: getMeasurementControlOptions()
        .filter(({ key }) => allowed.includes(key))
        .map((option) => ({ ...option, icon: measurementControlConfig[option.key].icon })),
    });
  // `measurement` is text and `Number("")` is 0, so the first press on an empty value counts from
  // 0. The result is saved without a dialog.
  const changeByDelta = (delta: 1 | -1) => {
    props.saveMeasurement(addWhole(Number(measurement), delta));
    logLists(TEMPERATURE_MEASUREMENT_SOURCE, {
      type: temperatureMeasurementSources.MEASUREMENT,
      probeRequirement: itemResult.itemTemplate?.requireProbe,
      unit: itemResult.itemTemplate?.unit,
    });
  };

  // `onInputPress` checks `disabled` itself, because the value box reports presses even when it
  // looks disabled. Plus and minus appear only for the manual source, and not for an item that
  // must be measured; otherwise the Record button takes their place.
  return (
    <MeasurementControl
      itemResult={itemResult}
      promptText={promptText}
      measurement={measurement}
      unitName={getUnitDisplayName(unitName)}
      selectedControl={selectedControl}
      disabled={disabled}
      isSaving={isSaving}
      disableInputChange={disabled || allowed.length < 2}
      sensorInputDisabled={isSensorInputDisabled}
      scenarioEvents={getOpenAlerts(itemResult.itemTemplate?.sensorZone?.device?.scenarioEvents)}
      onInputPress={() => !disabled && inputPress[selectedControl]()}
      onPressMeasurementDeviceSelect={() => ifAuthedPersonDo(selectMeasurementDevice)}
      recordButton={
        selectedControl === MANUAL && !isMeasuredOnly(itemResult) ? (
          <PlusMinusButtons
            index={index}
            disabled={disabled}
            onDecrement={() => ifAuthedPersonDo(changeByDelta, -1)}
            onIncrement={() => ifAuthedPersonDo(changeByDelta, 1)}
          />
        ) : (
          <Button
            asLink
            disabled={disabled || (isSensorInputDisabled && measurement === "")}
            onPress={inputPress[selectedControl]}
            onLongPress={selectedControl === SENSOR ? showItemMenu : undefined}
            style={{ minWidth: 80 }}
          >
            {t("Record")}
          </Button>
        )
      }
    />
  );
};

/** The chosen source. A new value brings its own, wherever it was recorded. */
const useSelectedControl = (
  { itemResult }: Pick<MeasurementControlProps, "itemResult">,
  firstSource: MeasurementSource | undefined,
) => {
  // `useState` keeps the value of the first render, so the log compares with the source offered
  // first even if the allowed ones change later.
  const [defaultMeasurement] = useState(firstSource);
  const recorded = getMeasurementControlTypeByLastRecorded(itemResult);
  const [selected, setSelected] = useState(recorded);

  const select = (selectedMeasurement: MeasurementSource) => {
    if (selectedMeasurement === selected) return;
    // Going back to the default isn't logged. A source that comes in with a recorded value is
    // logged like one chosen by hand, since both pass through here.
    if (selectedMeasurement !== defaultMeasurement)
      logLists(TEMPERATURE_MEASUREMENT_SOURCE_OVERRIDE, { defaultMeasurement, selectedMeasurement });
    setSelected(selectedMeasurement);
  };
  // Sees `recorded` and `selected` of the latest render, so the effect can depend on the timestamp
  // alone.
  const follow = useEffectEvent(() => select(recorded));
  const { updateTimestamp } = itemResult;
  // The timestamp dealt with last. It starts with the current one, so mounting changes nothing,
  // and a source chosen by hand stays until the item is updated.
  const followed = useRef(updateTimestamp);
  useEffect(() => {
    if (followed.current === updateTimestamp) return;
    followed.current = updateTimestamp;
    // For example, the sensor is selected here and a value taken by probe arrives from elsewhere:
    // the selection moves to the probe.
    follow();
  }, [updateTimestamp]);
  return [selected, select] as const;
};
