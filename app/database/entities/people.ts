/*
 * Declares people and what hangs on them: email addresses, phones, roles, favourite files and
 * notes. Those rows lead back to their person through an indexed `personId`. `PersonHasGroup`
 * joins people and roles many to many, and `GroupLocationSettings` adds values for a role at one
 * location; it is the one table here that only syncs down.
 */
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, real, text } from "./declare";

/**
 * The id, both times, `active`, `hidden` and `notificationMethods` have defaults, so a new person
 * needs only the other fields that are known. `notificationMethods` is a sum of bits: 5 means that
 * bits 1 and 4 are set, so test it with a mask and not for equality.
 */
export const Person = entity("Person", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    adminAccess: int(),
    idCode: text(),
    dirtyTime: int(),
    orgName: text(),
    orgTitle: text(),
    updateTime: int({ default: nowInSeconds }),
    timeout: int(),
    createTime: int({ default: nowInSeconds }),
    personHasContentGroupId: text(),
    firstName: text(),
    lastPromptedForPhoto: int(),
    companyId: text(),
    syncedTime: int(),
    active: int({ default: 1 }),
    lastLogin: int(),
    pin: text(),
    lastName: text(),
    photoId: text(),
    cachedTimeout: int(),
    preferredLanguage: text(),
    language: text(),
    updatedByUserId: text(),
    deactivatedByUserId: text(),
    userId: text(),
    hidden: int({ default: 0 }),
    /** A bit for each way in which the person hears about the schedule. */
    notificationMethods: int({ default: 0 }),
    protected: int(),
  },
});

/**
 * Unlike `Phone`, no column has a default, so the writer must supply the id, the times and
 * `active`. A person can have several rows, and nothing declared here limits `primary` to one of
 * them.
 */
export const Email = entity("Email", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    syncedTime: int(),
    dirtyTime: int(),
    email: text(),
    companyId: text(),
    createTime: int(),
    primary: int(),
    active: int(),
    personId: text({ index: true }),
    updateTime: int(),
  },
});

/**
 * `number` is an integer and loses what an integer can't hold: a typed 0123 becomes 123.
 * `typedNumber` keeps the typed form, but it is left out of sync in both directions, so a phone
 * that came from elsewhere has none.
 */
export const Phone = entity("Phone", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    personId: text({ index: true }),
    companyId: text(),
    number: int(),
    /** The number as somebody has typed it on this device, with its first zero or plus. */
    typedNumber: text({ syncUp: false, syncDown: false }),
    mobileCarrierId: text(),
    primary: int(),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    syncedTime: int(),
  },
});

/**
 * `name` and `displayName` are separate columns, and either can be NULL.
 */
export const MobileCarrier = entity("MobileCarrier", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    name: text(),
    syncedTime: int(),
    updateTime: int(),
    dirtyTime: int(),
    active: int(),
    emailDomain: text(),
    createTime: int(),
    displayName: text(),
  },
});

/** A role that people hold. */
export const Group = entity("Group", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    name: text(),
    color: text(),
    adminAccess: int(),
    logbookAccess: int(),
    deviceAdmin: int(),
    schedulingAccess: int(),
    sensorAdmin: int(),
    /** A bit for each right. */
    sensorsPermissions: int(),
    /** Minutes. */
    employeeTimeout: int(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/**
 * The key is the pair, so a role has at most one row for each location. `groupId` has an index of
 * its own because a key that begins with `locationId` does not help a search by role alone.
 * `target` may be a fraction.
 */
export const GroupLocationSettings = entity("GroupLocationSettings", {
  sync: "down",
  columns: {
    locationId: text({ key: true }),
    groupId: text({ key: true, index: true }),
    target: real(),
    useForScheduling: int(),
    active: int(),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
    timeOffRequestsDayLimit: int(),
  },
});

/** The roles of a person. */
export const PersonHasGroup = entity("PersonHasGroup", {
  tableName: "Person_Has_Group",
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    personId: text({ index: true }),
    groupId: text({ index: true }),
    locationId: text(),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    syncedTime: int(),
  },
});

/** A person's favourite files of the information library. */
export const PersonHasFile = entity("PersonHasFile", {
  tableName: "Person_Has_File",
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    updateTime: int({ default: nowInSeconds }),
    companyId: text(),
    locationId: text(),
    dirtyTime: int(),
    fileId: text(),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    personId: text({ index: true }),
    syncedTime: int(),
  },
});

/**
 * The indexes are given names here, where other tables pass `true`. They are two separate ones,
 * for a search by company and a search by person.
 */
export const PersonNote = entity("PersonNote", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    syncedTime: int(),
    dirtyTime: int(),
    companyId: text({ index: "PersonNote_company" }),
    note: text(),
    createTime: int(),
    name: text(),
    active: int(),
    personId: text({ index: "PersonNote_person" }),
    updateTime: int(),
  },
});
