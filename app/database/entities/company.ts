/*
 * Declares the tables for a company, its settings, its locations and what belongs to them, along
 * with constants for the codes in some int columns. entity() turns each declaration into the
 * columns, key and sync flags that repositories and synchronisation read. Rows refer to one
 * another by plain text ids such as `companyId`, and no foreign key is declared, so these
 * declarations don't stop an id from naming an absent row. GeoLocation is the one table here whose
 * id and times create() fills in by itself.
 */
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, real, text } from "./declare";

/**
 * Goes both ways, so a column added here is also sent to the server unless it has `syncUp: false`.
 * The null default of `primaryColor` gives the same row from create() as no default would, because
 * valueFor() falls back to null.
 */
export const Company = entity("Company", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    name: text(),
    streetAddress: text(),
    city: text(),
    state: text(),
    zip: text(),
    phoneNumber: text(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
    primaryColor: text({ default: null }),
  },
});

/**
 * Comes from the server only: `syncUp` is false, which keeps the table out of tablesGoingUp, so a
 * change made on the device isn't uploaded. `active` has no default, unlike in Company; a row made
 * by create() without it holds null, which a condition such as `active = 1` doesn't match.
 */
export const CompanyModule = entity("CompanyModule", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    updateTime: int(),
    companyId: text(),
    dirtyTime: int(),
    active: int(),
    module: text(),
    createTime: int(),
    syncedTime: int(),
  },
});

/** Stored in `deviceAccessLists`: whether, and where, personal and employee devices may see lists. */
export const DeviceAccessLists = { NoAccess: 0, Access: 1, AccessWithGeofence: 2 } as const;
/** Stored in `deviceAccessInformationLibrary`: the same for the information library. */
export const DeviceAccessInformationLibrary = { NoAccess: 0, Access: 1, AccessWithGeofence: 2 } as const;
/** Stored in `showPersonContactInfo`: whose phone numbers and e-mail addresses people see. */
export const PersonContactInfoVisibility = { OWN_INFO: 1, SAME_ROLE_INFO: 2, LOCATION_INFO: 4 } as const;

/** One row: what the company settled for all its locations. */
export const CompanyGlobalSettings = entity("CompanyGlobalSettings", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    deactivateTime: int(),
    allowManualPunches: int(),
    payPeriod: text(),
    payPeriodData: text(),
    dayEndHour: int(),
    flagOutsideWindow: int(),
    weekStartsOn: int(),
    maxShiftSeconds: int(),
    dirtyTime: int(),
    punchWindow: int(),
    dayStartHour: int(),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
    companyId: text(),
    active: int(),
    /** Minutes. */
    employeeTimeout: int(),
    timezone: text(),
    maxNumOfNotifications: int(),
    blockEarlyPunches: int(),
    sharedScheduleView: int(),
    allowUnpaidBreaks: int(),
    defaultBreakLength: int(),
    primaryLanguageId: text(),
    temperatureUnit: text(),
    labelsPrintConfirmation: int(),
    labelsPrintConfirmationQuantity: int(),
    deviceAccessLists: int(),
    daysBeforeTimeOff: int({ default: null }),
    showPersonContactInfo: int({ default: null }),
    deviceAccessInformationLibrary: int({ default: null }),
    pinLength: int(),
    contentGroupId: text(),
    locationId: text(),
  },
});

/** A group of locations that share content. */
export const ContentGroup = entity("ContentGroup", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    name: text(),
    updateTime: int(),
    companyId: text(),
    logoId: text(),
    dirtyTime: int(),
    active: int(),
    createTime: int(),
    syncedTime: int(),
  },
});

/** One row: the location that this database belongs to. */
export const Location = entity("Location", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    syncedTime: int(),
    dirtyTime: int(),
    phoneNumber: text(),
    companyId: text(),
    state: text(),
    contentGroupId: text(),
    /** Lists up to this time are shown early. */
    earlyListsTime: int(),
    subscriptionId: text(),
    createTime: int(),
    logoId: text(),
    name: text(),
    streetAddress: text(),
    salesRevenue: real(),
    active: int({ default: 1 }),
    updateTime: int(),
    autoGenerateLists: int(),
    zip: text(),
    city: text(),
    timezone: text(),
    brand: text(),
    taxable: int(),
  },
});

/**
 * Tells the rows of GeoLocation apart by their `type`, 1 or 2. That column is a plain nullable
 * int, so neither the table nor its row type holds a value to these two; code that writes a row
 * has to take it from here. The numbers are stored and synchronised, so changing one would give
 * existing rows another meaning.
 */
export const GeoLocationType = { CLOCK_PUNCH: 1, GEOFENCE: 2 } as const;

/** A position that the device recorded, or a geofence of the location. */
export const GeoLocation = entity("GeoLocation", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    country: text(),
    dirtyTime: int(),
    syncedTime: int(),
    state: text(),
    longitude: real(),
    createTime: int({ default: nowInSeconds }),
    zip: text(),
    updateTime: int({ default: nowInSeconds }),
    city: text(),
    latitude: real(),
    type: int(),
    active: int({ default: 1, syncUp: false }),
    /** Metres, for a geofence. */
    radius: real({ syncUp: false }),
  },
});

/** Links to other websites, shown on the home screen. */
export const ExternalLinks = entity("ExternalLinks", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    name: text(),
    uri: text(),
    iconName: text(),
    companyId: text(),
    locationId: text(),
    createTime: int(),
    updateTime: int(),
    active: int(),
    syncedTime: int(),
  },
});

/**
 * Taken from the server and never sent back. `syncedTime` has to stay, as the entity tests demand
 * it of each table that synchronises.
 */
export const InvoiceItemTypeCategory = entity("InvoiceItemTypeCategory", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    name: text(),
    active: int(),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/**
 * Links a category to a company. The key is `id`, not the pair, and no unique constraint is
 * declared, so two rows with different ids can hold the same pair; a query that joins through this
 * table can then give a category twice. Neither of the linked columns has an index.
 */
export const InvoiceItemTypeCategoryHasCompany = entity("InvoiceItemTypeCategoryHasCompany", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    invoiceItemTypeCategoryId: text(),
    companyId: text(),
    active: int(),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});
