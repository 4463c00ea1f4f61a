import type {
  CacheConfig,
  GraphQLResponse,
  GraphQLSingularResponse,
  RequestParameters,
  Variables,
} from "relay-runtime";
import { attempt } from "../../core/async/attempt";
import { pause } from "../../core/async/pause";
import { graphQLApiDomain, HTTP_UNAUTHORIZED } from "../../core/constants";
import { getId } from "../../core/globalId";
import { onError } from "../../core/logging";
import { isRecord } from "../../core/records/json";
import { dispatchAction, getState, takeAction } from "../../core/store/bridge";
import type { State } from "../../core/store/state";
import { refreshGraphQLCredentials, updateGraphQLToken } from "../../credentials/tokens";
import {
  apiClient,
  AUTH_TOKEN_HEADER,
  AuthHttpClient,
  getGraphQLApiUrl,
  getResponseToken,
  HttpError,
  type HttpResponse,
} from "../../http";
import { clock } from "../../platform/clock";
import { createQueue } from "../../platform/createQueue";
import { selectDeviceAuthState, selectDevicePersonId, selectSharedToken } from "../../state/auth/deviceAuth";
import {
  askForGraphQLToken,
  selectAuthedPersonId,
  selectIsFetchingToken,
  selectPersonalToken,
  updatePersonalGraphQLToken,
} from "../../state/auth/personAuth";
import { readAnswer } from "./readAnswer";
import { restoreUnsentRows, SyncSubscriptionRegistry } from "./SyncSubscriptionRegistry";

/** The server answers these in either environment. */
export const isOnlineOperation = (name: string): boolean => name.includes("_online_");

/** Global id of the person whom a mutation names as its author. Somebody else may be signed in by now. */
const getAuthor = ({ operationKind }: RequestParameters, { metadata }: CacheConfig): string | undefined =>
  operationKind === "mutation" ? (metadata?.personId as string) : undefined;

const selectCaller = (state: State) => ({
  companyId: selectDeviceAuthState(state).companyId,
  domain: selectDeviceAuthState(state).customDomain || graphQLApiDomain,
  personId: selectAuthedPersonId(state),
  personalToken: selectPersonalToken(state),
  sharedToken: selectSharedToken(state),
});
type Caller = ReturnType<typeof selectCaller>;

/**
 * Milliseconds that requests wait for the token of a person who has just signed in. The device's own token may not ask
 * for everything.
 */
const PATIENCE = 15_000;
let tokenAwaited: Promise<unknown> | null = null;

/** All requests share one wait: where no token comes, only the first ones take long. */
const waitForToken = (): Promise<unknown> => {
  const untilFetched = async () => {
    await takeAction(updatePersonalGraphQLToken);
    tokenAwaited = null;
  };
  tokenAwaited ??= Promise.race([untilFetched(), pause(PATIENCE)]);
  void dispatchAction(askForGraphQLToken());
  return tokenAwaited;
};

/** Names of queries that wait for their person's token to be asked again. */
const answeredWithoutToken = new Set<string>();

/** To the device's own token the server may have left out what the person may see. Whoever has left needs no more. */
const askAgainWithToken = async (name: string, { personId }: Caller): Promise<void> => {
  if ((await getState(selectAuthedPersonId)) !== personId || answeredWithoutToken.has(name)) return;
  answeredWithoutToken.add(name);
  // It may have come before the answer.
  if (!(await getState(selectPersonalToken))) await takeAction(updatePersonalGraphQLToken);
  answeredWithoutToken.delete(name);
  // A sign-out takes the token away.
  if (await getState(selectPersonalToken)) SyncSubscriptionRegistry.askServerAgain(name);
};

const getToken = ({ personalToken, sharedToken }: Caller): string => personalToken ?? sharedToken ?? "";

/**
 * Asks the server. GraphQL errors are part of its answer, whatever the HTTP status. What is no GraphQL answer
 * fails, a gateway's error page with its text.
 */
export const fetchQueryOnlineFunction = async (
  operation: RequestParameters,
  variables: Variables,
  asked: CacheConfig,
): Promise<GraphQLResponse> => {
  // Gives a browser the time to draw the screen that asks, since its requests keep a slow tablet busy for a while. What is
  // saved leaves at once: its author may be signed out in the next moment.
  if (operation.operationKind === "query") await globalThis.scheduler?.postTask(() => {});
  if (await getState(selectIsFetchingToken)) await waitForToken();
  let caller = await getState(selectCaller);
  const author = getAuthor(operation, asked);
  // The server takes the owner of the token for the author.
  if (author !== undefined && caller.personId !== author) throw new Error("Its author is signed out");
  // The server would refuse the device's own token, as if the author had no right to the mutation.
  if (author !== undefined && (await getState(selectIsFetchingToken)))
    throw new Error("Its author has no token yet");
  const sent = { ...variables, seen: asked.metadata?.seen };
  let response = await post(operation, sent, caller);
  if (response.status === HTTP_UNAUTHORIZED) {
    const refused = caller;
    await attempt("TOKEN_NOT_RENEWED", () => renewInTurn(() => renewToken(refused)));
    const renewed = await getState(selectCaller);
    if (renewed.personId === refused.personId && getToken(renewed) !== getToken(refused)) {
      caller = renewed;
      response = await post(operation, sent, caller);
    }
  }
  if (!isAnswer(response.data)) {
    const request = { method: "post", url: getGraphQLApiUrl(caller.domain) } as const;
    throw new HttpError(describe(response), request, response);
  }

  const newToken = getResponseToken(response);
  if (caller.personalToken && newToken) await keepPersonalToken(newToken, caller.personId);
  if (caller.personId && !caller.personalToken) void askAgainWithToken(operation.name, caller);
  // After this function has returned, the answer comes into the record store.
  clock.setTimeout(() => {
    restoreUnsentRows().catch((error: unknown) => onError("RESTORE_UNSENT_ROWS_ERROR", error));
  }, 0);
  return readAnswer(operation, response.data);
};

const post = async (
  { name, text }: RequestParameters,
  variables: Variables,
  caller: Caller,
): Promise<HttpResponse> => {
  const headers = { kevra_companyid: caller.companyId ?? "", [AUTH_TOKEN_HEADER]: getToken(caller) };
  const body = { query: text, operationName: name, variables };
  try {
    return await apiClient.post(getGraphQLApiUrl(caller.domain), body, { headers });
  } catch (error) {
    if (error instanceof HttpError && error.response) return error.response;
    throw error;
  }
};

const renewInTurn = createQueue();

/** A token expires in a night without requests. Of several requests that are refused together, the first renews it. */
const renewToken = async (refused: Caller): Promise<void> => {
  if (getToken(await getState(selectCaller)) !== getToken(refused)) return;
  // Renews the device's own token first, since the server gives a person's token only to a device whose own is valid.
  await refreshGraphQLCredentials({ caller: "refused" });
  const { personId, personalToken, sharedToken } = await getState(selectCaller);
  if (!personId || personId !== refused.personId || !personalToken) return;
  const response = await AuthHttpClient.getPersonalToken(sharedToken ?? "", getId(personId) ?? "");
  const token = getResponseToken(response);
  if (token) await keepPersonalToken(token, personId);
};

const isAnswer = (data: unknown): data is GraphQLSingularResponse =>
  isRecord(data) && (isRecord(data.data) || Array.isArray(data.errors));

const describe = ({ data, status }: HttpResponse): string =>
  typeof data === "string" && data !== "" ? data : `No GraphQL answer, status code ${status}`;

/**
 * Each answer may bring a new token for the person who asked. On a shared device somebody else, or nobody, may be
 * signed in by the time it comes, and must not act with that person's rights.
 */
const keepPersonalToken = async (token: string, personId: string | undefined): Promise<void> => {
  try {
    if (await getState(selectDevicePersonId)) await updateGraphQLToken(token, true);
    else if ((await getState(selectAuthedPersonId)) === personId)
      await dispatchAction(updatePersonalGraphQLToken(token));
  } catch (error) {
    // The answer itself is good, and the old token still works until it expires.
    onError("PERSONAL_TOKEN_UPDATE_ERROR", error);
  }
};
