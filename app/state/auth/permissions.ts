/*
 * Derives what a person may do from their own flags and those of their roles. `getUserPermissions`
 * gives names that `checkHasPermission` can look up, and `getPersonRights` gives an object of
 * booleans. One role with a flag is enough, whatever the others say. Both take partial persons,
 * where missing flags or roles count as not granted.
 */
import type { Person, PersonRole, SensorsPermissions } from "./person";

export const EDIT_PERSON = "EDIT_PERSON";
export const MODIFY_LOCATION = "MODIFY_LOCATION";

interface Permission {
  readonly name: string;
  readonly description: string;
  readonly isGranted: (person: Partial<Person>) => boolean;
}

/**
 * Tested in this order, which is also the order of the names returned.
 */
const USER_PERMISSIONS: readonly Permission[] = [
  {
    name: EDIT_PERSON,
    description: "User can edit any persons",
    isGranted: ({ isCompanyAdmin, isContentGroupAdmin, roles }) =>
      Boolean(isCompanyAdmin || isContentGroupAdmin || roles?.some((role) => role.isLocationAdmin)),
  },
  {
    name: MODIFY_LOCATION,
    description: "User can add modify locations that the device is connected to",
    // Only roles count here: a company admin without a device-admin role doesn't get this
    // permission.
    isGranted: ({ roles }) => Boolean(roles?.some((role) => role.isDeviceAdmin)),
  },
];

export const getUserPermissions = (person: Partial<Person>): readonly string[] =>
  USER_PERMISSIONS.filter(({ isGranted }) => isGranted(person)).map(({ name }) => name);

export const checkHasPermission = (permissions: readonly string[], name: string): boolean =>
  permissions.includes(name);

/** A role's rights to sensors are stored as the sum of these. */
export enum SensorsPermissionBit {
  /**
   * For example, viewing, adding or replacing devices and editing alerts together are stored as 1
   * + 2 + 16 = 19.
   */
  VIEW = 1,
  ADD_OR_REPLACE_DEVICES = 2,
  RENAME_DEVICES = 4,
  TURN_OFF_ALERTS = 8,
  EDIT_ALERTS = 16,
  EDIT_MAPS = 32,
}

/**
 * These texts are the keys under which a role holds its rights to sensors; `canDo` looks them up.
 */
export const SensorsPermission = {
  VIEW: "view",
  ADD_OR_REPLACE_DEVICES: "addOrReplaceDevices",
  RENAME_DEVICES: "renameDevices",
  TURN_OFF_ALERTS: "turnOffAlerts",
  EDIT_ALERTS: "editAlerts",
  EDIT_MAPS: "editMaps",
} as const;
export type SensorsPermission = (typeof SensorsPermission)[keyof typeof SensorsPermission];

/** The rights from a person's own flags and all of their roles. */
export interface PersonRights {
  readonly isCompanyAdmin: boolean;
  readonly isContentGroupAdmin: boolean;
  readonly isDeviceAdmin: boolean;
  readonly isLocationAdmin: boolean;
  readonly isLogbookAdmin: boolean;
  /** Also true for administrators of the company, the content group and the location. */
  readonly isLocationAdminAndUp: boolean;
  readonly isSchedulingAdminAndUp: boolean;
  readonly isSensorAdmin: boolean;
  /**
   * Taken from the roles' own entries, not from the admin flags: a location admin whose roles have
   * none gets `isSensorAdmin` true but `view` false.
   */
  readonly sensorsPermissions: SensorsPermissions;
}

export const getPersonRights = (person: Partial<Person>): PersonRights => {
  const roles = person.roles ?? [];
  const has = (flag: keyof PersonRole) => roles.some((role) => role[flag]);
  // A role without `sensorsPermissions` grants nothing instead of failing.
  const canDo = (name: SensorsPermission) => roles.some((role) => role.sensorsPermissions?.[name]);
  const isCompanyAdmin = Boolean(person.isCompanyAdmin);
  const isContentGroupAdmin = Boolean(person.isContentGroupAdmin);
  const isLocationAdminAndUp = isCompanyAdmin || isContentGroupAdmin || has("isLocationAdmin");
  return {
    isCompanyAdmin,
    isContentGroupAdmin,
    isDeviceAdmin: has("isDeviceAdmin"),
    isLocationAdmin: has("isLocationAdmin"),
    isLogbookAdmin: has("isLogbookAdmin"),
    isLocationAdminAndUp,
    isSchedulingAdminAndUp: isLocationAdminAndUp || has("isSchedulingAdmin"),
    isSensorAdmin: isLocationAdminAndUp || has("isDeviceAdmin") || has("isSensorAdmin"),
    sensorsPermissions: {
      view: canDo("view"),
      addOrReplaceDevices: canDo("addOrReplaceDevices"),
      renameDevices: canDo("renameDevices"),
      turnOffAlerts: canDo("turnOffAlerts"),
      editAlerts: canDo("editAlerts"),
      editMaps: canDo("editMaps"),
    },
  };
};
