import { retryEffect } from "../../core/async/retry";
import { HttpError, HttpRequestErrorMessage } from "../../http/httpClient";
import { type InitialSyncAnswer, SyncHttpClient, type TableRows } from "../../http/syncHttpClient";
import type { DownloadProgress } from "./downloadProgress";
import { createUnreadableError, findRefusal } from "./refusals";

const LARGEST_PAGE = 4096;
const SMALLEST_PAGE = 256;

interface Page {
  readonly tables: readonly TableRows[];
  readonly hasMore: boolean;
  readonly timestamp: number;
  /** How many rows there are up to the end of this page. */
  readonly end: number;
}

const isTimeOut = (error: unknown): boolean =>
  error instanceof HttpError && error.message === HttpRequestErrorMessage.NETWORK_REQUEST_TIMEOUT;

/** Refuses an empty answer, which would pass for a location without data. */
const readPage = (answer: InitialSyncAnswer, end: number): Page => {
  const refusal = findRefusal(answer);
  if (refusal) throw refusal;
  const { data: tables, hasMore } = answer;
  const timestamp = Number.parseInt(String(answer.proposedServerTimeStamp), 10);
  if (!Array.isArray(tables) || hasMore === undefined || !timestamp) throw createUnreadableError();
  return { tables, hasMore, timestamp, end };
};

/** Gives a function that requests the page after `rowsDone` rows. On a slow network the pages get smaller. */
export const createPageReader = (signal: AbortSignal) => {
  let largest = LARGEST_PAGE;

  const ask = async ({ tables, daysToSyncBack, timestamp, rowsDone }: DownloadProgress) => {
    let size = largest;
    // The server numbers pages by their size, so a smaller size has to divide the rows that have come already.
    while (rowsDone % size !== 0) size /= 4;
    const page = rowsDone / size + 1;
    try {
      const { data } = await SyncHttpClient.syncDownInitial(timestamp, tables, page, size, daysToSyncBack, {
        signal,
      });
      return { answer: data, end: rowsDone + size };
    } catch (error) {
      if (isTimeOut(error)) largest = Math.max(SMALLEST_PAGE, largest / 4);
      throw error;
    }
  };

  return async (progress: DownloadProgress): Promise<Page> => {
    const { answer, end } = await retryEffect(() => ask(progress));
    return readPage(answer, end);
  };
};
