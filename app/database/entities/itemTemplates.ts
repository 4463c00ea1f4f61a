import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, real, text } from "./declare";

/**
 * Every type of item by its name in operations, with its name in `ItemType` and the number stored in `ItemTemplate.type`.
 * Other lists of all types are made from this one, or fail a check while they lack a type. Lists of some types, such as those
 * with a score, fail none: to find them, search for both names of a similar type.
 */
const itemTypes = {
  CHECKMARK: ["Checkmark", 0],
  SUBTITLE: ["Subtitle", 1],
  RATING_1_5: ["Rating_1_5", 2],
  RATING_1_10: ["Rating_1_10", 3],
  SHORT_ENTRY: ["ShortEntry", 4],
  FREE_RESPONSE: ["FreeResponse", 5],
  MEASUREMENT: ["Measurement", 6],
  YES_NO: ["YesNo", 8],
  SIGNATURE: ["Signature", 9],
  TEXT: ["Text", 10],
  MULTIPLE_CHOICE: ["MultipleChoice", 11],
  EMPLOYEE: ["Employee", 12],
  DATE: ["Date", 15],
  TIME: ["Time", 16],
  DATE_TIME: ["DateTime", 17],
  QR_CODE: ["QrCode", 20],
  BARCODE: ["Barcode", 21],
  PHOTO: ["Photo", 22],
  SUB_LIST: ["SubList", 24],
  RATING_CUSTOM: ["RatingCustom", 25],
  FORMULA: ["Formula", 26],
  STOPWATCH: ["Stopwatch", 27],
  NUMBER: ["Number", 28],
  ASSETS: ["Assets", 29],
} as const;
type ItemTypes = typeof itemTypes;

/** The stored numbers, for SQL and code that works with rows. */
export const ItemType = Object.fromEntries(Object.values(itemTypes)) as {
  readonly [Name in keyof ItemTypes as ItemTypes[Name][0]]: ItemTypes[Name][1];
};

/** The stored numbers by the names in operations. */
export const ItemTypeEnum = Object.fromEntries(
  Object.entries(itemTypes).map(([name, [, code]]) => [name, code]),
) as { readonly [Name in keyof ItemTypes]: ItemTypes[Name][1] };

/** Stored in `ItemTemplate.formulaOutputFormat`. */
export const FormulaOutputFormat = { Number: "NUMBER", Text: "TEXT", Date: "DATE" } as const;

/** Stored in `ItemTemplate.naType`: what "not applicable" means for the item. */
export const NAType = { NotApplicable: 0, OutOfOrder: 1 } as const;

/** One version of a checklist item. References that outlive a version name the `parentId`. */
export const ItemTemplate = entity("ItemTemplate", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    parentId: text({ index: true }),
    listId: text({ index: true }),
    type: int(),
    text: text(),
    localizationSetId: text(),
    required: int(),
    sortOrder: int(),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    syncedTime: int(),
    /** Hex digits without "#". */
    backgroundColor: text(),
    /** A file shown with the item. */
    fileId: text(),
    displayFileInline: int(),
    itemOptionSetId: text({ index: true }),
    displayOptionsInline: int({ default: 0 }),
    isMultiResult: int(),
    filterResultByCurrentUserAccess: int(),
    resultFormula: text(),
    formulaOutputFormat: text({ default: FormulaOutputFormat.Number }),
    /** The code that a QR-code item expects. */
    calculatedItemFormula: text(),
    unit: text(),
    minVal: real(),
    maxVal: real(),
    minVal2: real(),
    maxVal2: real(),
    minVal3: int(),
    maxVal3: int(),
    naType: int({ syncUp: false }),
    usePreviousResult: int(),
    autoRecordRanges: int(),
    autoRecordFoodSafety: int(),
    autoRecordAlways: int({ default: 0 }),
    allowGalleryImage: int({ default: 0 }),
    manualEntryEnabled: int(),
    probeEnabled: int(),
    requireProbe: int(),
    sensorEnabled: int(),
    sensorZoneId: text(),
    /** The list template behind a SUB_LIST item. */
    subListTemplateId: text({ syncUp: false }),
    itemTemplateAutoCompleteConditionId: text(),
    itemTemplateFlagConditionSetId: text(),
  },
});

export const AdHocItemTemplate = entity("AdHocItemTemplate", {
  sync: "down",
  columns: {
    itemTemplateId: text({ key: true }),
    listTemplateId: text({ key: true, index: true }),
    sortOrder: int(),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
    active: int(),
  },
});

export const ItemOptionSet = entity("ItemOptionSet", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    syncedTime: int(),
    dirtyTime: int(),
    companyId: text({ index: "ItemOptionSet_company" }),
    createTime: int(),
    name: text(),
    parentId: text({ index: "ItemOptionSet_parent" }),
    active: int(),
    updateTime: int(),
    template: int({ syncUp: false }),
  },
});

/** An answer of a choice item. The version with the greatest `createTime` of a `parentId` holds. */
export const ItemOption = entity("ItemOption", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    parentId: text({ index: true }),
    itemOptionSetId: text({ index: true }),
    value: text(),
    localizationSetId: text(),
    sortOrder: int(),
    icon: text({ default: null }),
    color: text({ default: null }),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    syncedTime: int(),
  },
});

/** What an answer scores, by option or by number. */
export const ItemScore = entity("ItemScore", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    itemTemplateId: text({ index: true }),
    itemOptionSetId: text(),
    resultId: text({ index: true }),
    resultDouble: real(),
    score: real(),
    companyId: text(),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    active: int({ default: 1 }),
    syncedTime: int(),
  },
});

/** Shows an item only while the answer of another one meets a condition. */
export const ItemTemplateConditionalDisplay = entity("ItemTemplateConditionalDisplay", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    /** The place of the operator in the engine's list of them. */
    operator: int(),
    value: text(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
    resultId: text({ default: null }),
    displayItemTemplateId: text({ default: null }),
    conditionalItemTemplateParentId: text({ index: true }),
    displayItemTemplateParentId: text({ index: true }),
  },
});

/** Stored in `ItemTemplateHasFilter.filterType`. */
export const FilterType = { AssetTemplate: "AssetTemplate" } as const;

/** Narrows what an item offers, for example to assets of one template. */
export const ItemTemplateHasFilter = entity("ItemTemplateHasFilter", {
  sync: "down",
  columns: {
    id: text({ key: true, default: newId }),
    itemTemplateParentId: text({ index: true }),
    filterType: text({ notNull: true, default: FilterType.AssetTemplate }),
    filterId: text(),
    active: int({ notNull: true, default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

export const ItemTemplateHasLabel = entity("ItemTemplateHasLabel", {
  sync: "down",
  columns: {
    itemTemplateParentId: text({ key: true }),
    labelId: text({ key: true }),
    active: int(),
    companyId: text(),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/** The last value recorded for an item at one place in a tree of lists; the next list starts from it. */
export const ItemTemplateSavedValue = entity("ItemTemplateSavedValue", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    itemTemplatePath: text({ index: true }),
    itemTemplateParentId: text(),
    lastRecordedValue: int(),
    locationId: text(),
    createTime: int(),
    updateTime: int(),
    active: int(),
    syncedTime: int(),
  },
});
