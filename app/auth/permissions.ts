import type { Person } from "./person";

export const EDIT_PERSON = "EDIT_PERSON";
export const MODIFY_LOCATION = "MODIFY_LOCATION";

interface Permission {
  readonly name: string;
  readonly description: string;
  readonly isGranted: (person: Partial<Person>) => boolean;
}

export const USER_PERMISSIONS: readonly Permission[] = [
  {
    name: EDIT_PERSON,
    description: "User can edit any persons",
    isGranted: ({ isCompanyAdmin, isContentGroupAdmin, roles }) =>
      Boolean(isCompanyAdmin || isContentGroupAdmin || roles?.some((role) => role.isLocationAdmin)),
  },
  {
    name: MODIFY_LOCATION,
    description: "User can add modify locations that the device is connected to",
    isGranted: ({ roles }) => Boolean(roles?.some((role) => role.isDeviceAdmin)),
  },
];

export const getUserPermissions = (person: Partial<Person>): readonly string[] =>
  USER_PERMISSIONS.filter(({ isGranted }) => isGranted(person)).map(({ name }) => name);

export const checkHasPermission = (permissions: readonly string[], name: string): boolean =>
  permissions.includes(name);

/** A role's rights to sensors are stored as the sum of these. */
export const SensorsPermissionBit = {
  VIEW: 1,
  ADD_OR_REPLACE_DEVICES: 2,
  RENAME_DEVICES: 4,
  TURN_OFF_ALERTS: 8,
  EDIT_ALERTS: 16,
  EDIT_MAPS: 32,
} as const;

export const SensorsPermission = {
  VIEW: "view",
  ADD_OR_REPLACE_DEVICES: "addOrReplaceDevices",
  RENAME_DEVICES: "renameDevices",
  TURN_OFF_ALERTS: "turnOffAlerts",
  EDIT_ALERTS: "editAlerts",
  EDIT_MAPS: "editMaps",
} as const;
export type SensorsPermission = (typeof SensorsPermission)[keyof typeof SensorsPermission];
