import { GraphQLError } from "graphql";
import type { PersonRights } from "../../../app/state/auth/permissions";
import type { ServerContext } from "../context";
import { hasRight } from "../rights";

/** Besides people with the right to add devices, also administrators of sensors. */
export const mayAddDevices = ({ isSensorAdmin, sensorsPermissions }: PersonRights): boolean =>
  isSensorAdmin || Boolean(sensorsPermissions.addOrReplaceDevices);

/** Screens recognise the reason by the words of this error. */
export function requireDeviceRight(context: ServerContext): void {
  if (!hasRight(context, mayAddDevices))
    throw new GraphQLError("You have no permission: you must belong to the location");
}

/** The number in one form, however it was written: without the zeros that fill it up, in small letters. */
export const plainNumber = (hardwareId: string): string => hardwareId.trim().toLowerCase().replace(/^0+/, "");

/** Hardware of the demo is known by the beginning of its invented number. */
const SENSORS = "a84041";
const LIGHTS = "a84042";
const OF_ANOTHER_COMPANY = "ff";

const isMade = (prefix: string, hardwareId: string) =>
  new RegExp(`^${prefix}[\\da-f]{10}$`).test(plainNumber(hardwareId));

export const isSensor = (hardwareId: string): boolean => isMade(SENSORS, hardwareId);
export const isLight = (hardwareId: string): boolean => isMade(LIGHTS, hardwareId);
export const isSoldToOthers = (hardwareId: string): boolean =>
  plainNumber(hardwareId).startsWith(OF_ANOTHER_COMPANY, SENSORS.length);
