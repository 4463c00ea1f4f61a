import { GraphQLError } from "graphql";
import type { PersonRights } from "../../../app/state/auth/permissions";
import type { ServerContext } from "../context";
import { hasRight } from "../rights";

/** Sensors, gateways and lights are set up by whoever may, or is an administrator of sensors. */
export const mayAddDevices = ({ isSensorAdmin, sensorsPermissions }: PersonRights): boolean =>
  isSensorAdmin || Boolean(sensorsPermissions.addOrReplaceDevices);

/** In the words by which screens know why. */
export function requireDeviceRight(context: ServerContext): void {
  if (!hasRight(context, mayAddDevices))
    throw new GraphQLError("You have no permission: you must belong to the location");
}

/** However it was written: with the zeros that fill it up, or in capitals. */
export const plainNumber = (hardwareId: string): string => hardwareId.trim().toLowerCase().replace(/^0+/, "");

/** The invented numbers by which hardware is known before anybody has set it up. */
const SENSORS = "a84041";
const LIGHTS = "a84042";
const OF_ANOTHER_COMPANY = "ff";

const isMade = (prefix: string, hardwareId: string) =>
  new RegExp(`^${prefix}[\\da-f]{10}$`).test(plainNumber(hardwareId));

export const isSensor = (hardwareId: string): boolean => isMade(SENSORS, hardwareId);
export const isLight = (hardwareId: string): boolean => isMade(LIGHTS, hardwareId);
export const isSoldToOthers = (hardwareId: string): boolean =>
  plainNumber(hardwareId).startsWith(OF_ANOTHER_COMPANY, SENSORS.length);
