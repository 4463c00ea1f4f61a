/*
 * Declares the tables that turn expected sales into amounts to prepare. A `PrepListFormula` row
 * joins one prep list to one label by their ids, and the label's stock and counting unit are kept
 * in two further tables under the same `dateCodeId`.
 */
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, real, text } from "./declare";

/**
 * Neither `id` nor the times have a default, so the code that inserts a list supplies them.
 */
export const PrepList = entity("PrepList", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    syncedTime: int(),
    dirtyTime: int(),
    name: text(),
    salesRevenue: int(),
    locationId: text(),
    active: int(),
    createTime: int(),
    updateTime: int(),
  },
});

/** How many units of a label a prep list calls for at a sales figure. */
export const PrepListFormula = entity("PrepListFormula", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    prepListId: text({ index: true }),
    dateCodeId: text({ index: true }),
    locationId: text(),
    companyId: text(),
    minUnits: real(),
    numUnits: real(),
    sales: real(),
    /** "up", "down", or nothing for fractions. */
    round: text(),
    shouldPrint: int(),
    sortOrder: int(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/**
 * The key is the label alone, so a label has one count at a time and no history.
 */
export const DateCodeOnHand = entity("DateCodeOnHand", {
  sync: "both",
  columns: {
    dateCodeId: text({ key: true }),
    updateTime: int({ default: nowInSeconds }),
    locationId: text(),
    dirtyTime: int(),
    unitsOnHand: real(),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    syncedTime: int(),
  },
});

/**
 * `unit` is text here but a number in `DateCode`, so the two can't be compared or copied across.
 */
export const DateCodeUsesPrepList = entity("DateCodeUsesPrepList", {
  sync: "down",
  columns: {
    id: text({ key: true, default: newId }),
    syncedTime: int(),
    dirtyTime: int(),
    /** What the product is counted in, as people call it. */
    unit: text(),
    dateCodeId: text({ notNull: true, index: true }),
    locationId: text({ notNull: true }),
    active: int({ notNull: true, default: 1 }),
    createTime: int(),
    updateTime: int(),
  },
});
