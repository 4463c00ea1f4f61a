import { HttpError, HttpRequestErrorMessage } from "./httpClient";

/** Whether this device has waited in vain for an answer. */
export const isTimedOut = (error: unknown): boolean =>
  error instanceof HttpError && error.message === HttpRequestErrorMessage.NETWORK_REQUEST_TIMEOUT;
