import { getVariableValues, GraphQLError } from "graphql";
import { parseEitherId } from "./ids";
import { refuseLongTexts } from "./limits";
import type { RequestContext } from "./mapping";
import { type Operation, parseOperation, type VariableValues } from "./operation";
import { compileQuery, type Planned } from "./plan";
import { runQuery } from "./runQuery";
import { getSchema } from "./schema";

/** Who asks. The person by either form of id, empty when nobody is signed in. */
export interface LocalContext {
  readonly personId: string | null;
  readonly deviceId?: string | null;
  readonly locationId?: string | null;
}

export interface LocalOperation {
  readonly text: string;
  /** Needed only where the text holds several operations. */
  readonly operationName?: string | null;
  readonly variables?: Readonly<Record<string, unknown>>;
  readonly context: LocalContext;
}

export interface LocalError {
  message: string;
  path?: (string | number)[];
}

export type LocalResult =
  | { data: Record<string, unknown>; errors?: LocalError[] }
  | { data?: null; errors: LocalError[] };

interface Prepared extends Operation {
  /** One plan for each combination of what @include and @skip ask about. */
  readonly plans: Map<string, readonly Planned[]>;
}

const operations = new Map<string, Prepared>();

/** Operations are constants of the application, so what is made of one at its first use is kept. */
function prepare(text: string, operationName: string | null): Prepared {
  const key = `${operationName}\n${text}`;
  const known = operations.get(key);
  if (known) return known;
  const prepared = { ...parseOperation(text, operationName), plans: new Map() };
  operations.set(key, prepared);
  return prepared;
}

function planFor(operation: Prepared, variables: VariableValues): readonly Planned[] {
  const key = operation.switches.map((name) => variables.coerced[name]).join();
  const known = operation.plans.get(key);
  if (known) return known;
  const plan = compileQuery(operation, variables);
  operation.plans.set(key, plan);
  return plan;
}

const failed = (errors: readonly GraphQLError[]): LocalResult => ({
  errors: errors.map(({ message }) => ({ message })),
});

/** Answers an operation from the location's database. Failures come as `errors`, as a server would report them. */
export async function executeLocal({
  text,
  operationName = null,
  variables = {},
  context,
}: LocalOperation): Promise<LocalResult> {
  const asker: RequestContext = {
    personId: parseEitherId(context.personId),
    deviceId: context.deviceId ?? null,
    locationId: context.locationId ?? null,
  };
  try {
    refuseLongTexts(variables);
    const operation = prepare(text, operationName);
    if (operation.definition.operation === "mutation") {
      // The executor and the mutations are a good part of the code, and no first screen needs them.
      const { runMutation } = await import("../mutations/runMutation");
      return await runMutation(operation, variables, asker);
    }
    const given = getVariableValues(getSchema(), operation.definition.variableDefinitions ?? [], variables);
    if (given.errors) return failed(given.errors);
    const run = { variables: given.variableValues, context: asker };
    return await runQuery(
      planFor(operation, given.variableValues),
      run,
      operation.definition.name?.value ?? "",
    );
  } catch (error) {
    if (error instanceof GraphQLError) return failed([error]);
    throw error;
  }
}
