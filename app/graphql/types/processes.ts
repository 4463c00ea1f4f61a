import {
  children,
  column,
  common,
  expression,
  linked,
  reference,
  related,
  type TypeMapping,
} from "../execution/mapping";
import { raw, type Sql, sql } from "../execution/sql";
import { isListThere } from "../fields/listInstancesFilter";
import { mayUse } from "../fields/permissions";
import { stepOrder } from "../fields/stepOrder";

/** A column of the condition that ends a step well. Where a step has several, always the same one counts. */
const ofSuccess = (state: Sql, value: string): Sql =>
  sql`(SELECT ${raw(value)} FROM WorkflowStateCondition
    WHERE workflowStateParentId = ${state}.parentId AND resolutionType = 'SUCCESS' AND active = 1
    ORDER BY id LIMIT 1)`;

const NEWEST_VERSION = { active: "DESC", createTime: "DESC" } as const;

/** How many lists are open for this process, in all its versions. A run with two open lists counts twice. */
const inProgressCount = expression(
  (workflow, _asked) =>
    sql`(SELECT count(*) FROM Workflow version
      JOIN WorkflowInstance process ON process.workflowId = version.id
      JOIN ListInstance list ON list.workflowInstanceId = process.id
      WHERE version.parentId = ${workflow}.parentId AND ${isListThere(raw("list"))})`,
);

/** Whoever starts a process has to see its first list. While nobody is signed in, nobody lacks a role. */
const isClosed = expression(
  (workflow, { context: { personId } }) =>
    sql`(${personId} IS NOT NULL AND EXISTS (SELECT 1 FROM ListTemplate template
      WHERE template.id = (SELECT state.listTemplateId FROM WorkflowState state
          WHERE state.workflowParentId = ${workflow}.parentId AND state.active = 1
          ORDER BY ${stepOrder(raw("state"))} LIMIT 1)
        AND coalesce(template.shareAll, 0) = 0 AND NOT ${mayUse(raw("template.id"), personId)}))`,
);

export const processTypes = {
  Workflow: {
    table: "Workflow",
    fields: {
      ...common,
      parent: reference("parentId"),
      states: children("workflowParentId", {
        parentKey: "parentId",
        where: (state) => sql`${state}.active = 1`,
        order: (_, state) => stepOrder(state),
      }),
      unit: reference("unitId"),
      inProgressCount,
      isClosed,
    },
  },
  WorkflowState: {
    table: "WorkflowState",
    fields: {
      ...common,
      operator: expression((state) => ofSuccess(state, "operator")),
      expectedResult: expression((state) => ofSuccess(state, "expectedResult")),
      parentItemTemplate: related(
        (state, item) => sql`${item}.parentId = ${ofSuccess(state, "itemTemplateParentId")}`,
        { order: NEWEST_VERSION },
      ),
      workflowParent: related((state, workflow) => sql`${workflow}.parentId = ${state}.workflowParentId`, {
        order: NEWEST_VERSION,
      }),
      lastUpdatedByPerson: reference("updatedByPersonId"),
    },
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
      product: reference("productId"),
      location: reference("locationId"),
      sensorDevice: reference("sensorZoneInstanceId"),
      createPerson: reference("createdByPersonId"),
      startPerson: reference("startedByPersonId"),
      endPerson: reference("endedByPersonId"),
      lastUpdatedByPerson: reference("updatedByPersonId"),
      listInstances: children("workflowInstanceId", {
        where: (list) => sql`${list}.active = 1`,
        order: { createTime: "ASC" },
      }),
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
