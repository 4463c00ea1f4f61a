import { HTTP_PARTIAL_SUCCESS } from "../../core/constants";
import { DeviceHttpClient } from "../../http/deviceHttpClient";
import type { HttpResponse } from "../../http/httpClient";
import type { SyncUpAnswer } from "../../http/syncHttpClient";
import { createUnreadableError } from "./refusals";

// Networks that ask for a sign-in answer in the server's place, some of them in JSON, with "data" or an empty "error".

/** The server's own codes begin here. That of a sign-in page is a word, an HTTP status or nothing. */
const FIRST_CODE = 1000;

/** Whether the answer to an upload can only be the server's. Many servers say less. */
export const provesTaken = ({ status, data }: HttpResponse<SyncUpAnswer>): boolean =>
  status === HTTP_PARTIAL_SUCCESS || data.syncedTime != null;

/** Fails unless the server itself answers: it alone knows the device's status. */
export const requireServer = async (): Promise<void> => {
  const answer = await DeviceHttpClient.checkIn().catch(() => undefined);
  if (!(Number(answer?.data.statusCode) >= FIRST_CODE)) throw createUnreadableError();
};
