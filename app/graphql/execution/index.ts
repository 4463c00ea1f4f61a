import { GraphQLError } from "graphql";
import { failed, type LocalResult } from "./answer";
import { parseEitherId } from "./ids";
import { refuseLongTexts } from "./limits";
import type { RequestContext } from "./mapping";
import { findOperation } from "./operation";
import { prepareQuery, runQuery } from "./runQuery";

export { findOperation, prepareQuery };
export type { LocalError, LocalResult } from "./answer";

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

/** The executor and the mutations are a good part of the code, and no first screen needs them. */
export const loadMutations = () => import("../mutations/runMutation");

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
    const operation = findOperation(text, operationName);
    if (operation.definition.operation !== "mutation") return await runQuery(operation, variables, asker);
    const { runMutation } = await loadMutations();
    return await runMutation(operation, variables, asker);
  } catch (error) {
    if (error instanceof GraphQLError) return failed([error]);
    throw error;
  }
}
