import { entity, int, real, text } from "./declare";

/** A mark that an answer can raise. Its versions share the `parentId`. */
export const ItemFlag = entity("ItemFlag", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    parentId: text({ index: true }),
    name: text(),
    symbol: text(),
    textColor: text(),
    active: int({ default: 1 }),
    syncedTime: int(),
  },
});

export const ItemTemplateFlagConditionSet = entity("ItemTemplateFlagConditionSet", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    parentId: text({ index: true }),
    active: int(),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
    companyId: text(),
    locationId: text(),
    contentGroupId: text(),
  },
});

/** Stored in `ItemTemplateFlagCondition.condition`: the situations that an answer can be in. */
export const ItemFlagConditionType = {
  AnswerYes: 1,
  AnswerNo: 2,
  InsideRange1: 3,
  OutsideRange1: 4,
  InsideRange2: 5,
  OutsideRange2: 6,
  InsideRange3: 7,
  OutsideRange3: 8,
} as const;

export const ItemTemplateFlagCondition = entity("ItemTemplateFlagCondition", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    itemTemplateFlagConditionSetId: text({ index: true }),
    condition: int(),
    conditionStatus: int(),
    syncedTime: int(),
  },
});

export const ItemTemplateFlagConditionHasItemFlag = entity("ItemTemplateFlagConditionHasItemFlag", {
  sync: "down",
  columns: {
    itemTemplateFlagConditionId: text({ key: true }),
    itemFlagParentId: text({ key: true }),
    syncedTime: int(),
  },
});

/** Answers an item by itself once the other answers of the list raised a number of flags. */
export const ItemTemplateAutoCompleteCondition = entity("ItemTemplateAutoCompleteCondition", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    itemFlagParentId: text(),
    operator: text(),
    numberOfFlags: int(),
    /** The answer given when the comparison holds. */
    resultDouble: real(),
    syncedTime: int(),
  },
});
