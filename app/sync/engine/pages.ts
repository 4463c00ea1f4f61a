import { retryEffect } from "../../core/async/retry";
import { defaultTimeout } from "../../core/constants";
import { type InitialSyncAnswer, SyncHttpClient, type TableRows } from "../../http/syncHttpClient";
import { clock } from "../../platform/clock";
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

/** Refuses an empty answer, which would pass for a location without data. */
const readPage = (answer: InitialSyncAnswer, end: number): Page => {
  const refusal = findRefusal(answer);
  if (refusal) throw refusal;
  const { data: tables, hasMore } = answer;
  const timestamp = Number.parseInt(String(answer.proposedServerTimeStamp), 10);
  if (!Array.isArray(tables) || hasMore === undefined || !timestamp) throw createUnreadableError();
  return { tables, hasMore, timestamp, end };
};

/**
 * Gives a function that requests the page after `rowsDone` rows. On a slow network the pages get smaller, so that people
 * see progress, and an interruption costs little.
 */
export const createPageReader = (signal: AbortSignal) => {
  let largest = LARGEST_PAGE;

  const ask = async ({ tables, daysToSyncBack, timestamp, rowsDone }: DownloadProgress) => {
    let size = largest;
    // The server numbers pages by their size, so a smaller size has to divide the rows that have come already.
    while (rowsDone % size !== 0) size /= 4;
    const page = rowsDone / size + 1;
    const asked = clock.now();
    try {
      const { data } = await SyncHttpClient.syncDownInitial(timestamp, tables, page, size, daysToSyncBack, {
        signal,
      });
      return { answer: data, end: rowsDone + size };
    } finally {
      if (clock.now() - asked >= defaultTimeout) largest = Math.max(SMALLEST_PAGE, largest / 4);
    }
  };

  return async (progress: DownloadProgress): Promise<Page> => {
    const { answer, end } = await retryEffect(() => ask(progress));
    return readPage(answer, end);
  };
};
