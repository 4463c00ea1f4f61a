/** The rights to sensors, one field for each bit of the number that a role stores. */
export interface SensorsPermissions {
  readonly view: boolean;
  readonly addOrReplaceDevices: boolean;
  readonly renameDevices: boolean;
  readonly turnOffAlerts: boolean;
  readonly editAlerts: boolean;
  readonly editMaps: boolean;
}

/** A role as a signed-in person holds it. `id` is a global id; `employeeTimeout` is in minutes. */
export interface PersonRole {
  readonly id: string;
  readonly name?: string | null;
  readonly employeeTimeout?: number | null;
  readonly isDeviceAdmin?: boolean | null;
  readonly isLocationAdmin?: boolean | null;
  readonly isLogbookAdmin?: boolean | null;
  readonly isSchedulingAdmin?: boolean | null;
  readonly isSensorAdmin?: boolean | null;
  readonly useForScheduling?: boolean | null;
  readonly sensorsPermissions?:
    | { readonly [Right in keyof SensorsPermissions]: boolean | null | undefined }
    | null;
}

/** The record of a signed-in person. `id` is a global id. */
export interface Person {
  readonly id: string;
  readonly firstName?: string | null;
  readonly lastName?: string | null;
  readonly profilePic?: {
    readonly fileURI?: string | null;
    readonly thumbnail?: { readonly fileURI?: string | null } | null;
  } | null;
  readonly language?: string | null;
  readonly preferredLanguage?: string | null;
  readonly lastLoginTimestamp?: number | null;
  readonly isCompanyAdmin?: boolean | null;
  readonly isContentGroupAdmin?: boolean | null;
  readonly roles?: readonly PersonRole[] | null;
}
