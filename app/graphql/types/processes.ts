import { nowInSeconds } from "../../core/time";
import { column, common, expression, linked, reference, type TypeMapping } from "../execution/mapping";
import { sql } from "../execution/sql";

/** Lists that stand open for processes of any version. A process with two open lists counts twice. */
const inProgressCount = expression((workflow, _asked) => {
  const now = nowInSeconds();
  return sql`(SELECT count(*) FROM Workflow version
    JOIN WorkflowInstance process ON process.workflowId = version.id
    JOIN ListInstance list ON list.workflowInstanceId = process.id
    WHERE version.parentId = ${workflow}.parentId AND list.active = 1 AND list.completionTime IS NULL
      AND list.expireTime > ${now} AND list.displayTime <= ${now})`;
});

export const processTypes = {
  Workflow: {
    table: "Workflow",
    fields: { ...common, parent: reference("parentId"), unit: reference("unitId"), inProgressCount },
  },
  WorkflowInstance: {
    table: "WorkflowInstance",
    fields: {
      ...common,
      batch: column("batchId"),
      startTimestamp: column("startTime"),
      endTimestamp: column("endTime"),
      nextCheckTimestamp: column("nextCheckTime"),
      workflow: reference("workflowId"),
      location: reference("locationId"),
      createPerson: reference("createdByPersonId"),
      startPerson: reference("startedByPersonId"),
      endPerson: reference("endedByPersonId"),
      lastUpdatedByPerson: reference("updatedByPersonId"),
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
