import { getConnectionNodes, type Query } from "../../../graphql/client";
import type { TemperatureScale } from "../../constants";
import type { Data, Gateway, Light, Sensor } from "./records";

/** What the location has. */
export interface Devices {
  readonly sensors: readonly Sensor[];
  readonly gateways: readonly Gateway[];
  readonly lights: readonly Light[];
  readonly timezone: string | null | undefined;
}

/** Everything that a view of the dashboard draws. */
export interface ShownDevices extends Devices {
  readonly temperatureScale: TemperatureScale;
}

/**
 * Null where the server could not say which sensors and gateways there are, or what is wrong with them: one without alerts
 * looks well.
 */
export const readDevices = ({ data, error }: Pick<Query<Data>, "data" | "error">): Devices | null => {
  if (!data?.sensorDevices || !data.sensorHubs) return null;
  const { sensorDevices, sensorHubs } = data;
  if (error && [...sensorDevices, ...sensorHubs].some(({ scenarioEvents }) => !scenarioEvents)) return null;
  return {
    sensors: sensorDevices.filter(({ isActive }) => isActive),
    gateways: sensorHubs.filter(({ isActive }) => isActive),
    lights: getConnectionNodes(data.allVisualAlertDevices),
    timezone: data.settings?.timezone,
  };
};

export const isNothingSetUp = ({ sensors, gateways, lights }: Devices): boolean =>
  sensors.length + gateways.length + lights.length === 0;

export const hasConnectedGateway = ({ gateways }: Pick<Devices, "gateways">): boolean =>
  gateways.some(({ authTimestamp }) => authTimestamp != null);
