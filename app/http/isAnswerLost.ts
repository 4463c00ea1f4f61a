import { HttpError } from "./httpClient";

/**
 * Whether the server may have done its work although its answer hasn't come. Gateways report that with the status of a
 * server error.
 */
export const isAnswerLost = (error: unknown): boolean => {
  const failure = error instanceof HttpError ? error : (error as Partial<Error> | undefined)?.cause;
  return failure instanceof HttpError && (failure.response?.status ?? 500) >= 500;
};
