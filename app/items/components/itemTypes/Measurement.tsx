import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useCurrent } from "../../../components/useCurrent";
import { getLastSensorTemperatureReading, isSensorReadingValid } from "../../../listEngine/measurement";
import { selectFeatureToggleEnabled } from "../../../state/featureToggles";
import { MeasurementControlContainer as CompactControl } from "../measurement/compact/MeasurementControlContainer";
import { MeasurementControlContainer as ClassicControl } from "../measurement/MeasurementControlContainer";
import type { ItemControlProps } from "./types";

graphql`
  fragment Measurement_itemResult on ItemResult {
    id
    resultDouble
    updateTimestamp
    peripheral {
      id
      type
    }
    itemResultHasItemFlags {
      id
      itemFlag {
        id
        symbol
        color
      }
    }
    itemTemplate {
      type
      text
      unit
      isRequired
      manualEntryEnabled
      probeEnabled
      requireProbe
      sensorEnabled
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
  fragment Measurement_listInstance on ListInstance {
    id
    workflowInstance {
      id
      sensorDevice {
        ...sensorDevice_device @relay(mask: false)
      }
    }
    listTemplate {
      id
      listType
    }
  }
`;

/** With this control people choose the source first, and can correct a value by plus and minus. */
const selectIsClassic = selectFeatureToggleEnabled("MOBILE_CLASSIC_MEASUREMENT_CONTROL");

const ONE_MINUTE = 60_000;

/** Answers with a value and its unit: typed, taken with a probe, or read from a sensor. */
export const Measurement = ({
  itemResult,
  itemTemplate,
  listInstance,
  commit,
  isReadOnly,
  ...rest
}: ItemControlProps) => {
  const Control = useSelector(selectIsClassic) ? ClassicControl : CompactControl;
  const { resultDouble } = itemResult;
  const item = { ...itemResult, listInstance };
  // Looks again every minute: without a network no new reading comes, and an old one must not pass for the present
  // value.
  useCurrent(() => isSensorReadingValid(getLastSensorTemperatureReading(item)), ONE_MINUTE);
  return (
    <Control
      {...rest}
      itemResult={item}
      measurement={resultDouble == null ? "" : String(resultDouble)}
      saveMeasurement={(value, extra) => commit({ resultDouble: value, ...extra })}
      unitName={itemTemplate.unit}
      disabled={isReadOnly}
    />
  );
};
