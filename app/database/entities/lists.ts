import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, text } from "./declare";

/** Stored in `ListTemplate.listType`. */
export const ListType = { Task: "TASK", Log: "LOG", WorkOrder: "WORK_ORDER", Asset: "ASSET" } as const;

/** Stored in `ListTemplate.subListType`. */
export const SubListType = {
  AssetSite: "ASSET_SITE",
  None: "NULL",
  Audit: "TASK_AUDIT",
  FollowUp: "TASK_FOLLOW_UP",
} as const;

export const ListTemplate = entity("ListTemplate", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    locationId: text(),
    anytime: int(),
    hideComplete: int(),
    displayFreqType: int(),
    dirtyTime: int(),
    useForScoring: int(),
    displayFreqInterval: int(),
    assignedCanCreate: int(),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    manageCanSeeScore: int(),
    displayFreqIntervalMonths: int(),
    companyId: text(),
    syncedTime: int(),
    active: int({ default: 1 }),
    manageCanCreate: int(),
    /** Everybody may use the template. When 0, only the roles with a permission. */
    shareAll: int(),
    bump: int(),
    isIndividual: int(),
    adHoc: int(),
    sortOrder: int(),
    timeToComplete: int(),
    title: text(),
    assignedCanSeeScore: int(),
    displayTime: int(),
    displayFreqRelInterval: int(),
    localizationSetId: text(),
    plannedCASourceItemTemplateParentId: text(),
    shouldPromptAdhocOnCompletion: int(),
    promptAdhocOnCompletionTimeToComplete: int(),
    promptAdhocOnCompletionTimeToCompleteScale: text(),
    unscheduledTimeToComplete: int(),
    unscheduledTimeToCompleteScale: text(),
    unscheduledTimeToExpire: int(),
    unscheduledTimeToExpireScale: text(),
    displayListSummary: int({ default: 0 }),
    listFolderId: text({ index: true }),
    listType: text(),
    referenceName: text(),
    allowListInstanceManualEmails: int(),
    subListType: text(),
    contentGroupId: text({ syncUp: false }),
  },
});

/** The columns of a list, which assets and work orders have too. */
export const listInstanceColumns = {
  id: text({ key: true, default: newId }),
  locationId: text(),
  deadline: int(),
  completionTime: int(),
  submitTime: int(),
  hideComplete: int(),
  incompleteCount: int(),
  lateCount: int(),
  dirtyTime: int(),
  unresolvedNoteCount: int(),
  unsweptCount: int(),
  useForScoring: int(),
  createTime: int({ default: nowInSeconds }),
  updateTime: int({ default: nowInSeconds }),
  assignedId: text(),
  serverDeleted: int({ default: 0 }),
  onTimeCount: int(),
  companyId: text(),
  syncedTime: int(),
  active: int({ default: 1 }),
  date: int(),
  bump: int(),
  submitPersonId: text(),
  instanceTitle: text(),
  /** The list's `ListTemplate`. */
  listId: text({ index: true }),
  listTemplateId: text(),
  editedAfterSubmit: int(),
  createPersonId: text(),
  displayTime: int(),
  /** The first attempt at this list. All further attempts name the same one. */
  parentId: text({ index: true }),
  expireTime: int(),
  score: int(),
  maxPossibleScore: int(),
  startTime: int(),
  /** 0 for a sub-list and for a corrective action. */
  isTopLevel: int(),
  rootListInstanceId: text(),
  workflowInstanceId: text({ index: true }),
  workflowStateInstanceId: text(),
  referenceId: text(),
};

/** One run of a list template. */
export const ListInstance = entity("ListInstance", {
  sync: "both",
  // Most lists on a tablet are completed, and most of what it reads are those that aren't. An index on that alone would be
  // taken in place of keys, though thousands may have been missed and never completed.
  indexes: { ListInstance_listId_completionTime: ["listId", "completionTime"] },
  columns: { ...listInstanceColumns, listId: text() },
});

export const ListFolder = entity("ListFolder", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    name: text(),
    parentId: text({ index: true }),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/** Stored in `ListPermission.permissionType`. */
export const COMPLETE_PERMISSION = 1;
export const MANAGE_PERMISSION = 2;

/** What a role may do with the lists of a template. */
export const ListPermission = entity("ListPermission", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    listId: text({ index: true }),
    groupId: text({ index: true }),
    permissionType: int(),
    companyId: text(),
    publisherCompanyId: text(),
    publisherUpdateTime: int(),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    syncedTime: int(),
  },
});

export const ListTemplateHasItemTemplate = entity("ListTemplateHasItemTemplate", {
  sync: "both",
  columns: {
    listTemplateId: text({ key: true }),
    /** The item's `parentId`: its active version is the item. */
    parentItemTemplateId: text({ key: true, index: true }),
    syncedTime: int(),
  },
});

/** Marks an item of a work-order template with the part that it plays in the work order. */
export const ListTemplateHasItemAttribute = entity("ListTemplateHasItemAttribute", {
  sync: "down",
  columns: {
    listTemplateId: text({ key: true }),
    itemTemplateParentId: text({ key: true }),
    type: text({ key: true }),
    active: int({ default: 1 }),
    syncedTime: int(),
  },
});

/** Which templates stand below which others as sub-lists, at any depth. */
export const ListTemplateEdge = entity("ListTemplateEdge", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    entryEdgeId: text(),
    directedEdgeId: text(),
    exitEdgeId: text(),
    startListTemplateId: text({ index: true }),
    endListTemplateId: text(),
    hops: int(),
    updateTime: int(),
    active: int(),
    syncedTime: int(),
  },
});

export const ListInstanceCorrectiveAction = entity("ListInstanceCorrectiveAction", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    itemResultId: text({ index: true }),
    syncedTime: int(),
  },
});
