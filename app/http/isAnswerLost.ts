import { HttpError } from "./httpClient";

/**
 * Whether the server may have done what it was asked, although no answer of its own has come back. Gateways say so with the status
 * of a server's failure.
 */
export const isAnswerLost = (error: unknown): boolean => {
  const failure = error instanceof HttpError ? error : (error as Partial<Error> | undefined)?.cause;
  return failure instanceof HttpError && (failure.response?.status ?? 500) >= 500;
};
