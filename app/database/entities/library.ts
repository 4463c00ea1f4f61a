/*
 * Declares the tables of a file library, and of help pages that stand apart from it. The library
 * has three levels: a category holds folders, and a folder holds files. A file names its folder in
 * `informationId` and also carries a `categoryId` of its own, so moving a folder to another
 * category leaves that copy as it was unless the files are updated too. Roles are linked to
 * folders, not to categories.
 */
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, text } from "./declare";

/**
 * The top level of the library. Unlike in folders and files, `active` has no default, so a row
 * inserted without it isn't matched by a query for `active = 1`. Setting `deactivateTime` doesn't
 * change `active` by itself.
 */
export const InformationCategory = entity("InformationCategory", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    syncedTime: int(),
    dirtyTime: int(),
    companyId: text(),
    locationId: text(),
    createTime: int(),
    name: text(),
    active: int(),
    updateTime: int(),
    deactivateTime: int(),
  },
});

/** A folder of a category. */
export const InformationSubcategory = entity("InformationSubcategory", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    title: text(),
    categoryId: text({ index: true }),
    companyId: text(),
    locationId: text(),
    shareAll: int(),
    expiration: int(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    deactivateTime: int(),
    syncedTime: int(),
  },
});

/** A file in a folder. */
export const InformationFile = entity("InformationFile", {
  sync: "both",
  // Each file of a folder asks for its place there.
  indexes: { InformationFile_informationId_fileId: ["informationId", "fileId"] },
  columns: {
    id: text({ key: true, default: newId }),
    /** The folder. */
    informationId: text(),
    categoryId: text(),
    fileId: text(),
    companyId: text(),
    locationId: text(),
    groupId: text(),
    shareAll: int(),
    sortOrder: int(),
    expiration: int(),
    deactivateTime: int(),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    syncedTime: int(),
  },
});

/** The roles that see a folder. */
export const InformationSubcategoryHasGroup = entity("InformationSubcategoryHasGroup", {
  tableName: "InformationSubcategory_Has_Group",
  sync: "both",
  columns: {
    id: text({ key: true }),
    informationId: text({ index: true }),
    updateTime: int(),
    companyId: text(),
    dirtyTime: int(),
    groupId: text(),
    active: int(),
    createTime: int(),
    syncedTime: int(),
  },
});

/** Help pages, one row for each language. */
export const SupportArticle = entity("SupportArticle", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    locale: text({ key: true }),
    name: text(),
    url: text(),
    /** Separated by commas. */
    tags: text(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});
