/*
 * Starts, ends, deletes and lists the processes that products go through. Each mutation needs a
 * signed-in person before it reads or changes a row. A start checks the product, the process and
 * the link between them, then writes the instance along with its first step. Early ends and
 * deletions share one function, which closes the checks before it updates the row. Ending a
 * process twice is refused, but deleting it twice passes quietly.
 */
import { GraphQLError } from "graphql";
import { Product, SensorZoneInstance, Workflow, WorkflowInstance } from "../../app/database/entities";
import { allOf, sql } from "../../app/graphql/execution/sql";
import type { CreateWorkflowInstanceInput } from "../../app/graphql/schema/inputs";
import { ERRORS, WorkflowInstanceStatus } from "../../app/listEngine/constants";
import { randomId } from "../connection/secrets";
import { RowChanges } from "../data/rowChanges";
import { type Row, tableOf } from "../data/tables";
import { beginStep, closeChecks } from "../processes/checks";
import { stepsOf } from "../processes/run";
import { changeRow, findRow, requireRow } from "./changes";
import { isDescending, pageOf } from "./connections";
import { type Answers, type LocatedRow, nowIn, type ServerContext } from "./context";
import { requirePerson } from "./rights";
import { rowById, rowsWhere } from "./rows";

function start(
  { productId, workflowId, sensorDeviceId }: CreateWorkflowInstanceInput,
  context: ServerContext,
): LocatedRow {
  const personId = requirePerson(context);
  const database = context.database();
  const product = requireRow(context, Product, "Product", productId);
  const workflow = requireRow(context, Workflow, "Workflow", workflowId);
  const sensor = sensorDeviceId && requireRow(context, SensorZoneInstance, "SensorDevice", sensorDeviceId);
  // The link names the workflow's parentId and not its id, so it holds for every workflow row with
  // that parent. A missing id becomes null, which equals nothing in SQL, and the start is refused.
  const isAllowed =
    database.query(
      "SELECT 1 FROM ProductHasWorkflow WHERE active = 1 AND productId = ? AND workflowParentId = ?",
      product.id ?? null,
      workflow.parentId ?? null,
    ).length > 0;
  if (!product.active || !workflow.active || !isAllowed)
    throw new GraphQLError("This product does not go through this process");
  const steps = stepsOf(database, workflow.id);
  // Checked before anything is written, because the process begins at step 1 and needs one to
  // begin with.
  if (steps.length === 0) throw new GraphQLError("This process has no steps");

  const time = nowIn(context);
  const { locationId } = context;
  const process: Row = {
    id: randomId(),
    workflowId: workflow.id ?? null,
    productId: product.id ?? null,
    locationId,
    sensorZoneInstanceId: sensor ? (sensor.id ?? null) : null,
    startTime: time,
    startedByPersonId: personId,
    createdByPersonId: personId,
    updatedByPersonId: personId,
    createTime: time,
  };
  const changes = new RowChanges(database);
  // Arguments are evaluated first, so beginStep runs before the process row is inserted. What it
  // returns is spread last and wins over fields of the same name in process.
  changes.insert(tableOf(WorkflowInstance), { ...process, ...beginStep(changes, process, steps, 1, time) });
  // Reads the new row back, since callers need a LocatedRow and process is a plain one that lacks
  // the fields of the first step.
  return findRow(context, WorkflowInstance, process);
}

/**
 * Ends a process that runs, and takes its open check away. A check with answers stays, unless the process was a
 * mistake.
 */
function stop(context: ServerContext, process: LocatedRow, status: string): LocatedRow {
  if (process.endTime != null) throw new GraphQLError(ERRORS.PROCESS_HAS_ENDED);
  const time = nowIn(context);
  const { personId } = context;
  const keepsAnswers = status !== WorkflowInstanceStatus.Deleted;
  closeChecks(new RowChanges(context.database()), process, { time, personId }, keepsAnswers);
  // Clearing nextCheckTime matters as much as setting endTime: otherwise the ended process would
  // still name a check to come.
  return changeRow(context, WorkflowInstance, process, {
    status,
    endTime: time,
    nextCheckTime: null,
    endedByPersonId: personId,
    updatedByPersonId: personId,
    updateTime: time,
  });
}

function requireProcess(context: ServerContext, id: string): LocatedRow {
  requirePerson(context);
  return requireRow(context, WorkflowInstance, "WorkflowInstance", id);
}

/**
 * Deleted is left out on purpose of the rule below: a deletion has to pass the test of lastValue,
 * which stopWorkflowInstance does not make.
 */
const EARLY_ENDS: readonly string[] = [
  WorkflowInstanceStatus.EarlyTerminationDiscard,
  WorkflowInstanceStatus.EarlyTerminationSoldOut,
];

export const processAnswers: Answers = {
  Query: {
    workflowInstance: rowById("WorkflowInstance"),
    // Lists processes that have ended and were not deleted. Both time bounds are inclusive and
    // apply to the start, not the end; a bound of 0 still counts, since just null and undefined
    // are skipped.
    allWorkflowInstances: (_, args, context) => {
      const { startedAfterTimestamp: after, startedBeforeTimestamp: before } = args.filter ?? {};
      const found = rowsWhere(context, "WorkflowInstance", (process) =>
        allOf(
          sql`${process}.active = 1 AND ${process}.endTime IS NOT NULL
            AND ${process}.status <> ${WorkflowInstanceStatus.Deleted}`,
          after != null && sql`${process}.startTime >= ${after}`,
          before != null && sql`${process}.startTime <= ${before}`,
        ),
      );
      // For starts at 100 and 200 the difference is -100, which puts 100 first; times -1 it is
      // 100, which puts 200 first.
      const way = isDescending(args) ? -1 : 1;
      return pageOf(
        found.toSorted((a, b) => way * (Number(a.startTime) - Number(b.startTime))),
        args,
      );
    },
  },
  Mutation: {
    createWorkflowInstance: (input, context) => ({ workflowInstance: start(input, context) }),
    stopWorkflowInstance: ({ workflowInstanceId, status }, context) => {
      if (!EARLY_ENDS.includes(status)) throw new GraphQLError("A process does not end early that way");
      return { workflowInstance: stop(context, requireProcess(context, workflowInstanceId), status) };
    },
    deleteWorkflowInstance: ({ workflowInstanceId }, context) => {
      const process = requireProcess(context, workflowInstanceId);
      // A last value of 0 blocks the deletion too, since the comparison is with null and not with
      // falsy values.
      if (process.lastValue != null) throw new GraphQLError(ERRORS.PROCESS_HAS_TEMPERATURE);
      // Two people may have seen the same mistake, so the process may be deleted already.
      if (process.status !== WorkflowInstanceStatus.Deleted)
        stop(context, process, WorkflowInstanceStatus.Deleted);
      return { workflowInstanceId };
    },
  },
};
