import { APP_TYPE, APP_VERSION, defaultTimeout } from "../core/constants";
import { onError } from "../core/logging";
import { isRecord, type JsonRecord } from "../core/records/json";
import { getState } from "../core/store/bridge";
import { compareClock } from "../core/time/serverTime";
import { clock } from "../platform/clock";
import { selectAuthDomain, selectDeviceAuthState, selectDomain } from "../state/auth/deviceAuth";
import { apiClient } from "./apiClient";
import {
  HttpError,
  type HttpMethod,
  type HttpOptions,
  HttpRequestErrorMessage,
  type HttpResponse,
} from "./httpClient";
import { getAuthUrl } from "./urls";

/**
 * A field of the device's connection that is added to the body. In the form {bodyName: "field"} it gets another name
 * there.
 */
type InjectedField = string | Readonly<Record<string, string>>;

export interface Endpoint {
  readonly method: HttpMethod;
  /** Begins with "{domain}" or "{authDomain}". */
  readonly endpoint: string;
  /** Fields for the body of every request. */
  readonly baseBody?: JsonRecord;
  readonly injectBody?: readonly InjectedField[];
  /** "any" when the answer isn't read, or is no object. */
  readonly answer?: "object" | "any";
  /** A real answer has at least one of these fields. */
  readonly answerFields?: readonly string[];
}

export const appIdentity = { version: APP_VERSION, appType: APP_TYPE };
export const deviceCredentials: readonly InjectedField[] = ["deviceId", "deviceKey", { uniqId: "deviceId" }];

const resolveEndpoint = async (endpoint: string): Promise<string> => {
  const name = endpoint.slice(endpoint.indexOf("{") + 1, endpoint.indexOf("}"));
  const address =
    name === "authDomain" ? getAuthUrl(await getState(selectAuthDomain)) : await getState(selectDomain);
  return endpoint.replace(`{${name}}`, () => address);
};

const getInjectedValues = async (fields: readonly InjectedField[] = []): Promise<JsonRecord> => {
  if (fields.length === 0) return {};
  const connection: JsonRecord = { ...(await getState(selectDeviceAuthState)) };
  const pairs = fields.flatMap((field) =>
    typeof field === "string" ? [[field, field]] : Object.entries(field),
  );
  return Object.fromEntries(pairs.map(([inBody, inState]) => [inBody, connection[inState as string]]));
};

const isAnswer = ({ answer, answerFields }: Endpoint, data: unknown): boolean =>
  answer === "any" ||
  (isRecord(data) && (!answerFields || answerFields.some((field) => data[field] !== undefined)));

/** Whether the answer is surely from one of the application's servers: others could have "error" or "data", too. */
const hasStatusCode = (data: unknown): boolean => isRecord(data) && data.statusCode !== undefined;

/**
 * Sends a request to an endpoint. The body has the endpoint's fields, those of the device and those in `data`, of which
 * later ones win.
 *
 * Guest networks answer every request with status 200 and their sign-in page, some of them in JSON. Such an answer
 * fails the request, or it would pass for one without changes. The time in its headers isn't used either.
 */
export const request = async <Answer = unknown>(
  endpoint: Endpoint,
  data: JsonRecord = {},
  options: HttpOptions = {},
): Promise<HttpResponse<Answer>> => {
  const url = await resolveEndpoint(endpoint.endpoint);
  const body = { ...endpoint.baseBody, ...(await getInjectedValues(endpoint.injectBody)), ...data };
  const timeout = options.timeout ?? defaultTimeout;
  const asked = clock.now();
  try {
    const response = await apiClient.request(
      endpoint.method,
      url,
      endpoint.method === "get" ? undefined : body,
      options,
    );
    if (!isAnswer(endpoint, response.data))
      throw new HttpError(
        "The server's answer could not be read",
        { method: endpoint.method, url },
        response,
      );
    if (hasStatusCode(response.data)) compareClock(response.headers.date, asked);
    return response as HttpResponse<Answer>;
  } catch (error) {
    if (error instanceof HttpError && error.message === HttpRequestErrorMessage.NETWORK_REQUEST_TIMEOUT)
      onError("NETWORK_REQUEST_TIMEOUT", error, { url, json: JSON.stringify({ timeout }) });
    throw error;
  }
};
