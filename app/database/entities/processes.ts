/*
 * Declares processes as they are planned and as they run. On the planned side, steps point to a
 * `Workflow` and conditions to a step through the `parentId` that versions share, so these links
 * outlast a new version. On the running side, a `WorkflowInstance` has `WorkflowStateInstance`
 * rows, and those have their conditions. All tables only sync down, and none has a default for ids
 * or times.
 */
import { entity, int, real, text } from "./declare";

/** A time and temperature process. Its versions share the `parentId`. */
export const Workflow = entity("Workflow", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    parentId: text({ index: true }),
    name: text(),
    description: text(),
    icon: text(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
    unitId: text(),
  },
});

/** One process on one product. */
export const WorkflowInstance = entity("WorkflowInstance", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    batchId: text(),
    workflowId: text({ index: true }),
    productId: text(),
    locationId: text(),
    currentWorkflowStateInstanceId: text(),
    status: text(),
    startTime: int(),
    endTime: int(),
    nextCheckTime: int(),
    startedByPersonId: text(),
    endedByPersonId: text(),
    lastValue: text({ default: null }),
    totalStatesCount: int({ default: null }),
    currentStateNumber: int({ default: null }),
    sensorZoneInstanceId: text(),
    createdByPersonId: text(),
    updatedByPersonId: text(),
    createTime: int(),
    updateTime: int(),
    active: int({ default: 1 }),
    syncedTime: int(),
  },
});

/** One step of a process, with its times in minutes. */
export const WorkflowState = entity("WorkflowState", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    parentId: text(),
    workflowParentId: text({ index: true }),
    listTemplateId: text(),
    name: text(),
    type: text(),
    taskType: text(),
    allowedRepeats: int(),
    targetTimeMinutes: int(),
    earlyTimeMinutes: int(),
    lateTimeMinutes: int(),
    updatedByPersonId: text(),
    createTime: int(),
    updateTime: int(),
    active: int({ default: 1 }),
    syncedTime: int(),
  },
});

/** What ends a step. */
export const WorkflowStateCondition = entity("WorkflowStateCondition", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    /** The step's `parentId`. */
    workflowStateParentId: text({ index: true }),
    resolutionType: text(),
    operator: text(),
    expectedResult: real(),
    itemTemplateParentId: text(),
    active: int({ default: 1 }),
    syncedTime: int(),
  },
});

/**
 * Holds just the link to its run. The row itself does not tell which `WorkflowState` it stands
 * for, when it began or whether it is active.
 */
export const WorkflowStateInstance = entity("WorkflowStateInstance", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    workflowInstanceId: text({ index: true }),
    syncedTime: int(),
  },
});

/**
 * The key is the pair, so a condition occurs once for each step instance. `notNull` on the key
 * columns matters: SQLite lets NULL into such a key otherwise and treats each NULL as different,
 * which would allow duplicates.
 */
export const WorkflowStateInstanceHasCondition = entity("WorkflowStateInstanceHasCondition", {
  sync: "down",
  columns: {
    workflowStateInstanceId: text({ key: true, notNull: true }),
    workflowStateConditionId: text({ key: true, notNull: true }),
    active: int({ notNull: true, default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});
