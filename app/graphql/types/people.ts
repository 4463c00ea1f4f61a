import { isGoneSql } from "../../listEngine/isGoneSql";
import { SensorsPermissionBit } from "../../state/auth/permissions";
import {
  children,
  column,
  common,
  expression,
  flag,
  linked,
  onServer,
  reference,
  related,
  type TypeMapping,
} from "../execution/mapping";
import { raw, type Sql, sql } from "../execution/sql";
import type { Arguments } from "../schema/inputs";
import { enums } from "./enums";

const isActive = (row: Sql) => sql`${row}.active = 1`;
const hasBit = (name: string, bit: number) => column(name, (bits) => (Number(bits) & bit) !== 0);

const notifies = (method: keyof typeof enums.NotificationMethodEnum) =>
  hasBit("notificationMethods", enums.NotificationMethodEnum[method]);

/**
 * The points that the person has earned, without those of deleted lists. It starts at the few items that are scored, since
 * answers have no index by person.
 */
const points = expression<Arguments["Person"]["points"]>(
  (person, { args: { filter } }) =>
    sql`(SELECT round(sum(score.score), 6) FROM ItemScore score
      CROSS JOIN ItemResult answer ON answer.itemTemplateId = score.itemTemplateId
        AND (answer.resultDouble = score.resultDouble OR answer.resultId = score.resultId)
      WHERE score.active = 1 AND answer.active = 1 AND answer.personId = ${person}.id
        AND answer.completionTime BETWEEN ${filter?.afterTimestamp ?? 0}
          AND ${filter?.beforeTimestamp ?? Number.MAX_SAFE_INTEGER}
        AND NOT EXISTS (SELECT 1 FROM ListInstance list
          WHERE list.id = answer.listInstanceId AND ${raw(isGoneSql("list"))}))`,
);

const schedulingLocations = related<Arguments["Person"]["schedulingLocations"]>(
  (person, location, { args: { filter } }) =>
    sql`${location}.id IN (SELECT member.locationId FROM Person_Has_Group member
      JOIN "Group" role ON role.id = member.groupId
      WHERE member.personId = ${person}.id AND member.active = 1 AND role.active = 1
        AND (role.schedulingAccess = 1 OR ${filter?.schedulingAdminOnly ? 0 : 1}))`,
  { order: { name: "ASC" } },
);

/** A punch whose time can't be read counts as missed, so that the person can clock in again. */
export const isPunchOf = (person: Sql, punch: Sql): Sql =>
  sql`${punch}.personId = ${person}.id AND ${punch}.active = 1
    AND typeof(${punch}.clockIn) NOT IN ('text', 'null')`;

const sensorRight = (name: keyof typeof SensorsPermissionBit) =>
  hasBit("sensorsPermissions", SensorsPermissionBit[name]);

export const peopleTypes = {
  Company: { table: "Company", fields: common },
  ContentGroup: { table: "ContentGroup", fields: { ...common, company: reference("companyId") } },
  Location: {
    table: "Location",
    fields: {
      ...common,
      company: reference("companyId"),
      contentGroup: reference("contentGroupId"),
      isActive: flag("active"),
      isTaxable: column("taxable"),
      shouldAutoGenerateLists: column("autoGenerateLists"),
      employees: linked("Person_Has_Group", "locationId", "personId", "1", {
        order: { firstName: "ASC" },
        where: isActive,
      }),
    },
  },
  Device: {
    table: "Device",
    fields: {
      ...common,
      location: reference("locationId"),
      company: reference("companyId"),
      isTimeClockEnabled: expression(() => sql`NULL`),
      secondsBeforeDueTaskAlertTime: column("tasksDueAlertWindow"),
      printers: linked("DeviceHasPrinter", "deviceId", "printerId", "link.active = 1", {
        order: { isDefault: "DESC" },
      }),
    },
  },
  Person: {
    table: "Person",
    fields: {
      ...common,
      lastLoginTimestamp: column("lastLogin"),
      isCompanyAdmin: flag("adminAccess"),
      isContentGroupAdmin: expression((person) => sql`${person}.personHasContentGroupId IS NOT NULL`),
      protected: flag("protected"),
      profilePic: reference("photoId"),
      favoriteFiles: linked("Person_Has_File", "personId", "fileId", "link.active = 1", { where: isActive }),
      points,
      roles: linked("Person_Has_Group", "personId", "groupId", "link.active = 1", {
        order: { name: "ASC" },
        where: isActive,
      }),
      emails: children("personId", { order: { primary: "DESC" }, where: isActive }),
      phoneNumbers: children("personId", { order: { primary: "DESC" }, where: isActive }),
      schedulingEmail: notifies("EMAIL"),
      schedulingSMS: notifies("SMS"),
      schedulingPush: notifies("PUSH"),
      schedulingLocations,
      // An open one goes first: others may lie ahead, from a tablet whose clock was wrong.
      latestClockPunch: related(isPunchOf, {
        order: (_, punch) =>
          sql`${punch}.clockOut IS NOT NULL, ${punch}.clockIn DESC, ${punch}.createTime DESC`,
      }),
    },
  },
  Email: {
    table: "Email",
    fields: { ...common, person: reference("personId"), isPrimary: column("primary") },
  },
  Phone: {
    table: "Phone",
    fields: {
      ...common,
      isPrimary: column("primary"),
      carrier: reference("mobileCarrierId"),
    },
  },
  MobileCarrier: { table: "MobileCarrier", fields: common },
  Peripheral: { table: "Peripheral", fields: {} },
  Role: {
    table: "Group",
    fields: {
      ...common,
      isLocationAdmin: flag("adminAccess"),
      isLogbookAdmin: flag("logbookAccess"),
      isDeviceAdmin: flag("deviceAdmin"),
      isSchedulingAdmin: flag("schedulingAccess"),
      isSensorAdmin: flag("sensorAdmin"),
      people: linked("Person_Has_Group", "groupId", "personId", "1", { order: { firstName: "ASC" } }),
      sensorsPermissions: related((role, permissions) => sql`${permissions}.id = ${role}.id`),
      useForScheduling: expression(
        (role) =>
          sql`EXISTS (SELECT 1 FROM GroupLocationSettings WHERE groupId = ${role}.id AND useForScheduling = 1)`,
      ),
      location: onServer,
      contentGroup: onServer,
    },
  },
  SensorsPermissions: {
    table: "Group",
    fields: {
      view: sensorRight("VIEW"),
      addOrReplaceDevices: sensorRight("ADD_OR_REPLACE_DEVICES"),
      renameDevices: sensorRight("RENAME_DEVICES"),
      turnOffAlerts: sensorRight("TURN_OFF_ALERTS"),
      editAlerts: sensorRight("EDIT_ALERTS"),
      editMaps: sensorRight("EDIT_MAPS"),
    },
  },
  Settings: {
    table: "CompanyGlobalSettings",
    fields: {
      shouldAllowManualPunches: column("allowManualPunches"),
      shouldBlockEarlyPunches: column("blockEarlyPunches"),
      company: reference("companyId"),
      contentGroup: reference("contentGroupId"),
      location: reference("locationId"),
      schedulingNote: onServer,
      allowPreferred: onServer,
      maxScheduleHours: onServer,
    },
  },
} satisfies Record<string, TypeMapping>;
