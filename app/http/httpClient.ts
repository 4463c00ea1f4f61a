import { onSilence } from "../platform/silence";

export type HttpMethod = "head" | "get" | "post" | "put" | "delete";

export interface HttpResponse<Data = unknown> {
  /** The parsed JSON, or the text of a body that is no JSON. */
  readonly data: Data;
  readonly status: number;
  readonly statusText: string;
  /** With names in lower case. */
  readonly headers: Readonly<Record<string, string>>;
}

export interface HttpOptions {
  readonly headers?: Readonly<Record<string, string>>;
  /** Milliseconds in which the answer has to begin, and then each next part of it to come. */
  readonly timeout?: number;
  /** Aborting it ends the request with "Request cancelled". */
  readonly signal?: AbortSignal;
}

export const HttpRequestErrorMessage = {
  NETWORK_ERROR: "Network Error",
  NETWORK_REQUEST_TIMEOUT: "Request timed out",
  REQUEST_CANCELLED: "Request cancelled",
} as const;

/**
 * A failed request. It has a `response` if there was an answer. The request's body and headers are not in it, since
 * they contain keys and tokens, and errors are logged.
 */
export class HttpError extends Error {
  override readonly name = "HttpError";

  constructor(
    message: string,
    readonly request: { readonly method: HttpMethod; readonly url: string },
    readonly response?: HttpResponse,
    options?: ErrorOptions,
  ) {
    super(message, options);
  }
}

interface HttpClient {
  get(url: string, options?: HttpOptions): Promise<HttpResponse>;
  /** Sends a file as it is, and everything else as JSON. */
  post(url: string, body?: unknown, options?: HttpOptions): Promise<HttpResponse>;
  put(url: string, body?: unknown, options?: HttpOptions): Promise<HttpResponse>;
  request(method: HttpMethod, url: string, body?: unknown, options?: HttpOptions): Promise<HttpResponse>;
}

interface ClientSettings {
  readonly headers?: Readonly<Record<string, string>>;
  readonly timeout?: number;
  readonly onSuccess?: (response: HttpResponse) => void;
  readonly onFailure?: (error: HttpError) => void;
}

export const createHttpClient = (settings: ClientSettings = {}): HttpClient => {
  const request: HttpClient["request"] = async (method, url, body, options = {}) => {
    try {
      const response = await send(method, url, body, {
        ...options,
        timeout: options.timeout ?? settings.timeout,
        headers: { ...settings.headers, ...options.headers },
      });
      settings.onSuccess?.(response);
      return response;
    } catch (error) {
      if (error instanceof HttpError) settings.onFailure?.(error);
      throw error;
    }
  };
  return {
    request,
    get: (url, options) => request("get", url, undefined, options),
    post: (url, body, options) => request("post", url, body, options),
    put: (url, body, options) => request("put", url, body, options),
  };
};

/** Checks for methods and not for `Blob`, since files on devices only behave like one. */
const isFile = (body: unknown): body is Blob =>
  typeof body === "object" && body !== null && "stream" in body && "arrayBuffer" in body;

const send = async (
  method: HttpMethod,
  url: string,
  body: unknown,
  { headers, timeout, signal }: HttpOptions,
): Promise<HttpResponse> => {
  const request = { method, url };
  const controller = new AbortController();
  let stopped: string | undefined;
  const stop = (why: string) => {
    stopped = why;
    controller.abort();
  };
  const cancel = () => stop(HttpRequestErrorMessage.REQUEST_CANCELLED);
  if (signal?.aborted) cancel();
  signal?.addEventListener("abort", cancel);
  const silence =
    timeout === undefined
      ? undefined
      : onSilence(timeout, () => stop(HttpRequestErrorMessage.NETWORK_REQUEST_TIMEOUT));

  let response: HttpResponse;
  try {
    // oxlint-disable-next-line no-restricted-globals -- This is the one place.
    const answer = await fetch(url, {
      method: method.toUpperCase(),
      headers,
      body: body === undefined || isFile(body) ? body : JSON.stringify(body),
      cache: "no-store",
      signal: controller.signal,
    });
    response = {
      data: parseBody(await readText(answer, () => silence?.broken())),
      status: answer.status,
      statusText: answer.statusText,
      headers: Object.fromEntries(answer.headers),
    };
  } catch (cause) {
    throw stopped
      ? new HttpError(stopped, request)
      : new HttpError(HttpRequestErrorMessage.NETWORK_ERROR, request, undefined, { cause });
  } finally {
    signal?.removeEventListener("abort", cancel);
    silence?.stopWaiting();
  }
  if (response.status < 200 || response.status > 299)
    throw new HttpError(`Request failed with status code ${response.status}`, request, response);
  return response;
};

const readText = async ({ body }: Response, onPart: () => void): Promise<string> => {
  const reader = body?.getReader();
  const decoder = new TextDecoder();
  let text = "";
  for (let part = await reader?.read(); part && !part.done; part = await reader?.read()) {
    onPart();
    text += decoder.decode(part.value, { stream: true });
  }
  return text + decoder.decode();
};

const parseBody = (text: string): unknown => {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
};
