import { HttpError } from "./httpClient";

/** With this status the server itself has failed. Those above it come from a web server that can't reach it. */
const SERVER_ERROR = 500;

/** Whether a request has reached no server that could answer it, though the network may be good. */
export const isUnanswered = (error: unknown): boolean =>
  error instanceof HttpError && (error.response?.status ?? Infinity) > SERVER_ERROR;
