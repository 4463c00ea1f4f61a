/*
 * Declares the tables for labels, from their design to the record of what was printed. A label
 * reaches its template through a `parentId`, not an `id`, so a new version of the template applies
 * without a change to the label. Values of the variables are kept as `templateVars` on the
 * template, the label, a location's override and the finished print. Categories and batches are
 * joined to labels through link tables. The `id` of a `DateCodeLabel` is the key of its
 * `LabelPrintData`, which declares no `sync`, unlike the other tables here.
 */
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, real, text } from "./declare";

/** A label. */
export const DateCode = entity("DateCode", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    externalLabelId: text({ index: "dateCode_externalLabelId" }),
    productName: text({ index: "dateCode_productName" }),
    displayPrepTime: int(),
    minUnits: real(),
    dirtyTime: int(),
    locationId: text(),
    categoryId: text(),
    createTime: int(),
    dateCodeCategoryId: text({ index: "dateCode_dateCodeCategory" }),
    updateTime: int(),
    /** JSON: the label's values of its template's variables. */
    templateVars: text(),
    useForPrepList: int(),
    usesPrepList: int(),
    unit: int(),
    companyId: text(),
    syncedTime: int(),
    numUnits: real(),
    active: int({ default: 1 }),
    duration: int(),
    /** The `parentId` of the template that the label is printed with. */
    parentTemplateId: text({ index: true }),
    onHandId: text(),
    sales: real(),
    expiredPrompt: int(),
    imageFileId: text(),
    autoPrintOnAptCompleted: int(),
    productId: text(),
    requiresInput: int({ default: 0 }),
    backgroundId: text(),
  },
});

/** An image printed under labels. */
export const DateCodeBackground = entity("DateCodeBackground", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    name: text(),
    fileId: text(),
    width: real(),
    height: real(),
    locationId: text(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/** Labels that are printed together. */
export const DateCodeBatch = entity("DateCodeBatch", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    name: text({ notNull: true }),
    dirtyTime: int(),
    locationId: text(),
    categoryId: text({ index: true }),
    createTime: int(),
    updateTime: int(),
    companyId: text(),
    syncedTime: int(),
    active: int(),
    collated: int({ default: 0 }),
    autoPrintOnAptCompleted: int({ default: 0 }),
  },
});

/**
 * Puts a label in a batch. The key is the pair, so a label can stand only once in a batch, and a
 * second copy can't be asked for with a second row. There is no `active` column: the row itself is
 * the membership, and taking a label out means removing the row. `printOrder` defaults to 0, so
 * labels that were given no place tie, and a query needs a second sort column to keep their order
 * stable.
 */
export const DateCodeBatchHasDateCode = entity("DateCodeBatchHasDateCode", {
  sync: "both",
  columns: {
    batchId: text({ key: true }),
    dateCodeId: text({ key: true, index: true }),
    syncedTime: int(),
    printOrder: int({ default: 0 }),
  },
});

/**
 * A group of labels with a name and a color. Labels refer to it in two ways, by
 * `DateCode.dateCodeCategoryId` and by rows of `DateCodeHasCategory`, so a change to how
 * categories are used has to consider both.
 */
export const DateCodeCategory = entity("DateCodeCategory", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    name: text(),
    color: text(),
    companyId: text(),
    locationId: text(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/** The roles that see a category. */
export const DateCodeCategoryHasGroup = entity("DateCodeCategoryHasGroup", {
  sync: "down",
  columns: {
    id: text({ key: true, notNull: true }),
    groupId: text({ notNull: true }),
    dateCodeCategoryId: text({ notNull: true, index: true }),
    active: int({ notNull: true, default: 1 }),
    createTime: int({ notNull: true }),
    updateTime: int({ notNull: true }),
    syncedTime: int(),
  },
});

/**
 * Lets a label be in several categories. The key is a separate `id`, so nothing declared here
 * stops the same pair from occurring twice, and code that counts labels should count distinct
 * ones. The joint index begins with the category: it finds the label ids of a category, while the
 * index on `dateCodeId` serves the other direction. Neither holds `active`, so checking that still
 * reads the row.
 */
export const DateCodeHasCategory = entity("DateCodeHasCategory", {
  sync: "both",
  indexes: {
    DateCodeHasCategory_dateCodeCategoryId_and_dateCodeId: ["dateCodeCategoryId", "dateCodeId"],
  },
  columns: {
    id: text({ key: true }),
    dateCodeId: text({ index: true }),
    dateCodeCategoryId: text(),
    createTime: int(),
    updateTime: int(),
    active: int(),
    syncedTime: int(),
  },
});

/** One finished print of a label. */
export const DateCodeLabel = entity("DateCodeLabel", {
  sync: "both",
  // Prints are kept for good, and counted from the index alone.
  indexes: { DateCodeLabel_dateCodeId_active: ["dateCodeId", "active"] },
  columns: {
    id: text({ key: true, default: newId }),
    syncedTime: int(),
    dirtyTime: int(),
    locationId: text(),
    expireTime: int(),
    count: int(),
    createTime: int({ default: nowInSeconds }),
    startTime: int({ default: nowInSeconds }),
    endPersonId: text(),
    templateVars: text(),
    active: int({ default: 1 }),
    dateCodeId: text(),
    dateCodeTemplateId: text(),
    updateTime: int({ default: nowInSeconds }),
    endTime: int(),
    startPersonId: text(),
    deviceId: text({ default: null }),
    printerId: text({ default: null }),
  },
});

/** A location's own values of a label's variables. */
export const DateCodeOverride = entity("DateCodeOverride", {
  sync: "down",
  columns: {
    dateCodeId: text({ key: true, default: newId }),
    syncedTime: int(),
    dirtyTime: int(),
    locationId: text(),
    companyId: text(),
    templateVars: text(),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int(),
  },
});

/**
 * One version of a template: versions share a `parentId`, and each has its own `id`. Code that
 * follows `DateCode.parentTemplateId` must therefore choose among the rows it finds, not expect a
 * single one. The margins are `notNull` with a default of 0.05, so layout code can calculate with
 * them without a check for null, which it does need for `width` and `height`.
 */
export const DateCodeTemplate = entity("DateCodeTemplate", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    syncedTime: int(),
    dirtyTime: int(),
    /** JSON: the template in the renderer's format. */
    template: text(),
    /** JSON. */
    templateVars: text(),
    createTime: int(),
    name: text(),
    parentId: text({ index: true }),
    active: int({ default: 1 }),
    updateTime: int(),
    /** The renderer version that the template was made for. */
    glyphorVersion: text(),
    /** Inches. Whole numbers are stored as such, so that a size reads "2x1" and matches the printers' text. */
    width: int(),
    height: int(),
    requiresAuth: int({ notNull: true, default: 0 }),
    requiresInput: int({ notNull: true, default: 0 }),
    printMarginTop: real({ notNull: true, default: 0.05 }),
    printMarginRight: real({ notNull: true, default: 0.05 }),
    printMarginBottom: real({ notNull: true, default: 0.05 }),
    printMarginLeft: real({ notNull: true, default: 0.05 }),
    backgroundId: text(),
    /** The `parentId` of the label stock. */
    labelMediaParentId: text(),
  },
});

/**
 * A named list of choices, whose members are the `LabelOption` rows with its `id` as their
 * `optionSetId`. `locationId` and `contentGroupId` may both be null, so a filter on either has to
 * decide what to do with such sets.
 */
export const LabelOptionSet = entity("LabelOptionSet", {
  sync: "down",
  columns: {
    id: text({ key: true, notNull: true, default: newId }),
    name: text({ notNull: true }),
    locationId: text({ default: null }),
    contentGroupId: text({ default: null }),
    active: int({ notNull: true, default: 1 }),
    createTime: int({ notNull: true, default: nowInSeconds }),
    updateTime: int({ notNull: true, default: nowInSeconds }),
    syncedTime: int(),
  },
});

/**
 * One choice of a set. `value` is required but `name` is not, so code that shows the choice needs
 * something to fall back on when the name is null. No column holds a position, and `createTime` is
 * in whole seconds, so choices made together can tie when sorted by it.
 */
export const LabelOption = entity("LabelOption", {
  sync: "down",
  columns: {
    id: text({ key: true, notNull: true, default: newId }),
    optionSetId: text({ notNull: true, index: true }),
    name: text(),
    value: text({ notNull: true }),
    active: int({ notNull: true, default: 1 }),
    createTime: int({ notNull: true, default: nowInSeconds }),
    updateTime: int({ notNull: true, default: nowInSeconds }),
    syncedTime: int(),
  },
});

/** What a printed label said. */
export const LabelPrintData = entity("LabelPrintData", {
  columns: {
    dateCodeLabelId: text({ key: true, notNull: true }),
    data: text({ notNull: true }),
    active: int({ notNull: true, default: 1 }),
    createTime: int({ notNull: true, default: nowInSeconds }),
    updateTime: int({ notNull: true, default: nowInSeconds }),
    syncedTime: int(),
  },
});
