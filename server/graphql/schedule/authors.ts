import { readRecord, writeRecord } from "../../data/records";
import type { RequestAuthor } from "../../data/scheduling";
import type { ServerContext } from "../context";

const RECORD = "RequestAuthor";

const authorOf = ({ personId, deviceId }: ServerContext): string => `${personId} ${deviceId}`;

/** Keeps who has last changed what a request or an availability says. A decision on it is no such change. */
export const noteAuthor = (there: ServerContext, id: string): void =>
  writeRecord<RequestAuthor>(there.database(), RECORD, { id, author: authorOf(there) });

/**
 * Whether the last change was made by the same person on the same device. Then they know of it, even if its answer was
 * lost or isn't on screen yet, and may change it again.
 */
export const isLastAuthor = (there: ServerContext, id: string): boolean =>
  readRecord<RequestAuthor>(there.database(), RECORD, id)?.author === authorOf(there);
