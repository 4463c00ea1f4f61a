import { column, common, linked, reference, type TypeMapping } from "../execution/mapping";

export const processTypes = {
  Workflow: {
    table: "Workflow",
    fields: { ...common, parent: reference("parentId"), unit: reference("unitId") },
  },
  WorkflowInstance: {
    table: "WorkflowInstance",
    fields: {
      ...common,
      startTimestamp: column("startTime"),
      endTimestamp: column("endTime"),
      nextCheckTimestamp: column("nextCheckTime"),
      workflow: reference("workflowId"),
    },
  },
  WorkflowStateInstance: {
    table: "WorkflowStateInstance",
    fields: {
      conditions: linked(
        "WorkflowStateInstanceHasCondition",
        "workflowStateInstanceId",
        "workflowStateConditionId",
        "link.active = 1",
      ),
    },
  },
  WorkflowStateCondition: { table: "WorkflowStateCondition", fields: {} },
  Unit: { table: "Unit", fields: {} },
} satisfies Record<string, TypeMapping>;
