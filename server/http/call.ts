import type { IncomingHttpHeaders, IncomingMessage, ServerResponse } from "node:http";
import { HTTP_TOO_LARGE } from "../../app/core/constants";
import { isRecord, type JsonRecord } from "../../app/core/records/json";

export interface Call {
  readonly method: string;
  readonly path: string;
  /** The last part of the path, where a route has one open ("/api/file/upload/:id"). */
  readonly parameter: string;
  readonly query: URLSearchParams;
  readonly headers: IncomingHttpHeaders;
  /** Origin under which the caller reached this server. URLs in answers begin with it. */
  readonly origin: string;
  readonly body: JsonRecord;
  readonly request: IncomingMessage;
}

export interface Answer {
  readonly status?: number;
  readonly headers?: Readonly<Record<string, string>>;
  /** Sent as JSON. */
  readonly body?: unknown;
  /** Sends an answer that is no JSON. */
  readonly send?: (response: ServerResponse) => Promise<void> | void;
}

export type Handler = (call: Call) => Answer | Promise<Answer>;
export type Routes = Readonly<Record<string, Handler>>;

/** Thrown to end a call with this answer. */
export class Refusal extends Error {
  override readonly name = "Refusal";

  constructor(
    readonly status: number,
    message: string,
    readonly body: unknown = { error: message },
  ) {
    super(message);
  }
}

/** A text field of a request; anything else counts as absent. */
export function textOf(record: JsonRecord, field: string): string | undefined {
  const value = record[field];
  return typeof value === "string" && value !== "" ? value : undefined;
}

export function requireText(record: JsonRecord, field: string): string {
  const value = textOf(record, field);
  if (value === undefined) throw new Refusal(400, `"${field}" is missing`);
  return value;
}

export function requireNumber(record: JsonRecord, field: string): number {
  const value = Number(record[field] ?? 0);
  if (!Number.isFinite(value)) throw new Refusal(400, `"${field}" is no number`);
  return value;
}

export function requireTexts(record: JsonRecord, field: string): readonly string[] {
  const value = record[field] ?? [];
  if (!Array.isArray(value) || !value.every((entry) => typeof entry === "string"))
    throw new Refusal(400, `"${field}" is no list of texts`);
  return value;
}

export const headerOf = (headers: IncomingHttpHeaders, name: string): string | undefined => {
  const value = headers[name];
  return Array.isArray(value) ? value[0] : value;
};

const MEGABYTE = 1024 * 1024;
/** A tablet that was offline for weeks sends all its changes at once. */
const BODY_LIMIT = 64 * MEGABYTE;

export async function readBody(request: IncomingMessage, limit = BODY_LIMIT): Promise<JsonRecord> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length;
    // The body is read to its end even if it is too large: a caller that is still sending would not get the answer.
    if (size <= limit) chunks.push(chunk);
  }
  if (size > limit) throw new Refusal(HTTP_TOO_LARGE, "The request is too large");
  if (size === 0) return {};
  let body: unknown;
  try {
    body = JSON.parse(Buffer.concat(chunks).toString("utf8"));
  } catch {
    throw new Refusal(400, "The request is no JSON");
  }
  if (!isRecord(body)) throw new Refusal(400, "The request is no JSON object");
  return body;
}
