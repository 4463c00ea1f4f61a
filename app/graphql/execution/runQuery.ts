import { getVariableValues } from "graphql";
import { logGeneral } from "../../core/logging";
import { getErrorMessage } from "../../core/text/errorMessage";
import { dbManager, type SqlRow } from "../../database";
import { failed, type LocalError, type LocalResult } from "./answer";
import type { RequestContext } from "./mapping";
import type { Operation, VariableValues } from "./operation";
import { compileQuery, type FieldRun, type Planned } from "./plan";
import { typesByName } from "./schemaTypes";
import type { Run } from "./template";

/** Reads all fields in one message to the engine, from one state of the database. Null when a field failed. */
async function readTogether(fields: readonly FieldRun[]): Promise<readonly SqlRow[] | null> {
  if (fields.length < 2) return null;
  try {
    return await dbManager.runReadQuery(fields.map(({ statement }) => statement));
  } catch {
    return null;
  }
}

async function readAlone({ statement }: FieldRun): Promise<SqlRow | undefined> {
  try {
    const [row] = await dbManager.runReadQuery([statement]);
    return row;
  } catch (error) {
    logGeneral.error("READ_QUERY_ERROR", error);
    throw error;
  }
}

/** A field that fails leaves the others their answers. */
async function runPlan(plan: readonly Planned[], run: Run, operationName: string): Promise<LocalResult> {
  const data: Record<string, unknown> = {};
  const errors: LocalError[] = [];
  const fail = ({ key, name }: Planned, error: unknown) => {
    const message = getErrorMessage(error);
    logGeneral.error("FIELD_QUERY_ERROR", undefined, {
      "%error": `[${operationName}] ${message}, FIELD NAME: ${name}`,
    });
    errors.push({ message, path: [key] });
  };

  const started: { readonly field: Planned; readonly fieldRun: FieldRun }[] = [];
  for (const field of plan) {
    data[field.key] = null;
    try {
      if ("error" in field) throw field.error;
      started.push({ field, fieldRun: field.start(run) });
    } catch (error) {
      fail(field, error);
    }
  }

  const rows = await readTogether(started.map(({ fieldRun }) => fieldRun));
  for (const [at, { field, fieldRun }] of started.entries())
    try {
      data[field.key] = fieldRun.read(rows ? rows[at] : await readAlone(fieldRun));
    } catch (error) {
      fail(field, error);
    }
  const extensions = { tables: [...new Set(started.flatMap(({ fieldRun }) => fieldRun.tables))] };
  return errors.length > 0 ? { data, errors, extensions } : { data, extensions };
}

/** One plan for each combination of what @include and @skip ask about. */
const plans = new WeakMap<Operation, Map<string, readonly Planned[]>>();

function planFor(operation: Operation, variables: VariableValues): readonly Planned[] {
  const known = plans.get(operation) ?? new Map<string, readonly Planned[]>();
  plans.set(operation, known);
  const key = operation.switches.map((name) => variables.coerced[name]).join();
  const plan = known.get(key) ?? compileQuery(operation, variables);
  known.set(key, plan);
  return plan;
}

/** Compiles a query without @include and @skip before its first use. */
export const prepareQuery = (operation: Operation): void =>
  void planFor(operation, { sources: {}, coerced: {} });

/** Answers a query. Its plan is compiled at the first use and kept, since queries come again and again. */
export async function runQuery(
  operation: Operation,
  variables: Readonly<Record<string, unknown>>,
  context: RequestContext,
): Promise<LocalResult> {
  const { name, variableDefinitions = [] } = operation.definition;
  const given = getVariableValues(typesByName, variableDefinitions, variables);
  if (given.errors) return failed(given.errors);
  const run = { variables: given.variableValues, context };
  return runPlan(planFor(operation, given.variableValues), run, name?.value ?? "");
}
