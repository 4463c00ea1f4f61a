import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, real, text } from "./declare";

/** The columns of an answer, which the properties of assets and work orders have too. */
export const itemResultColumns = {
  id: text({ key: true, default: newId }),
  completionTime: int(),
  fileResultId: text(),
  assignmentId: text({ index: true }),
  /** Who answered. */
  personId: text(),
  swept: int({ default: 0 }),
  /** The chosen option, person or file; for a SUB_LIST item the sub-list, once that is complete. */
  resultId: text(),
  itemTemplateId: text({ index: true }),
  dirtyTime: int(),
  locationId: text(),
  createTime: int({ default: nowInSeconds }),
  updateTime: int({ default: nowInSeconds }),
  resultDouble: real(),
  syncedTime: int(),
  active: int({ default: 1 }),
  resultText: text(),
  sortOrder: int(),
  saverId: text(),
  listInstanceId: text({ index: true }),
  resultString: text(),
  /** Filled in by the system, not by a person. */
  systemRecorded: int(),
  isDisplayed: int(),
  isMarkedNA: int(),
};

/** The answer to one item of one list. */
export const ItemResult = entity("ItemResult", {
  sync: "both",
  columns: itemResultColumns,
});

/** One row for each value of an answer that has several. */
export const ItemResultValue = entity("ItemResultValue", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    itemResultId: text({ notNull: true, index: true }),
    resultId: text(),
    active: int({ notNull: true, default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ notNull: true, default: nowInSeconds }),
    dirtyTime: int(),
    syncedTime: int(),
  },
});

export const ItemResultHasItemFlag = entity("ItemResultHasItemFlag", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    itemResultId: text({ index: true }),
    itemFlagId: text({ index: true }),
    active: int(),
    createTime: int(),
    updateTime: int(),
    locationId: text(),
    syncedTime: int(),
    conditionStatus: int(),
  },
});

/** The probe or sensor that measured an answer. */
export const ItemResultHasPeripheral = entity("ItemResultHasPeripheral", {
  sync: "both",
  columns: {
    itemResultId: text({ key: true }),
    peripheralId: text(),
    locationId: text(),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
    active: int(),
  },
});

/** The list below an item: its sub-list, or a corrective action that the answer called for. */
export const ItemResultSubListInstance = entity("ItemResultSubListInstance", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    itemResultId: text({ index: true }),
    listInstanceId: text({ index: true }),
    /** NULL for a sub-list. */
    ruleActionId: text(),
    createdPersonId: text(),
    locationId: text(),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    active: int({ default: 1 }),
    syncedTime: int(),
  },
});

export const ItemAssignment = entity("ItemAssignment", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    assignerId: text(),
    assignedId: text(),
    /** The item's `parentId` when the assignment holds for all its lists; otherwise NULL. */
    itemTemplateId: text({ index: true }),
    persist: int(),
    locationId: text(),
    assignedTime: int(),
    createTime: int(),
    updateTime: int(),
    active: int({ default: 1 }),
    syncedTime: int(),
  },
});

/** An answer as it was before somebody changed it. */
export const ItemAudit = entity("ItemAudit", {
  sync: "both",
  indexes: { ItemAudit_listInstanceId_itemTemplateId: ["listInstanceId", "itemTemplateId"] },
  columns: {
    id: text({ key: true, default: newId }),
    completionTime: int(),
    assignmentId: text(),
    auditPersonId: text(),
    personId: text(),
    employeeId: text(),
    auditComment: text(),
    resultId: text(),
    itemTemplateId: text(),
    dirtyTime: int(),
    locationId: text(),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    resultDouble: real(),
    syncedTime: int(),
    active: int({ default: 1 }),
    resultText: text(),
    sortOrder: int(),
    saverId: text(),
    listInstanceId: text(),
    resultString: text(),
    isMarkedNA: int(),
  },
});

export const ItemAuditValue = entity("ItemAuditValue", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    itemAuditId: text({ notNull: true, index: true }),
    resultId: text(),
    active: int({ notNull: true, default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ notNull: true, default: nowInSeconds }),
    dirtyTime: int(),
    syncedTime: int(),
  },
});

export const ItemAuditHasPeripheral = entity("ItemAuditHasPeripheral", {
  sync: "both",
  columns: {
    itemAuditId: text({ key: true }),
    peripheralId: text(),
    locationId: text(),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
    active: int(),
  },
});
