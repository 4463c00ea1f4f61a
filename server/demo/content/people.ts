/**
 * Defines the roles with their rights and the people who hold them. The keys of `roles` are the
 * source of `RoleName`, which in turn checks the managers, the people and the folders limited to
 * some roles. The two roles without management duties leave out the access fields, so a reader
 * must expect undefined there.
 */
const ALL_SENSOR_RIGHTS = 63;
const VIEW_SENSORS = 1;

/** `employeeTimeout` is in minutes. */
export const roles = {
  "General manager": {
    color: "1E6FD9",
    adminAccess: 1,
    logbookAccess: 1,
    deviceAdmin: 1,
    schedulingAccess: 1,
    sensorAdmin: 1,
    sensorsPermissions: ALL_SENSOR_RIGHTS,
    employeeTimeout: 60,
  },
  Chef: {
    color: "C2410C",
    adminAccess: 0,
    logbookAccess: 1,
    deviceAdmin: 0,
    schedulingAccess: 1,
    sensorAdmin: 1,
    sensorsPermissions: ALL_SENSOR_RIGHTS,
    employeeTimeout: 30,
  },
  Kitchen: { color: "15803D", sensorsPermissions: VIEW_SENSORS, employeeTimeout: 15 },
  "Front of house": { color: "7E22CE", sensorsPermissions: 0, employeeTimeout: 15 },
} as const;

/**
 * A role added to `roles` is allowed here at once, and one removed there turns its remaining uses
 * into compile errors.
 */
export type RoleName = keyof typeof roles;

/** May change lists and work orders, not only complete them. */
export const managers: readonly RoleName[] = ["General manager", "Chef"];

interface DemoPerson {
  readonly name: string;
  /**
   * A string, so that a PIN with leading zeros would keep them. No two people here share one.
   */
  readonly pin: string;
  /**
   * May hold several roles.
   */
  readonly roles: readonly RoleName[];
  /** By location, where they have others. */
  readonly rolesElsewhere?: Readonly<Record<string, readonly RoleName[]>>;
  /** English if left out. Null for somebody who was never asked. */
  readonly language?: string | null;
  /**
   * Either true or absent; false doesn't type-check.
   */
  readonly isCompanyAdmin?: true;
  /** Works for the maker of the application. */
  readonly organisation?: string;
}

export const people: readonly DemoPerson[] = [
  { name: "Maria Alvarez", pin: "1111", roles: ["General manager"], isCompanyAdmin: true },
  { name: "Daniel Okafor", pin: "2222", roles: ["Chef"] },
  { name: "Priya Raman", pin: "3333", roles: ["Kitchen"] },
  {
    name: "Tom Becker",
    pin: "4444",
    roles: ["Kitchen"],
    rolesElsewhere: { "Old Mill Kitchen": ["General manager", "Kitchen"] },
  },
  { name: "Lucía Herrera", pin: "5555", roles: ["Kitchen"], language: "es" },
  { name: "Hannah Lindqvist", pin: "6666", roles: ["Front of house"] },
  { name: "Marcus Bell", pin: "7777", roles: ["Front of house", "Kitchen"] },
  { name: "Aiko Tanaka", pin: "8888", roles: ["Front of house"], language: null },
  { name: "Robin Keller", pin: "9999", roles: ["General manager"], organisation: "Kevra" },
];
