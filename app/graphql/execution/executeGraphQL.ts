import { getRequest, type GraphQLTaggedNode, type OperationType } from "relay-runtime";
import { getState } from "../../core/store/bridge";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { getCurrentModeInput } from "../client/currentMode";
import type { LocalError } from "./answer";

/**
 * Answers an operation for a background task at once, past the queue and the record store that the screens share. The
 * location is the current one unless the variables name another.
 */
export async function executeGraphQL<Operation extends OperationType>(
  operation: GraphQLTaggedNode,
  variables: Operation["variables"] = {},
): Promise<{ readonly data?: Operation["response"] | null; readonly errors?: readonly LocalError[] }> {
  const { text, name } = getRequest(operation).params;
  if (text === null) throw new Error(`The operation ${name} has no text`);
  const personId = await getState(selectAuthedPersonId);
  // Background tasks belong to the first script, what answers them does not.
  const { executeLocal } = await import(".");
  return executeLocal({
    text,
    operationName: name,
    variables: { mode: getCurrentModeInput(), ...variables },
    context: { personId: personId ?? null },
  });
}
