import { getConnectionNodes, type Query } from "../../../graphql/client";
import type { TemperatureScale } from "../../constants";
import type { Data, Gateway, Light, Sensor } from "./records";

/** All devices of the location. */
export interface Devices {
  readonly sensors: readonly Sensor[];
  readonly gateways: readonly Gateway[];
  readonly lights: readonly Light[];
}

/** Everything that the views of the dashboard show. */
export interface ShownDevices extends Devices {
  readonly temperatureScale: TemperatureScale;
  readonly timezone: string | null;
}

/**
 * Null if the server didn't say which sensors and gateways there are, or what alerts they have: a device without alerts
 * would look well.
 */
export const readDevices = ({ data, error }: Pick<Query<Data>, "data" | "error">): Devices | null => {
  if (!data?.sensorDevices || !data.sensorHubs) return null;
  const { sensorDevices, sensorHubs } = data;
  if (error && [...sensorDevices, ...sensorHubs].some(({ scenarioEvents }) => !scenarioEvents)) return null;
  return {
    sensors: sensorDevices.filter(({ isActive }) => isActive),
    gateways: sensorHubs.filter(({ isActive }) => isActive),
    lights: getConnectionNodes(data.allVisualAlertDevices),
  };
};

export const isNothingSetUp = ({ sensors, gateways, lights }: Devices): boolean =>
  sensors.length + gateways.length + lights.length === 0;

export const hasConnectedGateway = ({ gateways }: Pick<Devices, "gateways">): boolean =>
  gateways.some(({ authTimestamp }) => authTimestamp != null);
