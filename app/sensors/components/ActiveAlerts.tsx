import type { TemperatureScale } from "../constants";

interface Props {
  readonly scenarioEvents: readonly object[];
  readonly isGateway?: boolean;
  readonly simulation?: string | null;
  readonly temperatureScale?: TemperatureScale;
  readonly onSeeHistory?: () => void;
}

export const ActiveAlerts = (_props: Props) => null;
