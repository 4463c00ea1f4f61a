import {
  type CacheConfig,
  getRequest,
  type GraphQLResponse,
  type GraphQLTaggedNode,
  type RequestParameters,
  type Variables,
} from "relay-runtime";
import { isFlagEnabled } from "../../core/application/devFlags";
import { logGeneral } from "../../core/logging";
import { getState } from "../../core/store/bridge";
import type { State } from "../../core/store/state";
import { nowInSeconds } from "../../core/time";
import { emitNewDirtyRecord } from "../../database/localChanges";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import type { LocalContext } from "../execution";
import { fetchQueryOnlineFunction, isOnlineOperation } from "./networkOnline";
import { readAnswer } from "./readAnswer";
import { readerWriter } from "./ReaderWriter";

const execution = import("../execution");

/** Loads the code of the mutations, so that the first tap that writes doesn't wait for it. */
export const prepareToWrite = async (): Promise<void> => {
  await (await execution).loadMutations();
};

/** Compiles the query of the first screen while the device still waits for its database. */
export const prepareToRead = async (query: GraphQLTaggedNode): Promise<void> => {
  const { text, name } = getRequest(query).params;
  const { findOperation, prepareQuery } = await execution;
  if (text !== null) prepareQuery(findOperation(text, name));
};

const QUERY_DURATION_THRESHOLD_IN_SECONDS = 10;
/** Slow queries are logged only after this time: while the application starts, everything is slow. */
const WAIT_TIME_IN_SECONDS = 20;
const initializeTime = nowInSeconds();

const selectLocalContext = (state: State): LocalContext => {
  const { deviceId, locationId } = selectDeviceAuthState(state);
  return { personId: selectAuthedPersonId(state) ?? null, deviceId, locationId };
};

/** Answers an operation from the location's database, or passes it on when only the server can answer it. */
export const fetchQueryFunction = async (
  operation: RequestParameters,
  variables: Variables,
  asked: CacheConfig,
): Promise<GraphQLResponse> => {
  if (isOnlineOperation(operation.name)) return fetchQueryOnlineFunction(operation, variables, asked);

  const { personId, ...device } = await getState(selectLocalContext);
  // Whoever signs in is in the store a moment after their queries run again.
  const askedFor = asked.metadata?.personId as string | undefined;
  const context = { ...device, personId: askedFor ?? personId };
  const run = () => execute(operation, variables, context);

  if (isFlagEnabled("GRAPHQL_SKIP_QUEUE")) return run();
  return isMutation(operation) ? readerWriter.enqueueWriteOp(run) : readerWriter.enqueueReadOp(run);
};

const isMutation = ({ operationKind }: RequestParameters) => operationKind === "mutation";

const execute = async (
  operation: RequestParameters,
  variables: Variables,
  context: LocalContext,
): Promise<GraphQLResponse> => {
  const { name, text } = operation;
  if (text === null) throw new Error(`The operation ${name} has no text`);
  const start = nowInSeconds();
  const { executeLocal } = await execution;
  const result = await executeLocal({ text, operationName: name, variables, context });

  const duration = nowInSeconds() - start;
  if (start - initializeTime > WAIT_TIME_IN_SECONDS && duration > QUERY_DURATION_THRESHOLD_IN_SECONDS)
    logGeneral("GRAPHQL_SLOW_QUERY", { duration, key: text });
  if (isMutation(operation)) emitNewDirtyRecord();

  const errorMessage = result.errors?.[0]?.message;
  if (errorMessage !== undefined) {
    const event = isMutation(operation) ? "GRAPHQL_MUTATION_ERROR" : "GRAPHQL_QUERY_ERROR";
    logGeneral.error(event, undefined, { errorMessage, key: name });
  }
  return readAnswer(operation, result.data ? result : { errors: result.errors ?? [] });
};
