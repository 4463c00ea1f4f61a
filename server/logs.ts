import { appendFile, rm, stat } from "node:fs/promises";
import { join } from "node:path";
import { logService, VESK_CREDENTIALS } from "../app/core/constants";
import { headerOf, Refusal, type Routes } from "./http/call";

/** Bytes of the log file. It is only there to look into, so nobody needs all of it. */
const LARGEST = 50_000_000;
const WANTED = `Basic ${btoa(`${VESK_CREDENTIALS.username}:${VESK_CREDENTIALS.password}`)}`;

export const logFile = (dataDir: string): string => join(dataDir, "device-logs.jsonl");

/** Plays the log service. */
export const logRoutes = (dataDir: string): Routes => ({
  async [`POST ${logService}`]({ headers, body }) {
    if (headerOf(headers, "authorization") !== WANTED) throw new Refusal(401, "Unknown sender");
    const metadata: unknown = JSON.parse(headerOf(headers, "kevra_vesk_metadata") ?? "{}");
    const file = logFile(dataDir);
    const size = await stat(file).then(
      (found) => found.size,
      () => 0,
    );
    if (size > LARGEST) await rm(file);
    await appendFile(file, `${JSON.stringify({ metadata, ...body })}\n`);
    return { body: {} };
  },
});
