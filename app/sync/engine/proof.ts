import { HTTP_PARTIAL_SUCCESS } from "../../core/constants";
import { DeviceHttpClient } from "../../http/deviceHttpClient";
import type { HttpResponse } from "../../http/httpClient";
import type { SyncUpAnswer } from "../../http/syncHttpClient";
import { createUnreadableError } from "./refusals";

// Networks that ask for a sign-in answer in the server's place, some of them in JSON, with "data" or an empty "error".

const isBetween = (code: unknown, first: number, last: number): boolean =>
  Number(code) >= first && Number(code) <= last;

/** Whether the answer to an upload can only be the server's. Many servers say less. */
export const provesTaken = ({ status, data }: HttpResponse<SyncUpAnswer>): boolean =>
  status === HTTP_PARTIAL_SUCCESS || data.syncedTime != null || isBetween(data.statusCode, 200, 299);

/**
 * Fails unless the server itself answers: it alone knows the device's status. The code of a sign-in page is a word, or the HTTP
 * status of an error.
 */
export const requireServer = async (): Promise<void> => {
  const answer = await DeviceHttpClient.checkIn().catch(() => undefined);
  const code = Number.parseInt(String(answer?.data.statusCode), 10);
  if (Number.isNaN(code) || isBetween(code, 300, 599)) throw createUnreadableError();
};
