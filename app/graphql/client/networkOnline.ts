import type { GraphQLResponse, GraphQLSingularResponse, RequestParameters, Variables } from "relay-runtime";
import { graphQLApiDomain } from "../../core/constants";
import { onError } from "../../core/logging";
import { isRecord } from "../../core/records/json";
import { dispatchAction, getState } from "../../core/store/bridge";
import type { State } from "../../core/store/state";
import { updateGraphQLToken } from "../../credentials/tokens";
import {
  apiClient,
  AUTH_TOKEN_HEADER,
  getGraphQLApiUrl,
  getResponseToken,
  HttpError,
  type HttpResponse,
} from "../../http";
import { clock } from "../../platform/clock";
import {
  selectDeviceAuthState,
  selectIsPersonalOrEmployeeDevice,
  selectSharedToken,
} from "../../state/auth/deviceAuth";
import {
  selectAuthedPersonId,
  selectPersonalToken,
  updatePersonalGraphQLToken,
} from "../../state/auth/personAuth";
import { throwIfRefused } from "./refusal";
import { restoreUnsentRows } from "./SyncSubscriptionRegistry";

/** Operations for the server say so in their name, or are given to the online environment. */
export const isOnlineOperation = (name: string): boolean => name.includes("_online_");

const selectCaller = (state: State) => ({
  companyId: selectDeviceAuthState(state).companyId,
  domain: selectDeviceAuthState(state).customDomain || graphQLApiDomain,
  personId: selectAuthedPersonId(state),
  personalToken: selectPersonalToken(state),
  sharedToken: selectSharedToken(state),
});

/**
 * Asks the server. GraphQL errors are part of its answer, whatever the HTTP status. What is no GraphQL answer
 * fails, a gateway's error page with its text.
 */
export const fetchQueryOnlineFunction = async (
  operation: RequestParameters,
  variables: Variables,
): Promise<GraphQLResponse> => {
  const { name, text } = operation;
  const { companyId, domain, personId, personalToken, sharedToken } = await getState(selectCaller);
  const url = getGraphQLApiUrl(domain);
  const headers = {
    kevra_companyid: companyId ?? "",
    [AUTH_TOKEN_HEADER]: personalToken ?? sharedToken ?? "",
  };
  const response = await apiClient
    .post(url, { query: text, operationName: name, variables }, { headers })
    .catch((error: unknown) => {
      if (error instanceof HttpError && error.response) return error.response;
      throw error;
    });
  if (!isAnswer(response.data)) throw new HttpError(describe(response), { method: "post", url }, response);

  const newToken = getResponseToken(response);
  if (personalToken && newToken) await keepPersonalToken(newToken, personId);
  // Not before the answer is in the record store.
  clock.setTimeout(() => {
    restoreUnsentRows().catch((error: unknown) => onError("RESTORE_UNSENT_ROWS_ERROR", error));
  }, 0);
  throwIfRefused(operation, response.data);
  return response.data;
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
    if (await getState(selectIsPersonalOrEmployeeDevice)) await updateGraphQLToken(token, true);
    else if ((await getState(selectAuthedPersonId)) === personId)
      await dispatchAction(updatePersonalGraphQLToken(token));
  } catch (error) {
    // The answer itself is good, and the old token still works until it expires.
    onError("PERSONAL_TOKEN_UPDATE_ERROR", error);
  }
};
