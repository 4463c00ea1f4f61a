import type { TemperatureScale } from "../../constants";

interface Props {
  readonly sensorDeviceId: string;
  readonly temperatureScale: TemperatureScale;
  /** Its name is being changed. */
  readonly isEditing: boolean;
  readonly stopEditing: () => void;
}

export const SensorDetailsPage = (_props: Props) => null;
