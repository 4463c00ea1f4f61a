import { GraphQLError } from "graphql";
import {
  ListInstance,
  Product,
  SensorZoneInstance,
  Workflow,
  WorkflowInstance,
} from "../../app/database/entities";
import { allOf, sql } from "../../app/graphql/execution/sql";
import { WorkflowInstanceStatus } from "../../app/listEngine/constants";
import { randomId } from "../connection/secrets";
import { RowChanges } from "../data/rowChanges";
import { type Row, tableOf } from "../data/tables";
import { beginStep } from "../processes/checks";
import { stepsOf } from "../processes/run";
import { findRow, requireRow } from "./changes";
import { isDescending, pageOf, type PageArgs } from "./connections";
import { type Answers, type LocatedRow, nowIn, type ServerContext } from "./context";
import { rowById, rowsWhere } from "./rows";

interface StartInput {
  readonly productId: string;
  readonly workflowId: string;
  readonly sensorDeviceId?: string | null;
}

interface HistoryArgs extends PageArgs {
  readonly filter?: {
    readonly startedAfterTimestamp?: number | null;
    readonly startedBeforeTimestamp?: number | null;
  } | null;
}

/** All of it is written, or nothing. Then the location's devices hear of it. */
function write(context: ServerContext, work: (changes: RowChanges) => void): void {
  const database = context.database();
  const changes = new RowChanges(database);
  database.transaction(() => work(changes));
  context.services.pushRows(context.locationId, changes.changed());
}

function start({ productId, workflowId, sensorDeviceId }: StartInput, context: ServerContext): LocatedRow {
  const database = context.database();
  const product = requireRow(context, Product, "Product", productId);
  const workflow = requireRow(context, Workflow, "Workflow", workflowId);
  const sensor = sensorDeviceId && requireRow(context, SensorZoneInstance, "SensorDevice", sensorDeviceId);
  const isAllowed =
    database.query(
      "SELECT 1 FROM ProductHasWorkflow WHERE active = 1 AND productId = ? AND workflowParentId = ?",
      product.id ?? null,
      workflow.parentId ?? null,
    ).length > 0;
  if (!product.active || !workflow.active || !isAllowed)
    throw new GraphQLError("This product does not go through this process");
  const steps = stepsOf(database, workflow.id);
  if (steps.length === 0) throw new GraphQLError("This process has no steps");

  const time = nowIn(context);
  const { personId, locationId } = context;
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
  write(context, (changes) =>
    changes.insert(tableOf(WorkflowInstance), { ...process, ...beginStep(changes, process, steps, 1, time) }),
  );
  return findRow(context, WorkflowInstance, process);
}

/** Ends a process that runs, and takes its open check away. One with answers stays, unless the process was a mistake. */
function stop(context: ServerContext, process: LocatedRow, status: string): LocatedRow {
  if (process.endTime != null) throw new GraphQLError("This process has ended already");
  const time = nowIn(context);
  const database = context.database();
  const open = database.query(
    "SELECT * FROM ListInstance WHERE workflowInstanceId = ? AND active = 1 AND completionTime IS NULL",
    process.id ?? null,
  );
  const isBegun = ({ id = null }: Row): boolean =>
    database.query(
      "SELECT 1 FROM ItemResult WHERE listInstanceId = ? AND active = 1 AND completionTime IS NOT NULL",
      id,
    ).length > 0;
  write(context, (changes) => {
    for (const list of open)
      changes.update(tableOf(ListInstance), list, {
        ...(status !== WorkflowInstanceStatus.Deleted && isBegun(list)
          ? { completionTime: time, submitTime: time, submitPersonId: context.personId }
          : { active: 0 }),
        updateTime: time,
      });
    changes.update(tableOf(WorkflowInstance), process, {
      status,
      endTime: time,
      nextCheckTime: null,
      endedByPersonId: context.personId,
      updatedByPersonId: context.personId,
      updateTime: time,
    });
  });
  return findRow(context, WorkflowInstance, process);
}

const requireProcess = (context: ServerContext, id: string) =>
  requireRow(context, WorkflowInstance, "WorkflowInstance", id);

const EARLY_ENDS: readonly string[] = [
  WorkflowInstanceStatus.EarlyTerminationDiscard,
  WorkflowInstanceStatus.EarlyTerminationSoldOut,
];

export const processAnswers: Answers = {
  Query: {
    workflowInstance: rowById("WorkflowInstance"),
    allWorkflowInstances: async (_, args: HistoryArgs, context) => {
      const { startedAfterTimestamp: after, startedBeforeTimestamp: before } = args.filter ?? {};
      const found = await rowsWhere(context, "WorkflowInstance", (process) =>
        allOf(
          sql`${process}.active = 1 AND ${process}.endTime IS NOT NULL
            AND ${process}.status <> ${WorkflowInstanceStatus.Deleted}`,
          after != null && sql`${process}.startTime >= ${after}`,
          before != null && sql`${process}.startTime <= ${before}`,
        ),
      );
      const way = isDescending(args) ? -1 : 1;
      return pageOf(
        found.toSorted((a, b) => way * (Number(a.startTime) - Number(b.startTime))),
        args,
      );
    },
  },
  Mutation: {
    createWorkflowInstance: (_, { input }: { readonly input: StartInput }, context) => ({
      workflowInstance: start(input, context),
    }),
    stopWorkflowInstance: (
      _,
      { input }: { readonly input: { readonly workflowInstanceId: string; readonly status: string } },
      context,
    ) => {
      if (!EARLY_ENDS.includes(input.status)) throw new GraphQLError("A process does not end early that way");
      return {
        workflowInstance: stop(context, requireProcess(context, input.workflowInstanceId), input.status),
      };
    },
    deleteWorkflowInstance: (
      _,
      { input: { workflowInstanceId } }: { readonly input: { readonly workflowInstanceId: string } },
      context,
    ) => {
      const process = requireProcess(context, workflowInstanceId);
      if (process.lastValue != null) throw new GraphQLError("This process has a temperature already");
      stop(context, process, WorkflowInstanceStatus.Deleted);
      return { workflowInstanceId };
    },
  },
};
